/**
 * The phones' web sockets: notices, chat and the signals of calls. Names and types stand in `SocketCalls` and `SocketEvents`
 * of src/lib/socket.ts.
 *
 *   hear('imSend', ({ data, user, phone }) => …)   // answers the phone; `refuse(message, code)` fails its call
 *   tell(user.id, 'imMessages', messages)          // to every phone of somebody, or to one `phone`
 *
 * An event that must not get lost carries a number of its sender's own, `tell(…, …, …, seq)`: the phone confirms
 * it by `whenSocket({ confirmed })` once it has dealt with it, and what it hasn't confirmed is sent again by whoever
 * keeps those records, in `opened`.
 */
import type {
  Answered,
  Asked,
  CallName,
  EventName,
  SocketEvents,
  PhoneFrame,
  ServerFrame,
} from '../src/lib/socket'
import { now } from './clock'
import { cutOff, DROPPED, faultFor } from './faults'
import { note } from './log'
import { Refusal } from './on'
import { checkSockets, socketsAt, type Socket } from './upgrade'
import { validate } from './schemas'
import { transaction, onceDone, remembered, save } from './store'
import { sessionOf, sessions, users, who, type User } from './who'

/** A phone's open web socket. */
export interface Phone {
  socket: Socket
  userId: string
  /** Absent for the maker's staff, who use windows of the page `/dev`. */
  sessionId?: string
  /** Which of the browser's phones it is. */
  name: string
}

interface Call<Data> {
  data: Data
  user: User
  phone: Phone
}

interface Hooks {
  opened?: (phone: Phone) => unknown
  /** `left`: the app was closed; else the connection broke and may come back. */
  closed?: (phone: Phone, left: boolean) => unknown
  /** The phone has dealt with every event up to this number. */
  confirmed?: (phone: Phone, seq: number) => unknown
}

const STAFF_ADDRESS = '/dev/line'

const calls = new Map<string, (call: Call<never>) => unknown>()
const hooks: Hooks[] = []
const phones = () => remembered('phones', () => new Map<Socket, Phone>())

export function hear<M extends CallName>(
  name: M,
  run: (call: Call<Asked<M>>) => Answered<M> | Promise<Answered<M>>,
): void {
  calls.set(name, run as (call: Call<never>) => unknown)
}

export const whenSocket = (more: Hooks) => void hooks.push(more)

/** The ids of users with a connected phone. */
export const listening = () => new Set(Array.from(phones().values(), ({ userId }) => userId))

export const phonesOf = (userId: string) => [...phones().values()].filter((phone) => phone.userId === userId)

/**
 * Sends an event to a user's phones, once the call that causes it has succeeded. Answers whether a phone was connected.
 */
export function tell<E extends EventName>(
  to: string | Phone,
  event: E,
  data: SocketEvents[E],
  seq?: number,
): boolean {
  const found = typeof to === 'string' ? phonesOf(to) : [to]
  const frame = JSON.stringify({ event, data, seq } satisfies ServerFrame)
  for (const { socket } of found) onceDone(() => socket.send(frame))
  return found.length > 0
}

const reply = (socket: Socket, frame: ServerFrame) => socket.send(JSON.stringify(frame))

async function run(which: keyof Hooks, ...given: [Phone, (number | boolean)?]) {
  for (const hook of hooks)
    try {
      await hook[which]?.(...(given as [Phone, never]))
    } catch (error) {
      console.error(`A hook of the web socket failed when it was ${which}`, error)
    }
  save()
}

async function heard(socket: Socket, text: string) {
  const frame = JSON.parse(text) as PhoneFrame
  if ('token' in frame) return greet(socket, frame)
  const phone = phones().get(socket)
  if (!phone) return socket.terminate()
  if ('seq' in frame) return run('confirmed', phone, frame.seq)
  const session = sessions.get(phone.sessionId)
  if (session && session.expires <= now()) reply(socket, { id: frame.id, status: 1401 })
  else await answer(phone, frame)
}

async function greet(socket: Socket, { token, phone: name }: Extract<PhoneFrame, { token: string }>) {
  // The maker's staff have no login here. Their windows say whose they are.
  const staff = socket.url === STAFF_ADDRESS ? who(token) : undefined
  const session = socket.url === STAFF_ADDRESS ? undefined : sessionOf(token)
  const userId = staff && !staff.password ? staff.id : session?.userId
  if (!userId) return reply(socket, { status: 1401 })
  if (cutOff().has(userId)) return socket.terminate()
  const known = phones().get(socket)
  const phone = { socket, userId, sessionId: session?.id, name }
  phones().set(socket, phone)
  reply(socket, { status: 0 })
  if (known?.sessionId !== phone.sessionId || !known) await run('opened', phone)
}

async function answer(phone: Phone, { id, call: name, data }: Extract<PhoneFrame, { id: number }>) {
  const user = users.get(phone.userId)!
  const entry = note({ method: 'SOCKET', path: name, names: [name], data, user: user.id })
  const refused = (message: string, code: string | number = '999') => {
    entry.answer = JSON.stringify({ code, message })
    reply(phone.socket, { id, code, message })
  }

  const fault = await faultFor(entry, sessions.get(phone.sessionId))
  if (fault === DROPPED) return phone.socket.terminate()
  if (fault instanceof Response) {
    const { message = '服务器开小差了！', code = fault.status } = (await fault.json()) as Record<
      string,
      string
    >
    return refused(message, code)
  }
  const run = calls.get(name)
  if (!run) {
    console.warn(`Nothing hears "${name}" on the web socket`)
    return refused(`开发服务器尚未提供 ${name}`, 501)
  }
  try {
    const asked = validate([`socket ${name}`], data)
    const given = (await transaction(() => run({ data: asked as never, user, phone }))) ?? null
    save()
    entry.answer = JSON.stringify(given)
    if (fault === 'lost') return phone.socket.terminate()
    reply(phone.socket, { id, data: given })
  } catch (error) {
    if (error instanceof Refusal) return refused(error.message, error.code)
    console.error(`"${name}" failed on the web socket`, error)
    refused('服务器开小差了！', 500)
  }
}

async function closed(socket: Socket, left: boolean) {
  const phone = phones().get(socket)
  phones().delete(socket)
  if (phone) await run('closed', phone, left)
}

socketsAt(/^\/(api|dev)\/line$/, { heard, closed })

checkSockets(() => {
  for (const phone of phones().values()) {
    const session = sessions.get(phone.sessionId)
    if (phone.sessionId && (!session || session.ended)) {
      tell(phone, 'loginEnded', session?.ended ?? 'logout')
      phone.socket.close()
    } else if (cutOff().has(phone.userId)) phone.socket.terminate()
  }
})
