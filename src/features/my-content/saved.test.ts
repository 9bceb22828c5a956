/*
 * Checks how saved messages, merged records and notes become items of one form, and tests the two
 * helpers for group names and the menu position. The tests vary one complete favourite, so each
 * shows just the fields that matter to it.
 */
import { expect, it } from 'vitest'
import type { Favorite } from '@/api/records/contact'
import { lackOfName, placeOfTip, savedItem } from './saved'

const common = { id: 'f1', groupId: 'g1', fromNick: '沈慕白', createTime: '2027-01-02 09:00:00' }
/**
 * The three times differ, so that `date` reveals its source: `msgTime` for a message, `updateTime`
 * for a record, `createTime` for a note.
 */
const single: Favorite = {
  ...common,
  favoriteType: '1',
  updateTime: '2027-01-03 09:00:00',
  accountId: 'im01',
  fromAccount: 'im00',
  toAccount: 'im01',
  convType: 'PERSON',
  msgType: 'TEXT',
  body: '明天先做一层',
  msgTime: '2026-12-31 18:00:00',
  msgTimestamp: 5,
}

// The id joins the saver's account, 1 for a person or 2 for a team, and the other side, whichever
// of the two sent the message.
it.each([
  ['received', {}, 'im01|1|im00', false],
  ['sent', { fromAccount: 'im01', toAccount: 'im00' }, 'im01|1|im00', true],
  ['of a team', { convType: 'TEAM', toAccount: '88' }, 'im01|2|88', false],
] as const)('knows the chat of a message that was %s', (_, more, conversationId, isSelf) => {
  const item = savedItem({ ...single, ...more }, 'im01')!
  expect(item).toMatchObject({ date: single.msgTime, timestamp: 5, message: { conversationId, isSelf } })
})

it("shows nothing for kinds that chats don't show either", () => {
  // The item itself remains; only its `message` is undefined.
  expect(savedItem({ ...single, msgType: 'LOCATION' }, 'im01')).toMatchObject({ message: undefined })
})

it('gives a merged record its title and its files their names', () => {
  const file = {
    msgId: 'm1',
    text: '',
    name: '罗青禾',
    messageType: 6,
    attachment: { name: '方案', ext: '.pdf' },
  }
  // The empty `shareName` falls back to the general title, and the file's empty `text` is replaced
  // by its name and extension.
  const item = savedItem({ ...single, favoriteType: '2', shareName: '', messages: [file] }, 'im01')!
  expect(item.date).toBe('2027-01-03 09:00:00')
  expect(JSON.parse(item.message!.attachment!.raw!)).toMatchObject({
    messageName: '群聊',
    messageList: [{ messageContent: '方案.pdf', name: '罗青禾' }],
  })
  expect(item.record).toMatchObject([{ messageServerId: 'm1', shareName: '群聊' }])
})

it('marks a note as written by hand', () => {
  const note: Favorite = { ...single, favoriteType: '3', noteId: 'n1', onlyNoteText: '带人字梯' }
  expect(savedItem(note, 'im01')).toMatchObject({
    from: '手动新建',
    date: common.createTime,
    note: '带人字梯',
  })
})

it('accepts names of one to fifteen characters', () => {
  expect(lackOfName('  ')).toBe('请输入分组名称')
  expect(lackOfName('一'.repeat(15))).toBe('')
  expect(lackOfName('一'.repeat(16))).toBe('分组名称不能超过15字符')
})

it('opens the menu beside the finger, and on the other side near an edge', () => {
  const [size, window] = [
    { width: 200, height: 60 },
    { width: 360, height: 780 },
  ]
  // 100 + 200 and 300 + 60 fit, so only the fixed 60 is taken off the top: 300 - 60 = 240.
  expect(placeOfTip({ x: 100, y: 300 }, size, window)).toEqual({ left: 100, top: 240 })
  // 300 + 200 exceeds 360, giving 300 - 200 = 100; 760 + 60 exceeds 780, giving 760 - 60 - 60 =
  // 640.
  expect(placeOfTip({ x: 300, y: 760 }, size, window)).toEqual({ left: 100, top: 640 })
})
