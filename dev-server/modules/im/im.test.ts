/*
 * Plays phones against a server in the same process and checks the chat from both sides: by the
 * answers to `call`, and by the events that a phone collects in `heard`. The tests also read and
 * change the server's collections directly, such as `messages` and `teams`. They all share this
 * data, so the scenario is reset before each test, and accounts like im00 and im01 can be expected
 * in their seeded state. Events have to be read from a phone after the call that causes them has
 * been answered.
 */
import { beforeEach, expect, test } from 'vitest'
import { getMultipleForwardMsgsHistory, queryChatHistory, teamInviteApproval } from '../../../src/api/im'
import type { Cards } from '../../../src/api/records/card'
import type { ForwardedMessages } from '../../../src/api/records/contact'
import type { ImEvents, ImNews, Message } from '../../../src/api/records/im'
import { createCustomMessage, createTextMessage } from '../../../src/api/nim/create'
import { reset } from '../../scenarios'
import { ask, playServer, turn, type phoneOf } from '../../testing'
import { messages, teams } from './model'
import { subsets } from './people'
import { chatter } from './testing'

await playServer()
beforeEach(() => reset())

type Phone = Awaited<ReturnType<typeof phoneOf>>

/**
 * The data is wrapped in a list because `flatMap` flattens one level. An event that carries a list
 * thus stays one entry: two events with one message each give two lists.
 */
const newsOf = <E extends keyof ImEvents>({ heard }: Pick<Phone, 'heard'>, event: E) =>
  heard.flatMap((one) => {
    const news = one.event === 'im' ? (one.data as ImNews) : undefined
    return news?.event === event ? [news.data as ImEvents[E]] : []
  })
const texts = (phone: Pick<Phone, 'heard'>) =>
  newsOf(phone, 'onReceiveMessages').flatMap((list) => list.map(({ text }) => text))

/**
 * The id has to start with the sender's own account, or `talkOf` refuses it: im01 writes to im00
 * in "im01|1|im00".
 */
const send = (phone: Phone & { account: string }, message: Message, to = 'im00') =>
  phone.call('sendMessage', { message, conversationId: `${phone.account}|1|${to}` })

test('a message sent again is stored once, and a phone that was away hears what it missed, in order', async () => {
  const [engineer, admin] = [await chatter('01'), await chatter('00')]
  const message = createTextMessage('到了')
  // The awaits run one after the other, and both send the same client id. The second call finds
  // the stored message in `post` and returns before anything is delivered, so the admin hears one
  // text.
  const [first, again] = [await send(engineer, message), await send(engineer, message)]
  expect(again).toEqual(first)
  expect(texts(admin)).toEqual(['到了'])
  // The number of the last chat event that this phone has heard. It is handed to the next login as
  // the point from which to catch up.
  const { seq } = admin.heard.findLast((one) => one.event === 'im')!.data as ImNews

  await admin.leave()
  for (const text of ['一', '二', '三']) await send(engineer, createTextMessage(text))
  const back = await chatter('00', seq)
  expect(texts(back)).toEqual(['一', '二', '三'])
  // The missed messages lie between these two marks. Only "finish" carries the newest number; the
  // events before it repeat the old one.
  expect(newsOf(back, 'onDataSync')).toEqual(['start', 'finish'])
  // Until the phone has confirmed the last event, all of them are sent again.
  expect(texts(await chatter('00', seq))).toEqual(['一', '二', '三'])
})

test('who is no usual contact any more leaves the groups, too', async () => {
  await (await chatter('01')).call('deleteFriend', { accountId: 'im900001' })
  expect(subsets.get('subset1')!.people).toEqual(['im00'])
})

