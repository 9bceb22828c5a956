import { ref } from 'vue'
import { DISCONNECTED } from '@/lib/again'
import type { Answered, Asked, CallName, EventName, LineEvents, PhoneFrame, ServerFrame } from '@/lib/line'
import { phoneName } from '../phone'
import { keepSocket, type Socket } from './keep'

/**
 * The phone's one line to the server, for notices, chat and the signals of calls. The session opens it with the
 * login; it comes back by itself after a dead network.
 */

/** Why a call over the line got no answer, in words for the user. */
export interface LineFailure {
  /** What the server says, or `DISCONNECTED`. */
  code: string | number
  message: string
}

/** The line broke or wasn't there. What was asked may have been done all the same. */
export { DISCONNECTED }
const disconnected: LineFailure = { code: DISCONNECTED, message: '网络连接失败' }

/** Sends the first frame with a token, and again with a new one when the server answers 1401. */
export type Greeting = (send: (token: string) => Promise<{ status: number }>) => Promise<{ status: number }>

type Listener = (data: never) => unknown
interface Waiting {
  frame: PhoneFrame
  resolve: (answer: never) => void
  reject: (failure: LineFailure) => void
}

const state = ref<'closed' | 'connecting' | 'open' | 'waiting'>('closed')
const listeners = new Map<string, Set<Listener>>()
const waiting = new Map<number, Waiting>()
/** Calls that go out once the server has heard whose phone this is. */
let held: number[] = []
const patience = 30_000

let socket: Socket | undefined
let greeted: ((answer: { status: number }) => void) | undefined
let last = 0
/** Numbered events are dealt with one after another. */
let queue: Promise<unknown> = Promise.resolve()
/** A listener failed, so nothing more is confirmed before the server has sent it again. */
let owing = false

const send = (frame: PhoneFrame) => socket?.send(JSON.stringify(frame)) ?? false

/** `greet` gets the login to renew its token; see the session. */
function open(address: string, greet: Greeting): void {
  close()
  state.value = 'connecting'
  const mine = (socket = keepSocket({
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
      if (mine !== socket) return
      if (status) return close()
      owing = false
      state.value = 'open'
      for (const id of held.splice(0)) if (waiting.has(id)) send(waiting.get(id)!.frame)
    } catch {
      // The token couldn't be renewed just now.
      if (mine === socket) mine.renew()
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

/** Notices that were faster than their listener. The server tells each only once. */
let early: LineEvents['pushed'][] = []

function arrive({ event, data, seq }: Extract<ServerFrame, { event: string }>) {
  if (event === 'pushed' && !listeners.has(event)) return void early.push(data as LineEvents['pushed'])
  const tell = () =>
    Promise.all([...(listeners.get(event) ?? [])].map(async (listener) => listener(data as never)))
  // Where the line broke meanwhile, the server tells it again.
  const failed = (error: { code?: number }) =>
    error?.code === DISCONNECTED || console.error(`A listener of "${event}" failed`, error)
  if (seq === undefined) return void tell().catch(failed)
  const mine = socket
  queue = queue.then(tell).then(
    () => mine === socket && !owing && send({ seq }),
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
  const old = socket
  socket = undefined
  early = []
  old?.close()
  breakOff('closed')
}

/** Asks the server. Fails with a `LineFailure`; whoever must not do a thing twice sends an id of its own along. */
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
      if (waiting.delete(id)) reject({ code: DISCONNECTED, message: '请求超时' } satisfies LineFailure)
    }, patience)
  })
}

/**
 * Listens until the returned function is called. A numbered event waits for the one before it, and is confirmed
 * once all its listeners have finished; if one fails, the server sends it again with the next connection.
 */
function on<E extends EventName>(event: E, listener: (data: LineEvents[E]) => unknown): () => void {
  const heard = listeners.get(event) ?? new Set()
  listeners.set(event, heard)
  heard.add(listener as Listener)
  if (event === 'pushed') for (const notice of early.splice(0)) (listener as Listener)(notice as never)
  return () => void heard.delete(listener as Listener)
}

export const line = {
  open,
  close,
  call,
  on,
  /** "waiting" for the next try after a break. */
  get state() {
    return state.value
  },
}
