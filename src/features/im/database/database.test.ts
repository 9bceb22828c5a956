/*
 * Exercises the phone's copy of the chats through its public functions, on an in-memory database.
 * The SQL, the conversion of rows and the handling of failures run for real, while the session and
 * the chat account are plain objects that a test can change to act as another user. The open
 * database and the unsent messages outlive a test, so each test starts from `resetDatabase()` and
 * must itself undo whatever that keeps.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { keepUnsent, markFailed, forgetUnsent } from '@/api/nim/unsent'
import type { Conversation, Message } from '@/api/records/im'
import { openDatabase } from '@/platform/database'
import { storage } from '@/platform/storage'
import { session } from '@/session'
import {
  batchDeleteMessages,
  batchInsertConversations,
  batchInsertMessages,
  getConversationList,
  getMessagesByConversationId,
  updateMessages,
  updateMessageVoiceInfo,
} from './copies'
import { close, init, resetDatabase } from './index'

vi.mock('@/platform/database', () => import('@/platform/database/inMemory'))
vi.mock('@/session', () => ({ session: { user: { userAccount: 'a' } } }))
const account = vi.hoisted(() => ({ now: 'im1' }))
vi.mock('@/api/nim', () => ({
  nim: {
    // A getter, so that a later `account.now = 'im2'` is seen; a copied value would stay 'im1'.
    get account() {
      return account.now
    },
  },
  withDraft: (one: object) => one,
}))

const CHAT = 'im1|1|im2'
/**
 * The text has curly quotes, Chinese, a line break and an apostrophe, which a bare `btoa` or SQL
 * joined from strings wouldn't survive. The server id isn't empty, since `updateMessages` compares
 * only with stored messages that have one.
 */
const message = (id: string, createTime: number, more: Partial<Message> = {}): Message => ({
  messageClientId: id,
  messageServerId: `s${id}`,
  conversationId: CHAT,
  conversationType: 1,
  senderId: 'im2',
  receiverId: 'im1',
  isSelf: false,
  fromNick: '沈慕白',
  createTime,
  messageType: 0,
  text: `“第${id}条”\n'`,
  serverExtension: '',
  sendingState: 1,
  ...more,
})
const ids = async (asked?: Parameters<typeof getMessagesByConversationId>[1], chat = CHAT) =>
  (await getMessagesByConversationId(chat, asked)).map((one) => one.messageClientId).join('')

/**
 * `init()` returns the promise it already has, so without `close()` nothing would be opened again.
 * The clock must move before `init()`, which compares it with the last opening.
 */
const reopen = async (after = 0) => {
  await close()
  vi.setSystemTime(Date.now() + after)
  await init()
}

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  await resetDatabase()
})

test('messages are restored unchanged, and pages leave none out', async () => {
  // `c` and `d` share the time 3, so a page that continued after `d` by time alone would lose `c`.
  const card = message('c', 3, { messageType: 100, attachment: { raw: '{"type":"1006"}' } })
  await batchInsertMessages([message('a', 1), message('b', 2), card, message('d', 3)])
  await batchInsertMessages([message('b', 2)])
  expect(await ids()).toBe('dcba')
  expect(await ids({ limit: 2, lastMsgId: 'd' })).toBe('cb')
  expect(await ids({ lastMsgId: 'gone' })).toBe('')
  expect(await ids({ beforeTime: 2, endTime: 3 })).toBe('dcb')
  const found = await getMessagesByConversationId(CHAT)
  expect(found[1]).toMatchObject(card)
  expect(found[3]).toMatchObject({
    ...message('a', 1),
    attachment: undefined,
    messageConfig: null,
    voiceText: '',
  })
})

