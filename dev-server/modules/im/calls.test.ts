/*
 * Plays several phones against the development server and checks what each of them learns about
 * calls, meetings and notices. `phoneOf` logs somebody in and feeds a simulated socket straight
 * into `sockets`, collecting what the server sends back, while `ask` makes the app's ordinary
 * requests with the same token. `ringing` builds the usual starting point, a call that has not
 * been answered yet. The tests share one server, so its data is reset before each of them.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  appCallClient,
  createMeeting,
  getMeetingInfo,
  getVQInfoList,
  handleInviteUser,
  handleStartCall,
  queryMeetingRoom,
  startCall,
} from '../../../src/api/im'
import { createCustomMessage } from '../../../src/api/nim/create'
import type { CallNotice } from '../../../src/api/records/call'
import { callState, type CallRoom, type CallState } from '../../../src/lib/calls'
import type { ServerFrame } from '../../../src/lib/socket'
import { sockets } from '../../main'
import { reset } from '../../scenarios'
import { ask, logIn, playServer, turn } from '../../testing'
import { messages } from './model'
import { chatter } from './testing'

// The server must be up before a test logs anybody in, so the module itself waits for it.
await playServer()
beforeEach(() => reset())

/** A phone with an open web socket, as the server sees it. */
async function phoneOf(who: string, url = '/api/line') {
  const { token, user } = await logIn(who)
  const frames: (ServerFrame & { [more: string]: unknown })[] = []
  const notices: CallNotice[] = []
  const socket = {
    url,
    // On the line every text is a JSON frame. On a notice address, texts that don't begin with a
    // brace are skipped, because they aren't notices and parsing them could throw.
    send: (text: string) =>
      void (url === '/api/line'
        ? frames.push(JSON.parse(text))
        : text.startsWith('{') && notices.push(JSON.parse(text))),
    close() {},
    terminate() {},
  }
  // The socket must be known to the server before its first message, which logs it in with the
  // token and the phone's name.
  sockets.opened(socket)
  await sockets.heard(socket, JSON.stringify({ token, phone: who }))
  // Numbers the calls of this phone, so that `call` can find the answer with the same `id` among
  // all the frames received: the first call is 1, the next 2.
  let last = 0
  return {
    id: user.id,
    token,
    notices,
    say: (frame: object) => sockets.heard(socket, JSON.stringify(frame)),
    async call(call: string, data: object) {
      const id = ++last
      await sockets.heard(socket, JSON.stringify({ id, call, data }))
      // The answer is looked up right after `heard` has finished, so this relies on the server
      // having replied by then. A refused call has `code` and `message` instead of `data`.
      return frames.find((one) => one.id === id) as { data?: CallRoom; code?: number; message?: string }
    },
    /** The room in the last message that this phone got. */
    room: () => frames.filter((one) => one.event === 'callRoom').at(-1)?.data as CallRoom | undefined,
    /** The keys of changed records in the messages that this phone got. */
    changes: () => frames.filter((one) => one.event === 'changed').map(({ data }) => data),
    // Closes the socket without sending `callLeave`, as when the app is shut. 1001 is the
    // WebSocket code for an end that is going away.
    leave: () => sockets.closed(socket, 1001),
  }
}
type Phone = Awaited<ReturnType<typeof phoneOf>>

/**
 * Lets 00 call 01 by video and leaves the call unanswered. 02 is logged in too but has no part in
 * it, so tests can use that phone as an outsider or invite it later.
 */
async function ringing() {
  const [caller, called, other] = [await phoneOf('00'), await phoneOf('01'), await phoneOf('02')]
  const { data } = await ask(getVQInfoList, { userAccounts: '13900000001' }, { token: caller.token })
  const [{ quzelId }] = data as [{ quzelId: string }]
  const { roomNo } = (await caller.call('callStart', { to: quzelId, callType: 2 })).data!
  return { caller, called, other, roomNo, quzelId }
}

const { refuse, notAnswer, cancel, hangup, end, accept, busy } = callState
const leaves = (phone: 'caller' | 'called', state: CallState) => [phone, state] as const

