/*
 * Checks the menu's actions, including their order, and the text that copying takes. Each row
 * changes a plain text message built by said, and the actions are compared as one string of names
 * joined by spaces.
 */
import { expect, test } from 'vitest'
import { actionList, copied } from './menu'
import type { ChatMessage } from './talk'

/**
 * With createTime 0, `now` in a row is also the message's age.
 */
const said = (more: object) =>
  ({
    messageType: 0,
    text: '到了',
    createTime: 0,
    sendingState: 1,
    serverExtension: '',
    ...more,
  }) as ChatMessage
/**
 * cardOf reads a card's type from the JSON in `raw`, so it is built as a string here.
 */
const card = (type: string, more: object = {}) => ({
  messageType: 100,
  attachment: { raw: JSON.stringify({ type, ...more }) },
})
const common = 'later multiplechoice trashcan'

// The second and third rows fix the recall limit: withdraw is offered at an age of 1,799,999 and
// gone at 1,800,000.
test.each([
  [{}, {}, `copy quote forward ${common} collect`],
  [{ isSelf: true }, { now: 1_799_999 }, `copy quote forward ${common} withdraw collect`],
  [{ isSelf: true }, { now: 1_800_000 }, `copy quote forward ${common} collect`],
  [{ messageType: 1 }, {}, `quote forward ${common} download collect`],
  [{ messageType: 6 }, { saved: true }, `quote forward ${common} view share collect`],
  [{ messageType: 2 }, {}, `totext quote ${common} collect`],
  [{ messageType: 2, voiceText: '好', showVoiceText: 1 }, {}, `totext_return quote ${common} collect`],
  [{ messageType: 2 }, { voiceText: true }, 'copy forward totext_return'],
  [{ sendingState: 2 }, {}, 'copy trashcan'],
  [{ sendingState: 3, messageType: 1 }, {}, 'trashcan'],
  [card('3001'), {}, `copy quote forward ${common} collect`],
  [card('1003'), {}, 'copy multiplechoice trashcan'],
  [card('1100'), {}, 'multiplechoice trashcan'],
  [card('9999'), {}, 'multiplechoice trashcan'],
])('%j in %j offers %s', (message, situation, actions) =>
  expect(actionList(said(message), { now: 1, ...situation }).join(' ')).toBe(actions),
)

test.each([
  [said({}), false, '到了'],
  [said(card('1003', { notice: '明天停电' })), false, '明天停电'],
  [said(card('3001', { content: '**先看供电**' })), false, '**先看供电**'],
  [said({ voiceText: '打不开' }), true, '打不开'],
])('copying a message takes its readable text', (message, voice, text) =>
  expect(copied(message, voice)).toBe(text),
)
