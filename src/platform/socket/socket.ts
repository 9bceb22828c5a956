import { ref } from 'vue'
import { DISCONNECTED } from '@/lib/online'
import type {
  Answered,
  Asked,
  CallName,
  EventName,
  SocketEvents,
  PhoneFrame,
  ServerFrame,
} from '@/lib/socket'
import { phoneName } from '../phone'
import { keepSocket, type Socket } from './keep'

/**
 * The phone's web socket to the server, for notices, chat and the signals of calls. The session opens it after the
 * login; it reconnects by itself.
 */

/** The error of a call over the web socket, in words for the user. */
export interface SocketFailure {
  /** The server's error code, or `DISCONNECTED`. */
  code: string | number
  message: string
}

/** The connection broke or wasn't there. The server may have done what was asked all the same. */
export { DISCONNECTED }
const disconnected: SocketFailure = { code: DISCONNECTED, message: '网络连接失败' }

/**
 * Authenticates a connection: sends the first frame with a token, and again with a new one when the server answers
 * 1401.
 */
type Greeting = (send: (token: string) => Promise<{ status: number }>) => Promise<{ status: number }>

type Listener = (data: never) => unknown
interface Waiting {
  frame: PhoneFrame
  resolve: (answer: never) => void
  reject: (failure: SocketFailure) => void
}

const state = ref<'closed' | 'connecting' | 'open' | 'waiting'>('closed')
const listeners = new Map<string, Set<Listener>>()
const waiting = new Map<number, Waiting>()
/** Calls that wait until the connection is authenticated. */
let held: number[] = []
const patience = 30_000

let connection: Socket | undefined
let greeted: ((answer: { status: number }) => void) | undefined
let last = 0
/** The queue in which numbered events are handled one after another. */
let queue: Promise<unknown> = Promise.resolve()
/** A listener failed, so no event is acknowledged any more until the server has sent that one again. */
let owing = false

const send = (frame: PhoneFrame) => connection?.send(JSON.stringify(frame)) ?? false

/** Opens the connection. `greet` authenticates it, and renews the token where it has to; see the session. */
function open(address: string, greet: Greeting): void {
  close()
  state.value = 'connecting'
  const mine = (connection = keepSocket({
    address,
    opened: () => void hello(),
    heard: (text) => hear(JSON.parse(text) as ServerFrame),
    lost: () => breakOff('waiting'),
  }))

  async function hello() {
    state.value = 'connecting'
    const phone = await phoneName
    try {
      const { status } = await greet(
        (token) =>
          new Promise((resolve) => {
            greeted = resolve
            mine.send(JSON.stringify({ token, phone } satisfies PhoneFrame))
          }),
      )
      if (mine !== connection) return
      if (status) return close()
      owing = false
      state.value = 'open'
      for (const id of held.splice(0)) if (waiting.has(id)) send(waiting.get(id)!.frame)
    } catch {
      // The token couldn't be refreshed just now, so this connects again.
      if (mine === connection) mine.renew()
    }
  }

  function hear(frame: ServerFrame) {
    if ('event' in frame) return arrive(frame)
    if (!('id' in frame)) {
      const answer = greeted
      greeted = undefined
      return answer?.(frame)
    }
    if ('status' in frame) {
      held.push(frame.id)
      if (state.value === 'open') void hello()
      return
    }
    const call = waiting.get(frame.id)
    waiting.delete(frame.id)
    if ('code' in frame) call?.reject({ code: frame.code, message: frame.message })
    else call?.resolve(frame.data as never)
  }
}

/** Notices that arrived before their listener was there: the server sends each only once. */
let early: SocketEvents['pushed'][] = []

function arrive({ event, data, seq }: Extract<ServerFrame, { event: string }>) {
  if (event === 'pushed' && !listeners.has(event)) return void early.push(data as SocketEvents['pushed'])
  const tell = () =>
    Promise.all([...(listeners.get(event) ?? [])].map(async (listener) => listener(data as never)))
  // If the connection broke meanwhile, the server sends the event again.
  const failed = (error: { code?: number }) =>
    error?.code === DISCONNECTED || console.error(`A listener of "${event}" failed`, error)
  if (seq === undefined) return void tell().catch(failed)
  const mine = connection
  queue = queue.then(tell).then(
    () => mine === connection && !owing && send({ seq }),
    (error) => {
      owing = true
      failed(error)
    },
  )
}

function breakOff(now: 'closed' | 'waiting') {
  state.value = now
  greeted = undefined
  held = []
  const all = [...waiting.values()]
  waiting.clear()
  for (const { reject } of all) reject(disconnected)
}

function close(): void {
  const old = connection
  connection = undefined
  early = []
  old?.close()
  breakOff('closed')
}

/** Tries at once to connect, since somebody waits for it. */
function retry(): void {
  if (state.value !== 'waiting') return
  state.value = 'connecting'
  connection?.retry()
}

/**
 * Calls the server over the web socket. Rejects with a `SocketFailure`. A call that must not be done twice carries an
 * idempotency key of its own.
 */
function call<M extends CallName>(
  name: M,
  ...[data]: Asked<M> extends undefined ? [] : [Asked<M>]
): Promise<Answered<M>> {
  const id = ++last
  return new Promise<Answered<M>>((resolve, reject) => {
    const frame = { id, call: name, data }
    if (state.value === 'connecting') held.push(id)
    else if (state.value !== 'open' || !send(frame)) return reject(disconnected)
    waiting.set(id, { frame, resolve, reject })
    setTimeout(() => {
      if (waiting.delete(id)) reject({ code: DISCONNECTED, message: '请求超时' } satisfies SocketFailure)
    }, patience)
  })
}

/**
 * Subscribes to an event, until the returned function is called. Numbered events are handled in order, and
 * acknowledged once all listeners have finished; if one fails, the server sends it again after the next connect.
 */
function on<E extends EventName>(event: E, listener: (data: SocketEvents[E]) => unknown): () => void {
  const heard = listeners.get(event) ?? new Set()
  listeners.set(event, heard)
  heard.add(listener as Listener)
  if (event === 'pushed') for (const notice of early.splice(0)) (listener as Listener)(notice as never)
  return () => void heard.delete(listener as Listener)
}

export const socket = {
  open,
  close,
  retry,
  call,
  on,
  /** "waiting": for the next attempt to reconnect. */
  get state() {
    return state.value
  },
}
