/*
 * Calls the chat api as several users and checks what they may find, change or see. The calls go
 * through callers made by `as()`, which take the api function and its data, so the same request
 * can be repeated as another user to show that the answer depends on who asks. The tests share
 * these callers, the account data in `me` and the messages, teams and orders of the models, from
 * which they read ids that they then send. They also change this data, so reset() runs before each
 * test.
 */
import { beforeEach, expect, test } from 'vitest'
import * as im from '../../../src/api/im'
import { as } from '../../call'
import { reset } from '../../scenarios'
import { playServer } from '../../testing'
import { orders } from '../orders/model'
import { messages, teams } from './model'

await playServer()
beforeEach(() => reset())

const [admin, engineer, manager] = [as('13900000000'), as('13900000001'), as('im900001')]
const me = { accountId: 'im01', userAccount: '13900000001' }
/**
 * A function, because a constant would be computed before the first reset(). It throws if no team
 * has a name that starts this way.
 */
const project = () => teams.find(({ name }) => name.startsWith('云栖里'))!.teamId

test('what was said and by whom is found, also where the record of it was sent', async () => {
  const asked = { keyword: '他有登高证', queryType: 0, ...me } as const
  const found = await engineer(im.querySearchLocate, asked)
  // toMatchObject() also compares the length of an array, so exactly one message may be found;
  // only the fields of its items may be incomplete here.
  expect(found.messages).toMatchObject([{ convType: 'PERSON', opposingAccount: 'im00', name: '沈慕白' }])
  expect((await engineer(im.queryOfIM, { ...asked, keyword: '顾清', queryType: 1 })).staffs).toMatchObject([
    { accountId: 'im02', phone: '13900000002' },
  ])
  const days = { startTime: '2020-01-01', endTime: '2099-01-01', pageNum: 1, pageSize: 20, keyword: '' }
  const history = { ...days, chatType: 1, toAccount: 'im00', msgType: ['1', '3'] }
  const { list } = await engineer(im.queryChatHistory, history)
  expect(list.map(({ msgType }) => msgType)).toEqual(['VIDEO', 'PICTURE'])

  // The quotes belong to the searched text, so a longer number with the same digits in it doesn't
  // match.
  const record = messages.find(({ attachment }) => !!attachment?.raw?.includes('"1001"'))!
  const { messageList } = JSON.parse(record.attachment!.raw!) as { messageList: { messageId: string }[] }
  const msgIds = messageList.map(({ messageId }) => messageId)
  expect((await engineer(im.getMultipleForwardMsgsHistory, { ...me, msgIds })).msgList).toHaveLength(
    msgIds.length,
  )
  const stranger = as('13900000002')
  // The data still names the engineer's account in `me`, so the empty list must come from who is
  // calling. Messages that the caller may not read are left out without an error.
  expect((await stranger(im.getMultipleForwardMsgsHistory, { ...me, msgIds })).msgList).toEqual([])
})

test('a project is found by the number of one of the user’s orders', async () => {
  const { list } = await engineer(im.querySearchProject, { keyword: '云栖里' })
  const order = orders.find(({ projectCode }) => projectCode === list[0]!.projectNo)!
  // Sent in lower case, so a search that minded the case would miss a code with capital letters.
  const asked = { keyword: order.orderCode.toLowerCase() }
  expect((await admin(im.querySearchProject, asked)).list).toEqual([list[0]])
  expect((await as('13900000006')(im.querySearchProject, asked)).list).toEqual([])
})

