/*
 * Checks the titles, tags, last-message texts and actions of conversation rows as plain strings.
 * Small builders supply complete records in which a case changes only what it is about, and the
 * tables pass these to the functions in `./row` with one shared reader. Segments, tags and action
 * names are joined before comparing, so their order counts too.
 */
import { expect, test } from 'vitest'
import type { Conversation, LastMessage, Profile } from '@/api/records/im'
import { moreSheetActions, slideActions, tagsOf, tipOf, titleOf, type RowState } from './row'

const person = (accountId: string, name: string, userType: string): Profile => ({
  accountId,
  name,
  avatar: '',
  gender: 0,
  serverExtension: JSON.stringify({ userType }),
})
/**
 * The profile name "沈慕白" differs from the "沈" of the conversation and the sender, so a result
 * shows which source was used.
 */
const people = { im2: person('im2', '沈慕白', '服务商'), im9: person('im9', '晓问', '机器人') }
const reader = { account: 'im1', people }

const last = (more: Partial<LastMessage> & { by?: string } = {}): LastMessage => ({
  messageType: 0,
  text: '到了',
  sendingState: 1,
  senderName: '沈',
  serverExtension: '',
  messageRefer: { senderId: more.by ?? 'im2', createTime: 1, messageClientId: 'a', messageServerId: 'b' },
  ...more,
})
/**
 * `marks` ends up as JSON in `serverExtension`. An explicit `serverExtension` wins, because `more`
 * is spread last.
 */
const session = (more: Partial<Conversation> & { marks?: object } = {}): Conversation => ({
  conversationId: 'im1|1|im2',
  type: 1,
  name: '沈',
  avatar: '',
  mute: false,
  stickTop: false,
  groupIds: [],
  localExtension: '',
  unreadCount: 0,
  createTime: 1,
  updateTime: 1,
  lastMessage: last(),
  serverExtension: JSON.stringify(more.marks ?? {}),
  ...more,
})
const team = (more: Parameters<typeof session>[0] = {}) =>
  session({ conversationId: 'im1|2|7', type: 2, name: '抢修', ...more })

// The process also has a `projectNo` but gets only "流程", since the first matching kind wins. The
// stranger has neither profile nor name, so the title falls back to the target in the id, "im5".
test.each([
  ['somebody', session(), '沈慕白', ''],
  ['the robot', session({ conversationId: 'im1|1|im9' }), '晓问', '机器人'],
  ['himself', session({ conversationId: 'im1|1|im1' }), '文件传输助手', ''],
  ['a stranger', session({ conversationId: 'im1|1|im5', name: '' }), 'im5', ''],
  ['a process', team({ marks: { processNo: 'P', projectNo: 'X' } }), '抢修', '流程'],
  ['a customer', team({ marks: { customerUserId: 'K', teamTypeCode: '2' } }), '抢修', '客用户 外部'],
  ['a project', team({ marks: { projectNo: 'X', teamTypeCode: '1' } }), '抢修', '项目群 内部'],
  ['a duty desk', team({ marks: { dutyAccount: 'd', dutyName: '值班台' } }), '值班台', ''],
  ['unreadable marks', team({ serverExtension: 'not JSON' }), '抢修', ''],
])('the row of %s', (_, one, title, tags) => {
  expect([titleOf(one, reader), tagsOf(one, reader).join(' ')]).toEqual([title, tags])
})

const recalled = '{"isRevoke":true}'
// In a team the profile's name precedes the text, but a consultation takes `senderName`, hence "沈"
// there.
test.each([
  ['a text', session(), '到了'],
  ['a text in a team', team(), '沈慕白:到了'],
  ['the user’s own text in a team', team({ lastMessage: last({ by: 'im1' }) }), '到了'],
  ['a picture in a team', team({ lastMessage: last({ messageType: 1 }) }), '沈慕白:[图片消息]'],
  ['a consultation', team({ marks: { dutyAccount: 'd' } }), '沈:到了'],
  ['recalled', team({ lastMessage: last({ serverExtension: recalled }) }), '沈慕白:撤回了一条消息'],
  [
    'recalled by the user himself',
    session({ lastMessage: last({ by: 'im1', serverExtension: recalled }) }),
    '你撤回了一条消息',
  ],
  ['being sent', session({ lastMessage: last({ sendingState: 3 }) }), ''],
  ['failed', session({ lastMessage: last({ sendingState: 2 }) }), '[发送失败]'],
  ['a draft', session({ localExtension: '{"inputText":"我去[Ok]"}' }), '[草稿]我去[Ok]'],
  ['no message', session({ lastMessage: undefined }), ''],
])('the last message: %s', (_, one, tip) =>
  expect(
    tipOf(one, reader)
      .map(({ value }) => value)
      .join(''),
  ).toBe(tip),
)

const names = (actions: { name: string }[]) => actions.map(({ name }) => name).join(' ')
// An ordinary row has six actions, too many for the strip, so "更多" opens the rest in reverse
// order. A row in a custom group has four, which all fit.
test.each<[RowState, string, string]>([
  [{}, '稍后处理 标为未读 更多 关闭', '置顶 开启消息免打扰 添加至分组'],
  [
    { unread: true, waits: true, mute: true, stickTop: true },
    '已处理 标为已读 更多 关闭',
    '取消置顶 关闭消息免打扰 添加至分组',
  ],
  [{ withSelf: true }, '关闭聊天 置顶', '置顶'],
  [{ inCustomGroup: true }, '从分组中移除 添加至分组 标为未读 稍后处理', '添加至分组 从分组中移除'],
])('%j offers %s', (row, strip, sheet) => {
  // With `true` the strip is the same whatever the state of the row.
  expect([names(slideActions(row)), names(moreSheetActions(row))]).toEqual([strip, sheet])
  expect(names(slideActions(row, true))).toBe('已处理')
})