// Each row holds a name, whether the call was answered first, who leaves with which state, and the
// state in which the room must end. The two can differ: a caller who leaves with `hangup` before
// an answer ends the call as `cancel`, while `hangup` in an answered call gives `end`.
test.each([
  ['refused', false, leaves('called', refuse), refuse],
  ['busy', false, leaves('called', busy), busy],
  ['given up', false, leaves('caller', cancel), cancel],
  ['given up by closing the app', false, leaves('caller', hangup), cancel],
  ['not answered', false, leaves('caller', notAnswer), notAnswer],
  ['hung up', true, leaves('called', hangup), end],
])('a call that is %s ends so for both', async (_, answered, [who, state], ending) => {
  const { roomNo, ...people } = await ringing()
  // Entering is what answers a call: the caller's room then changes to `accept`.
  if (answered) {
    await people.called.call('callEnter', { roomNo })
    expect(people.caller.room()).toMatchObject({ state: accept })
  }
  await people[who].call('callLeave', { roomNo, state })
  // The ending is checked twice: as pushed to the one who did not leave, and as returned to the
  // caller on request.
  const other = who === 'caller' ? people.called : people.caller
  expect(other.room()).toMatchObject({ roomNo, state: ending })
  const { data } = await ask(getMeetingInfo, { roomNo }, { token: people.caller.token })
  expect(data).toMatchObject({ meetingType: 2, meetingState: ending })
})

test('only who was invited learns of a call or gets in, and is rung into it by its people only', async () => {
  const { caller, called, other, roomNo } = await ringing()
  // Matches any refusal on the socket that carries a text, whatever its wording or code.
  const closed = expect.objectContaining({ message: expect.any(String) as string })
  expect(await other.call('callEnter', { roomNo })).toEqual(closed)
  expect(await other.call('callSignal', { roomNo, to: caller.id, signal: {} })).toEqual(closed)
  const stranger = { token: other.token }
  // The two requests report a refusal differently: one with code 999, the other with status 1. For
  // an outsider, neither may reveal the call or change it.
  expect(await ask(getMeetingInfo, { roomNo }, stranger)).toMatchObject({ code: '999' })
  expect(await ask(handleInviteUser, { roomNo, callee: [other.id] }, stranger)).toMatchObject({ status: 1 })

  await called.call('callEnter', { roomNo })
  // The invitation comes from the person called, not from the owner of the room: being a member is
  // enough. The same `callEnter` that was refused to 02 above now succeeds.
  await ask(handleInviteUser, { roomNo, callee: [other.id] }, { token: called.token })
  const { members } = (await other.call('callEnter', { roomNo })).data!
  // The accounts are needed so that members aren't offered for a second invitation.
  expect(members.map(({ accountId }) => accountId)).toEqual(['im00', 'im01', 'im02'])
  // The call continues with the remaining two.
  await caller.call('callLeave', { roomNo, state: hangup })
  // The caller owns the room, yet leaving doesn't end it while two others are still in it.
  expect(called.room()).toMatchObject({ state: accept })
})

test('somebody in a call is busy for others, and free when the app at the other end is closed', async () => {
  const { caller, called, other, roomNo, quzelId } = await ringing()
  await called.call('callEnter', { roomNo })
  // A third person's call is answered with the code `busy` and opens no room for them.
  expect(await other.call('callStart', { to: quzelId, callType: 1 })).toMatchObject({ code: busy })
  // The caller's app closes without hanging up. The server must end the room by itself, or 01
  // would stay busy and the last call of this test would fail.
  await caller.leave()
  expect(called.room()).toMatchObject({ state: end })
  expect(await other.call('callStart', { to: quzelId, callType: 1 })).toHaveProperty('data')
})

test('nobody waits for a phone that is off', async () => {
  const { caller, called, roomNo } = await ringing()
  await called.call('callEnter', { roomNo })
  // Fakes `setTimeout` alone, so that everything else that depends on time runs as usual. It must
  // happen before the invitation, because a timer started earlier would be a real one that the
  // test cannot advance.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  try {
    await ask(handleInviteUser, { roomNo, callee: ['100003'] }, { token: caller.token })
    // 70 seconds are longer than the server lets a phone ring.
    vi.advanceTimersByTime(70_000)
  } finally {
    // Restored even when the test fails, so that the following tests don't wait on timers that
    // never fire.
    vi.useRealTimers()
  }
  // The one who didn't answer stays in the list with `notAnswer`, and the two in the call are not
  // disturbed.
  expect(caller.room()?.members.map(({ state }) => state)).toEqual([accept, accept, notAnswer])
})

test('the maker’s people are played from the page /dev', async () => {
  const caller = await phoneOf('01')
  const { data } = await ask(getVQInfoList, { accountIds: 'im900004' }, { token: caller.token })
  const { quzelId: to } = (data as [{ quzelId: string }])[0]
  await caller.call('callStart', { to, callType: 2 })
  // No room number is given, so the desk takes the newest call in which one of the maker's staff
  // is being rung.
  await turn('call', { do: 'accept' })
  expect(caller.room()).toMatchObject({ state: accept })
  await turn('call', { do: 'hangup' })
  expect(caller.room()).toMatchObject({ state: end })
})

