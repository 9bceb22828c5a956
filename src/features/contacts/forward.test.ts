/*
 * Checks how picked messages become the name of a record, a preview line and the parcels that are
 * sent. Sending is replaced by a mock, while `./forward` itself runs unchanged. The last test
 * follows the whole path from `parcelFor` through `deliver` to the parcel that remains for a
 * retry.
 */
import { expect, it, vi } from 'vitest'
import { qx_sendMessage } from '@/features/im'
import { deliver, ITEMS, MERGED, parcelFor, previewOf, recordOf, type Parcel, type Picked } from './forward'

vi.mock('@/features/im', () => ({ qx_sendMessage: vi.fn() }))

const said = (more: Partial<Picked> = {}) =>
  ({
    messageServerId: '1',
    messageType: 0,
    text: '好',
    senderId: 'im01',
    conversationType: 1,
    ...more,
  }) as Picked
const card = (type: string, text: string, more = {}) =>
  said({ messageType: 100, text, attachment: { raw: JSON.stringify({ type, ...more }) } })

// Names are collected by `senderId`, so in the second row the later "甲二" replaces "甲" but keeps
// the first place.
it.each([
  [[said({ nickName: '甲' })], '甲'],
  [
    [said({ nickName: '甲' }), said({ senderId: 'im02', fromNick: '乙' }), said({ nickName: '甲二' })],
    '甲二和乙',
  ],
  [[said({ conversationType: 2 })], '群聊'],
  [[said({ conversationType: 2, shareName: '项目群' })], '项目群'],
])('names a record (%#)', (messages, name) => expect(recordOf(messages).messageName).toBe(name))

it.each([
  [[said()], ITEMS, '好'],
  [[said({ messageType: 6, attachment: { name: '图纸', ext: '.pdf' } })], ITEMS, '[文件]图纸.pdf'],
  [[card('1001', '', { messageName: '甲和乙' })], ITEMS, '[聊天记录]甲和乙的聊天记录'],
  [[said(), said()], ITEMS, '[逐条转发]共2条消息'],
  [[said(), said()], MERGED, '[合并转发]聊天记录'],
] as const)('tells what goes off (%#)', (messages, kind, line) =>
  expect(previewOf([...messages], kind)).toBe(line),
)

it('forwards replies, notices and voice messages as text and all others unchanged, and retries only those that failed', async () => {
  const picked = [card('1002', '收到'), card('1003', ''), said({ messageType: 2 }), said({ messageType: 1 })]
  const chats = ['im01|1|im02', 'im01|2|7'].map((conversationId) => ({ conversationId, name: '' }))
  const [first, second] = chats.map((chat) => parcelFor(chat, picked, ITEMS)) as [Parcel, Parcel]
  // Text messages have type 0, which is falsy, so they appear by their text; the forwarded picture
  // appears by its type, 1.
  expect(first.messages.map(({ messageType, text }) => (messageType ? messageType : text))).toEqual([
    '收到',
    '[群公告]',
    '[语音]',
    1,
  ])
  // Each chat gets its own message objects, so this one fails in the second chat only, and
  // comparing by identity is enough.
  const [, lost] = second.messages
  vi.mocked(qx_sendMessage).mockImplementation(async (one) =>
    one === lost ? Promise.reject(new Error('offline')) : { success: true, data: one },
  )
  expect(await deliver([first, second])).toEqual([{ ...second, messages: [lost] }])
  // Two chats with four messages each: the failure stops none of the others.
  expect(qx_sendMessage).toHaveBeenCalledTimes(8)
})