test('nobody reads, writes, changes or opens what belongs to other people', async () => {
  const [stranger, engineer] = [await chatter('02'), await chatter('01')]
  // The stranger is im02, but the id starts with im00, so the calls are refused before any message
  // is looked up or stored.
  const conversationId = 'im00|1|im01'
  const theirs = messages.find((one) => one.senderId === 'im00')!
  const closed = expect.objectContaining({ code: 404 }) as never
  expect(await stranger.call('getMessageList', { conversationId, limit: 9 })).toEqual(closed)
  expect(await stranger.call('sendMessage', { message: createTextMessage('x'), conversationId })).toEqual(
    closed,
  )
  // The conversation is the engineer's own, but the message was sent by im00. Being able to read a
  // message doesn't allow changing it.
  const change = { conversationId: 'im01|1|im00', messageServerId: theirs.id, text: 'x' }
  expect(await engineer.call('modifyMessage', change)).toEqual(closed)
  const { teamId } = teams.find(({ name }) => name.startsWith('云栖里'))!
  expect(await stranger.call('getTeamMemberList', { teamId })).toEqual(closed)

  const { url } = messages.find((one) => one.messageType === 1 && one.kind === 1)!.attachment!
  // Files are fetched by plain HTTP with the phone's token in the header, so the answer is a
  // status and not a chat code.
  const opens = async ({ token }: Phone) => (await fetch(url!, { headers: { token } })).status
  expect([await opens(stranger), await opens(engineer)]).toEqual([403, 200])

  // The app's own history query doesn't refuse. The token decides what is found, not the accounts
  // in the question, so the total is 0.
  const page = { pageNum: 1, pageSize: 9, keyword: '', startTime: '', endTime: '' }
  const asked = { chatType: 1, toAccount: 'im00', fromAccount: 'im01', ...page }
  const { data } = await ask(queryChatHistory, asked as never, { token: stranger.token })
  expect(data).toMatchObject({ total: 0 })
})

test('a message can be taken back for half an hour, and a card be changed later', async () => {
  const [engineer, admin] = [await chatter('01'), await chatter('00')]
  const { messageServerId, conversationId } = await send(engineer, createTextMessage('写错了'))
  const card = await send(engineer, createCustomMessage('【卡片】会议', '{"type":"1005"}'))
  // The space after the colon is deliberate input: the server stores its own spelling of the mark,
  // which the admin's event below shows without the space. His text is empty, as only the sender
  // keeps it.
  const recall = { conversationId, messageServerId, serverExtension: '{"isRevoke": true}' }
  expect(await engineer.call('modifyMessage', recall)).toMatchObject({ errorCode: 200 })
  expect(newsOf(admin, 'onReceiveMessagesModified').at(-1)).toMatchObject([
    { messageServerId, serverExtension: '{"isRevoke":true}', text: '' },
  ])
  // 31 minutes is just over the limit of 30, so the same kind of recall now fails.
  await turn('clock', { by: 31 * 60_000 })
  const late = { conversationId, messageServerId: card.messageServerId }
  expect(
    await engineer.call('modifyMessage', { ...late, serverExtension: '{"isRevoke":true}' }),
  ).toMatchObject({
    code: 107314,
  })
  // A change without `serverExtension` isn't a recall, so the time limit doesn't apply, and a card
  // can still show a new state.
  const attachment = { raw: '{"type":"1005","meetingState":3}' }
  expect(await engineer.call('modifyMessage', { ...late, attachment })).toMatchObject({ errorCode: 200 })
})

