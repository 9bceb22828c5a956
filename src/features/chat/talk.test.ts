/*
 * Runs useTalk against two in-memory stores, one for the phone and one for the chat service, to
 * check paging, searching, merging and sorting. Both are kept oldest first but answer newest
 * first, the order that page and askService reverse. Fetched messages are written back to the
 * phone's store, so beforeEach resets the stores and the recorded queries.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { Message } from '@/api/records/im'
import { useTalk } from './talk'

const CHAT = 'im1|1|im2'
const message = (index: number, more: Partial<Message> = {}) =>
  ({
    messageClientId: `c${index}`,
    messageServerId: `s${index}`,
    createTime: index * 10,
    conversationId: CHAT,
    sendingState: 1,
    text: String(index),
    ...more,
  }) as Message
const upTo = (count: number) => Array.from({ length: count }, (_, index) => message(index + 1))

/** The messages on the phone and on the server, the oldest first. */
let phone: Message[] = []
let service: Message[] = []
const asked = vi.fn()
// Vitest runs these factories before the variables above are set, so the variables may be read
// only inside the functions.
vi.mock('@/features/im', () => ({
  getMessagesByConversationId: async (_: string, { limit = 0, lastMsgId = '' }) => {
    const before = phone.findIndex((one) => one.messageClientId === lastMsgId)
    return phone
      .slice(0, before < 0 ? (lastMsgId ? 0 : undefined) : before)
      .slice(-limit)
      .reverse()
  },
  batchInsertMessages: async (more: Message[]) => void (phone = [...more.toReversed(), ...phone]),
}))
vi.mock('@/api/nim', () => ({
  nim: {
    getMessageList: async (query: {
      limit: number
      anchorMessage?: { createTime: number }
      beginTime: number
    }) => {
      asked(query)
      // The anchor itself is left out, while a message exactly at beginTime is included.
      const end = query.anchorMessage?.createTime ?? Infinity
      return service
        .filter((one) => one.createTime < end && one.createTime >= query.beginTime)
        .slice(-query.limit)
        .reverse()
    },
  },
}))

const open = (since = async () => 0) => useTalk(CHAT, since)
const texts = ({ messages }: ReturnType<typeof open>) => messages.value.map((one) => one.text)
const numbers = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => String(from + index))

beforeEach(() => {
  phone = []
  service = upTo(300)
  asked.mockClear()
})

test('older messages come from the phone first, then from the service, until there are none', async () => {
  phone = service.slice(-60)
  const talk = open()
  await talk.loadOlder()
  expect(texts(talk)).toEqual(numbers(281, 300))
  expect(asked).not.toHaveBeenCalled()
  // The phone still holds 241 to 280, too few for a page, so the service adds a full page of 50,
  // from 191 to 240.
  await talk.loadOlder()
  expect(texts(talk)).toEqual(numbers(191, 300))
  while (!talk.complete.value) await talk.loadOlder()
  expect(texts(talk)).toEqual(numbers(1, 300))
  expect(phone.map((one) => one.text)).toEqual(numbers(1, 300))
})

test('a message is searched page by page, also if it has been deleted', async () => {
  const talk = open()
  // Not awaited, so that find has to wait for this request, which brings 251 to 300. It then
  // searches in pages of 200: first 51 to 250, then 1 to 50, which falls short and completes the
  // history.
  void talk.loadOlder()
  expect((await talk.find('s7'))?.text).toBe('7')
  expect(await talk.find('gone')).toBeUndefined()
  expect(texts(talk)).toEqual(numbers(1, 300))
})

test("messages on the phone show at once; older ones are requested only when the user's right to see them is known", async () => {
  phone = service.slice(-5)
  let knows = false
  const talk = open(async () => {
    if (!knows) throw new Error('no answer')
    return 2900
  })
  await expect(talk.loadOlder()).rejects.toThrow()
  expect(texts(talk)).toEqual(numbers(296, 300))
  expect(asked).not.toHaveBeenCalled()
  knows = true
  // 2900 is the time of message 290, so the service has only 290 to 295 to give. That is less than
  // a page and sets complete.
  await talk.loadOlder()
  expect(texts(talk)).toEqual(numbers(290, 300))
  expect(talk.complete.value).toBe(true)
})

test('each message is listed once, and late ones are sorted in', () => {
  const talk = open()
  expect(talk.add([message(1), message(5)])).toBe(true)
  expect(talk.add([message(5, { text: 'five' })])).toBe(false)
  talk.add([message(3), message(1, { text: 'one' })])
  expect(texts(talk)).toEqual(['one', '3', 'five'])
  talk.change([message(8)])
  talk.remove([{ messageClientId: 'c3' }])
  expect(texts(talk)).toEqual(['one', 'five'])
})

test("unsent messages come last, and are sorted by the service's time once they are sent", () => {
  const talk = open()
  // By their times, 10 and 20, these would come first. Their sending state puts them last, in the
  // order in which they were added.
  const written = (index: number) => message(index, { messageServerId: '', sendingState: 3 })
  // Written on a phone whose clock is slow, and before the others arrived.
  talk.add([message(7), written(1), written(2)])
  talk.add([message(8), message(9)])
  expect(texts(talk)).toEqual(['7', '8', '9', '1', '2'])
  // With the service's time of 100, message 1 moves behind 9, which has 90, while 2 still waits at
  // the end.
  talk.add([message(1, { createTime: 100 })])
  talk.add([message(11, { createTime: 101 })])
  expect(texts(talk)).toEqual(['7', '8', '9', '1', '11', '2'])
  talk.add([message(2, { createTime: 102 })])
  expect(texts(talk)).toEqual(['7', '8', '9', '1', '11', '2'])
})