test("updates don't change the columns that only the phone has", async () => {
  const attachment = { url: 'u', name: 'n' }
  await batchInsertMessages([message('a', 1, { attachment: { ...attachment, path: 'phone:/a' } })])
  await updateMessageVoiceInfo('a', { voiceText: '到了', showVoiceText: 1 })
  // This version has no path, so `local_path` arrives as '' and the stored one is kept;
  // `messageOf` then puts it back into the attachment.
  await batchInsertMessages([message('a', 1, { attachment })])
  const [kept] = await getMessagesByConversationId(CHAT)
  expect(kept).toMatchObject({ voiceText: '到了', showVoiceText: 1, attachment: { path: 'phone:/a' } })
  await updateMessageVoiceInfo('a', { showVoiceText: 0 })
  expect((await getMessagesByConversationId(CHAT))[0]).toMatchObject({ voiceText: '到了', showVoiceText: 0 })
})

test('an update of a message from before the copy leaves no gap', async () => {
  await updateMessages([message('a', 1)])
  expect(await ids()).toBe('')
  await batchInsertMessages([message('b', 2)])
  // The oldest stored time is 2, so `a` at 1 is skipped, `b` is replaced and `c` at 3 is added.
  await updateMessages([message('a', 1), message('b', 2, { text: 'new' }), message('c', 3)])
  expect(await ids()).toBe('cb')
})

test('after more than a week the messages are deleted, except unsent ones', async () => {
  const failed = message('f', 2, { messageServerId: '', sendingState: 3, isSelf: true })
  keepUnsent(failed)
  markFailed(failed)
  await batchInsertMessages([message('a', 1)])
  // The age must exceed a week: exactly 604_800_000 ms keeps `a`, one more deletes it. `f` isn't
  // inserted by the test; `open()` takes it from `unsent()`.
  await reopen(604_800_000)
  expect(await ids()).toBe('fa')
  await reopen(604_800_001)
  expect(await ids()).toBe('f')
  expect((await getMessagesByConversationId(CHAT))[0]!.sendingState).toBe(2)
  // Otherwise the next `resetDatabase()` would insert `f` again into the chat that other tests
  // use.
  forgetUnsent('f')
})

test('two users of one phone have separate copies', async () => {
  const conversation = (conversationId: string, stickTop = false): Conversation => ({
    conversationId,
    type: 1,
    name: conversationId,
    avatar: '',
    mute: false,
    stickTop,
    groupIds: ['g'],
    localExtension: '',
    serverExtension: '{"unread":true}',
    unreadCount: 2,
    createTime: 1,
    updateTime: 1,
  })
  await batchInsertConversations([
    conversation(CHAT),
    conversation('im1|1|im3', true),
    conversation('im9|1|im2'),
  ])
  // The primary key includes the conversation, so one client id makes two rows here, and deleting
  // `a` as im2 must leave im1's.
  await batchInsertMessages([message('a', 1), message('a', 1, { conversationId: 'im2|1|im1' })])

  session.user.userAccount = 'b'
  account.now = 'im2'
  expect(await getConversationList()).toEqual([])
  await batchDeleteMessages(['a'])
  expect(await ids({}, 'im2|1|im1')).toBe('')

  session.user.userAccount = 'a'
  account.now = 'im1'
  const found = await getConversationList()
  expect(found).toMatchObject([conversation('im1|1|im3', true), conversation(CHAT)])
  // Taken as a LIKE wildcard, `%` would match both conversations.
  expect(await getConversationList({ keyword: '%' })).toEqual([])
  expect(await ids()).toBe('a')
})

test('after a failed write the copy is emptied', async () => {
  const warned = vi.spyOn(console, 'warn').mockImplementation(() => {})
  await batchInsertMessages([message('a', 1)])
  const database = await openDatabase('wtp_chat_app', { tables: [] })
  const run = vi.spyOn(database, 'run').mockRejectedValue(new Error('The disk is full'))
  await batchInsertMessages([message('b', 2)])
  // `selectSql` first tries an empty write to repair the copy; `run` still fails, so it rejects
  // rather than return messages with a gap.
  await expect(getMessagesByConversationId(CHAT)).rejects.toThrow('数据库未打开')
  run.mockRestore()
  // This write finds the flag set and deletes all messages first, so `a` is gone too.
  await batchInsertMessages([message('c', 3)])
  expect(await ids()).toBe('c')
  expect(storage.get('imCopyHasHoles')).toBeUndefined()
  warned.mockRestore()
})