test('a quality test rings the inspector, and its card names the order', async () => {
  const caller = await phoneOf('01')
  // Both names are in one field, and the answer keeps their order, so the second entry is the
  // inspector.
  const { data } = await ask(getVQInfoList, { userAccounts: '13900000001,qx900004' }, { token: caller.token })
  const [, { quzelId: to, accountId }] = data as [unknown, { quzelId: string; accountId: string }]
  const { roomNo } = (await caller.call('callStart', { to, callType: 2 })).data!
  const { token } = caller
  // The server sends the ringing card itself here. It arrives as an ordinary chat message to the
  // inspector, with the room number inside its attachment.
  await ask(appCallClient, { type: '1004', calledAccount: accountId, roomNo, callType: 2 }, { token })
  const rung = messages.find((one) => one.receiverId === accountId && one.text.endsWith('邀请你视频通话'))
  expect(rung?.attachment?.raw).toContain(roomNo)

  // Meeting type 3 marks the call as a quality test, which holds its notice back until `startCall`
  // brings the order.
  await ask(handleStartCall, { roomNo, callType: 2, meetingType: 3 }, { token })
  expect(await ask(queryMeetingRoom, { roomNo }, { token })).toMatchObject({ data: { meetingState: '0' } })
  const record = await ask(startCall, { roomNo, taskNo: 'FW2027', meetingType: 3 }, { token })
  expect(record).toMatchObject({ code: '000', data: expect.any(String) as string })
  // This notice line is opened after the notice was made, and still gets it. There is exactly one,
  // with the order's number, which shows that `handleStartCall` sent none without it.
  const { notices } = await phoneOf('01', '/ws/websocket/app-13900000001')
  expect(notices).toMatchObject([{ meetingType: '3', taskNo: 'FW2027', toAccountId: accountId }])
})

test('a notice comes again until its receipt, to nobody else', async () => {
  const { caller, roomNo } = await ringing()
  // Login and account in the address can be chosen separately, to try a line that asks for
  // somebody else's notices.
  const line = (who: string, account = `139000000${who}`) => phoneOf(who, `/ws/websocket/app-${account}`)
  await ask(handleStartCall, { roomNo, callType: 2 }, { token: caller.token })
  const first = await line('00')
  expect(first.notices).toMatchObject([{ msgType: 1, formAccountId: 'im00', toAccountId: 'im01', roomNo }])
  // 01 logs in on the address of 00 and gets nothing, so the address alone doesn't open the
  // notices.
  expect((await line('01', '13900000000')).notices).toEqual([])

  // No receipt was sent for the first delivery, so a new line gets the same notice with the same
  // `msgId`.
  const again: Phone = await line('00')
  const { sid, msgId } = again.notices[0]!
  expect(msgId).toBe(first.notices[0]!.msgId)
  // The receipt repeats `sid` and `msgId` of the notice. After it, a third line stays empty.
  await again.say({ sid, msgId, webSocketMsgType: 1, roomNo })
  expect((await line('00')).notices).toEqual([])
})

test('a meeting’s card says that it is over, also to who was never in it', async () => {
  const [speaker, reader] = [await chatter('02'), await chatter('01')]
  const { data } = await ask(
    createMeeting,
    { title: '收尾会', userName: '', accountId: '', meetingType: 1 } as never,
    { token: speaker.token },
  )
  const { roomNo } = data as { roomNo: string }
  await speaker.call('callEnter', { roomNo })
  // The card is sent while the meeting is running, with `meetingState` 1. When its only
  // participant leaves, the server must rewrite the stored message to 3 and tell the reader.
  const card = { type: '1005', roomNo, meetingType: 1, meetingState: 1 }
  const message = createCustomMessage('会议', JSON.stringify(card))
  await speaker.call('sendMessage', { message, conversationId: 'im02|1|im01' })
  await speaker.call('callLeave', { roomNo, state: hangup })
  const changed = reader.heard.find((one) => JSON.stringify(one).includes('onReceiveMessagesModified'))
  // The card is JSON text inside a frame that is turned into JSON again, so its quotes carry a
  // backslash. `String.raw` keeps that backslash in the expected text.
  expect(JSON.stringify(changed)).toContain(String.raw`\"meetingState\":3`)
})

test('who has left a meeting hears in his list that it is over', async () => {
  const [speaker, guest] = [await phoneOf('02'), await phoneOf('01')]
  const { data } = await ask(
    createMeeting,
    { title: '收尾会', userName: '', accountId: '', meetingType: 1 } as never,
    { token: speaker.token },
  )
  const { roomNo } = data as { roomNo: string }
  for (const one of [speaker, guest]) await one.call('callEnter', { roomNo })
  await guest.call('callLeave', { roomNo, state: hangup })
  // Remembers how many changes the guest has heard of, so that only those after leaving are
  // compared: exactly one, with the number of this room.
  const before = guest.changes().length
  await speaker.call('callLeave', { roomNo, state: hangup })
  expect(guest.changes().slice(before)).toEqual([[roomNo]])
})
