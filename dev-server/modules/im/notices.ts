/*
 * Keeps call notices for a user until one of his phones confirms them, and pushes each one to
 * every socket on which he is logged in. A socket first sends a frame with a token, which ties it
 * to a session. Frames without a token confirm a notice, which is then removed.
 */
import { DAY } from '../../../src/lib/time'
import type { CallNotice } from '../../../src/api/records/call'
import { now } from '../../clock'
import { cutOff } from '../../faults'
import { checkSockets, socketsAt, type Socket } from '../../upgrade'
import { collection, newCode, remembered, save } from '../../store'
import { sessionOf, sessions, users, type User } from '../../who'

/**
 * The socket for notices about meetings and calls. Notices that a phone hasn't confirmed are sent again when it
 * reconnects.
 */

interface Kept extends CallNotice {
  userId: string
  time: number
}
const notices = collection<Kept>('call-notices', 'msgId')

/** The user of each socket. */
const open = () => remembered('notice sockets', () => new Map<Socket, string>())
/**
 * The map holds session ids, not user ids. Looking the session up anew each time means that a
 * socket loses its owner as soon as its session ends.
 */
const ownerOf = (socket: Socket) => {
  const session = sessions.get(open().get(socket))
  return session && !session.ended ? session.userId : undefined
}

export function notify(
  { id }: User,
  notice: Omit<CallNotice, 'sid' | 'msgId' | 'multiNotice' | 'webSocketMsgType'>,
): void {
  // Stored whether or not a socket is open, so a user who is offline gets it at his next login.
  const one = notices.add({
    ...notice,
    multiNotice: 0,
    webSocketMsgType: 1,
    sid: newCode(),
    msgId: newCode(),
    userId: id,
    time: now(),
  })
  for (const socket of open().keys()) if (ownerOf(socket) === id) send(socket, one)
}

/**
 * Takes out the two fields that only the server needs.
 */
const send = (socket: Socket, { userId: _userId, time: _time, ...notice }: Kept) =>
  socket.send(JSON.stringify(notice))

checkSockets(() => {
  for (const socket of open().keys()) {
    const owner = ownerOf(socket)
    if (!owner || cutOff().has(owner)) socket.terminate()
  }
})

socketsAt(/^\/(ws|appsocket)\/websocket\/app-/, {
  heard(socket, text) {
    const frame = JSON.parse(text) as { token?: string; msgId?: string; sid?: string }
    if (frame.token !== undefined) {
      const session = sessionOf(frame.token)
      if (!session) return socket.send(JSON.stringify({ status: 1401 }))
      if (cutOff().has(session.userId)) return socket.terminate()
      // The URL names an account, which must be that of the login.
      if (!socket.url.endsWith(`/app-${users.get(session.userId)?.userAccount}`)) return socket.terminate()
      open().set(socket, session.id)
      socket.send('连接成功')
      // Sending doesn't remove a notice, so it comes again at every login until it is confirmed or
      // older than a day.
      for (const one of notices.filter(({ userId }) => userId === session.userId))
        if (now() - one.time > DAY) notices.remove(one.msgId)
        else send(socket, one)
    } else {
      const notice = notices.get(frame.msgId)
      if (notice && notice.userId === ownerOf(socket) && notice.sid === frame.sid)
        notices.remove(notice.msgId)
    }
    save()
  },
  closed: (socket) => void open().delete(socket),
})