test('groups, things put aside and projects are the user’s own', async () => {
  const conId = 'im01|1|im00'
  const { id } = await engineer(im.createGroupInfo, { ...me, title: '工地' })
  await engineer(im.moveGroup, { conId, groupId: id, moveType: '1' })
  expect(await engineer(im.getSessionListWithCustomGroup, { groupId: id })).toEqual([{ conId }])
  const custom = await engineer(im.queryCustomGroupList, { ...me, conId })
  expect(custom.filter((one) => one.includeStatus === '1').map((one) => one.title)).toEqual(['工地'])
  // A group is looked up among those of the caller, so the id of another user's group is answered
  // like an unknown one.
  await expect(admin(im.deleteGroup, { ids: [id] })).rejects.toThrow('分组不存在')

  const before = (await engineer(im.getDealWithLaterList, me)).todos
  const message = messages.find(({ senderId, kind }) => senderId === 'im00' && kind === 1)!
  const todo = { ...me, todoType: '1', conversationId: conId, messageId: message.id } as const
  expect(await engineer(im.setDealWithLater, todo)).toBe(true)
  // Saving the same message twice isn't an error: the second call answers false and adds nothing.
  expect(await engineer(im.setDealWithLater, todo)).toBe(false)
  const { todos } = await engineer(im.getDealWithLaterList, me)
  expect(todos[0]).toMatchObject({ messageId: message.id, name: '沈慕白', messageBody: message.text })
  await engineer(im.cancelDealWithLater, { todoType: '1', ids: todos[0]!.id, conversationId: conId })
  expect((await engineer(im.getDealWithLaterList, me)).todos).toEqual(before)
  const [first] = await engineer(im.getProjectList, me)
  expect(first).toMatchObject({ projectNo: 'XM260018' })
  expect(first!.cons[0]).toEqual({ conId: `im01|2|${project()}`, innerProjectMark: '1' })
})

test('a team’s notices and invitations are for those who manage it', async () => {
  const tid = project()
  const paging = { pageNum: 1, pageSize: 10 }
  expect((await engineer(im.noticeList, { tid, ...paging, ...me })).list).toMatchObject([{ name: '韩江雪' }])
  const notice = { tid, notice: '周五停电', ...me }
  await expect(engineer(im.noticeUpset, notice)).rejects.toThrow('您暂无权限操作')
  await manager(im.noticeUpset, { ...notice, isTop: 1 })
  const { list } = await engineer(im.noticeList, { tid, ...paging, ...me })
  // Only the first four characters are compared, which is all of the new notice. The one with
  // isTop comes first.
  expect(list.map(({ notice, isTop }) => [notice.slice(0, 4), isTop])).toEqual([
    ['周五停电', 1],
    ['进场请走', 0],
  ])
  const [waiting] = (await manager(im.teamInviteList, { tid, ...paging })).list
  expect(waiting).toMatchObject({ receptionName: '顾清和', inviteState: '0' })
  const decision = { id: waiting!.id, approvalId: '', approvalName: '' }
  await manager(im.teamInviteApproval, { ...decision, inviteState: 1 })
  // A decision is final, also for the manager who made it. The refusal contains a name although
  // approvalName was sent empty, so it can't be taken from the data.
  await expect(manager(im.teamInviteApproval, { ...decision, inviteState: 2 })).rejects.toThrow(
    '该申请已由韩江雪处理',
  )
})

test('contacts, saved messages and the duty desk', async () => {
  const book = await engineer(im.queryPhonebook, { queryType: '0', friendType: '0', accountId: 'im01' })
  expect(book.friends.map(({ name, alias }) => [name, alias])).toContainEqual(['沈慕白', '沈经理'])
  const [subset] = await engineer(im.groupListByAccountId, { keyword: '', accountId: 'im01' })
  const change = { friendGroupId: subset!.id, friendAccountIds: ['im00', 'im02'], insertType: 2 as const }
  await engineer(im.groupAddUser, { accountId: 'im01', ...change })
  const staff = await engineer(im.queryStaff, { accountId: 'im02' })
  expect(staff).toMatchObject({ name: '顾清和', groupNames: '云栖里项目', friendState: '0' })

  const saved = await engineer(im.queryFavoriteList, { pageNum: 1, pageSize: 20, keyword: '', ...me })
  // Sets ignore order and repetition, so each of the three types must occur, and no other.
  expect(new Set(saved.list.map(({ favoriteType }) => favoriteType))).toEqual(new Set(['1', '2', '3']))

  const desk = { consultAccountId: 'im01', dutyAccount: 'qx900005' }
  const { teamId } = await engineer(im.dutyConsultInit, desk)
  // The second call finds the team made by the first.
  expect(await engineer(im.dutyConsultInit, desk)).toMatchObject({ teamId })
  expect(await engineer(im.queryUserRel, { accountId: 'im01', dutyAccount: 'qx900005' })).toEqual({
    tid: teamId,
  })
  const orders = { queryType: '1', keyword: '', projectNo: '', pageNum: 1, pageSize: 20, accountId: 'im00' }
  const { list } = await engineer(im.queryWork, orders)
  expect(list).toHaveLength(20)
  expect(await engineer(im.queryServiceOrder, { taskNo: list[0]!.orderCode })).toMatchObject({ isWork: true })
})
