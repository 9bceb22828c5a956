/*
 * Checks how a message's extension is parsed from JSON, the older `key=value` form and unusable
 * texts, and which one-line preview a message gets.
 */
import { expect, test, vi } from 'vitest'
import { getMsgContentTipByType, parseMsgServerExtension } from './message'

test.each([
  ['', undefined],
  ['[object Object]', undefined],
  ['{"dutyAccount":"im9"}', { dutyAccount: 'im9' }],
  // Anybody can write this: it mentions nobody.
  ['{"AitPersonnel":5,"a":1}', { a: 1 }],
  ['{"AitPersonnel":[null]}', {}],
  [
    '{AitPersonnel=[{accountId=abc, name=Li}, {accountId=所有人, name=所有人}]}',
    {
      AitPersonnel: [
        { accountId: 'abc', name: 'Li' },
        { accountId: '所有人', name: '所有人' },
      ],
    },
  ],
  ['not JSON', {}],
  [undefined, {}],
])('the extension %j says %j', (text, says) => {
  // "not JSON" reaches the parser's catch, which warns; the mock keeps that out of the test
  // output.
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  expect(parseMsgServerExtension(text)).toEqual(says)
})

// Only kinds 0 and 100 show their text; an image's "a.jpg" gives way to the label.
test.each([
  [{ messageType: 0, text: '到了' }, '到了'],
  [{ messageType: 100, text: '【卡片】聊天记录' }, '【卡片】聊天记录'],
  [{ messageType: 1, text: 'a.jpg' }, '[图片消息]'],
  [{ messageType: 99 }, '[未知消息体]'],
])('%j reads %s', (message, line) => expect(getMsgContentTipByType(message)).toBe(line))