test('a team keeps its rights, and whoever joins later reads from then on', async () => {
  const [engineer, newcomer, admin] = [await chatter('01'), await chatter('02'), await chatter('00')]
  const team = teams.find(({ name }) => name.startsWith('云栖里'))!
  const { teamId } = team
  const refused = { code: 802 }
  expect(await engineer.call('inviteTeamMembers', { teamId, accountIds: ['im02'] })).toMatchObject(refused)
  expect(await engineer.call('updateTeamInfo', { teamId, info: { name: 'x' } })).toMatchObject(refused)
  // The stored role is set directly. With role 2, im00 can invite im02 and remove him again below,
  // but can't remove im900001.
  team.members.find(({ accountId }) => accountId === 'im00')!.memberRole = 2
  expect(await admin.call('kickTeamMembers', { teamId, accountIds: ['im900001'] })).toMatchObject(refused)
  const decision = { id: 'x', approvalId: '', approvalName: '', inviteState: 1 } as const
  // The app's interface answers with a code as a string, unlike the numbers of the chat.
  expect((await ask(teamInviteApproval, decision, { token: engineer.token })).code).toBe('999')

  await admin.call('inviteTeamMembers', { teamId, accountIds: ['im02'] })
  const conversationId = `im02|2|${teamId}`
  const read = await newcomer.call('getMessageList', { conversationId, limit: 50 })
  // The invitation's own message is all that the newcomer can read. Earlier ones are older than
  // his `joinTime`, from which `messagesFor` starts in this team.
  expect(read.map(({ messageType }) => messageType)).toEqual([5])
  await admin.call('kickTeamMembers', { teamId, accountIds: ['im02'] })
  // `isValidTeam` depends on the reader: the team goes on, but no longer for him.
  expect(newsOf(newcomer, 'onTeamLeft')).toMatchObject([{ teamId, isValidTeam: false }])
  expect(await newcomer.call('getMessageList', { conversationId, limit: 50 })).toMatchObject({ code: 404 })
})

test('who wants to know hears when somebody comes online and leaves', async () => {
  const engineer = await chatter('01')
  await engineer.call('subscribeUserStatus', { accountIds: ['im05'], seconds: 60 })
  await (await chatter('05')).leave()
  const heard = newsOf(engineer, 'onUserStatusChanged').flat()
  // The first value is the state before im05 logs in; the other two come from his login and his
  // leaving.
  expect(heard.map(({ online }) => online)).toEqual([false, true, false])
})

test('a team linked to a project is a project’s team in all lists, and its other marks stay the server’s', async () => {
  const [admin, engineer] = [await chatter('00'), await chatter('01')]
  const { teamId } = teams.find(({ name }) => name === '华东区安装组')!
  // Of these marks only the project number is taken over. The server puts in the project's real
  // name and drops the duty account.
  const marks = { projectNo: 'XM260018', projectName: '任意名称', dutyAccount: 'im00' }
  await admin.call('updateTeamInfo', { teamId, info: { serverExtension: JSON.stringify(marks) } })
  const { serverExtension } = await engineer.call('getTeamInfo', { teamId })
  expect(JSON.parse(serverExtension)).toEqual({
    projectNo: 'XM260018',
    projectName: '云栖里商业广场安防改造一期',
  })
  // Conversations hold a copy of the team's marks, so the list has to be checked separately from
  // the team.
  const listed = await engineer.call('getConversation', { conversationId: `im01|2|${teamId}` })
  expect(JSON.parse(listed.serverExtension)).toMatchObject({ projectNo: 'XM260018' })
})

test('who was sent a record opens the one within it, too; nobody else does', async () => {
  // Finds a forwarded record by its raw JSON, then asks for the ids listed in it. Whoever has no
  // right to them gets an empty list instead of a refusal.
  const inner = messages.find(({ attachment }) => !!attachment?.raw?.includes('"type":"1001"'))!
  const { messageList } = JSON.parse(inner.attachment!.raw!) as Cards['forwardMsg']
  const msgIds = messageList.map(({ messageId }) => messageId)
  const read = async (who: string) => {
    const { token } = await chatter(who)
    const { data } = await ask(getMultipleForwardMsgsHistory, { accountId: `im${who}`, msgIds }, { token })
    return (data as ForwardedMessages).msgList.length
  }
  expect([await read('05'), await read('12')]).toEqual([4, 0])
})

test('a new phone hears what is unread, so that it knows who means the user; and nothing that he has read', async () => {
  // Without a last number the phone counts as new and gets each conversation from its first unread
  // message on.
  const heard = texts(await chatter('01'))
  expect(heard).toContain('@陆远航 明天二层物业不开放，先做一层。')
  expect(heard).not.toContain('一层吊顶的检修口在哪边？')
})
