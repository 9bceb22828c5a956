import { effectScope, ref, watch } from 'vue'
import { DISCONNECTED, socket, type SocketFailure } from '@/platform/socket'
import { storage } from '@/platform/storage'
import {
  IM_CODE,
  type Conversation,
  type ImAccount,
  type ImCalls,
  type ImEvents,
  type Message,
} from '../records/im'
import { hearTime } from './time'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The number of the last event that each account's phone has dealt with. */
    imSeen: Record<string, number>
    /** The drafts of chats, by conversation. */
    imDrafts: Record<string, string>
  }
}

/**
 * The client of the chat service, over the phone's web socket. `nim.getTeamInfo({ teamId })` calls the service;
 * `ImCalls` lists all calls. A call during the login waits for it, and a refused one rejects with a `code` from
 * `IM_CODE`. After a reconnect the client logs in again and receives the events that it missed.
 */

export interface NimEvents extends ImEvents {
  /** 1 logged in, 0 not: the service doesn't take the account (any more). */
  onLoginStatus: 0 | 1
  /** 0 disconnected, 1 connected, 2 connecting, 3 waiting to try again. */
  onConnectStatus: 0 | 1 | 2 | 3
  /** One of this phone's own messages at each change of its `sendingState`. */
  onSendMessage: Message
  /** The user wrote, or sent, what a chat's field holds. */
  onDraftChanged: { conversationId: string; localExtension: string }
  /** The service knows nothing of what this phone heard from it: it was emptied. */
  onBegunAnew: void
}

type Listener = (data: never) => unknown
const listeners = new Map<string, Set<Listener>>()

/**
 * Subscribes to an event, until the returned function is called. Events are handled one after another: the next one
 * when all listeners have finished. If a listener fails, the event is delivered again after a while.
 */
function on<E extends keyof NimEvents>(event: E, listener: (data: NimEvents[E]) => unknown): () => void {
  const heard = listeners.get(event) ?? new Set()
  listeners.set(event, heard)
  heard.add(listener as Listener)
  return () => void heard.delete(listener as Listener)
}

export async function tell<E extends keyof NimEvents>(event: E, data: NimEvents[E]): Promise<void> {
  await Promise.all([...(listeners.get(event) ?? [])].map(async (listener) => listener(data as never)))
}

// ---- Login ----

let wanted: ImAccount | undefined
const status = ref<'out' | 'entering' | 'in'>('out')
let entering: Promise<void> | undefined

/** Logs in to the chat service. Rejects when the service refuses it, or can't be reached for long. */
function login(account: string, token: string): Promise<void> {
  if (wanted?.account !== account) status.value = 'out'
  wanted = { account, token }
  return status.value === 'in' ? Promise.resolve() : within(10_000, enter())
}

const PAUSE = 3000

function enter(): Promise<void> {
  entering ??= tryToEnter().finally(() => (entering = undefined))
  return entering
}

async function tryToEnter(): Promise<void> {
  while (wanted) {
    await until(() => socket.state === 'open' || !wanted)
    const asked = wanted
    if (!asked) break
    status.value = 'entering'
    try {
      const { seq } = await socket.call('imLogin', { ...asked, seen: seenBy(asked.account) })
      if (wanted?.account !== asked.account) continue
      const seen = seenBy(asked.account)
      if (seen !== undefined && seq < seen) await tell('onBegunAnew', undefined)
      if (seq < (seen ?? Infinity)) see(seq)
      owing = false
      status.value = 'in'
      void tell('onLoginStatus', 1)
      return
    } catch (failure) {
      status.value = 'out'
      const { code } = failure as SocketFailure
      if (code !== IM_CODE.badLogin) {
        // A service in trouble has refused nobody.
        if (code !== DISCONNECTED) await new Promise((resolve) => setTimeout(resolve, PAUSE))
        continue
      }
      if (wanted === asked) wanted = undefined
      void tell('onLoginStatus', 0)
      throw failure
    }
  }
  throw { code: DISCONNECTED, message: '未登录沟通' } satisfies SocketFailure
}

async function logout(): Promise<void> {
  const wasIn = status.value === 'in'
  wanted = undefined
  status.value = 'out'
  if (wasIn) await socket.call('imLogout', {}).catch(() => {})
}

watch(
  () => socket.state,
  (state) => {
    if (state !== 'open' && status.value !== 'out') status.value = 'out'
    if (state === 'open' && wanted) enter().catch(() => {})
  },
  { flush: 'sync' },
)

const connection = () => {
  if (status.value === 'in') return 1
  if (socket.state === 'waiting') return 3
  return socket.state === 'closed' ? 0 : 2
}
watch(connection, (now) => void tell('onConnectStatus', now), { flush: 'sync' })

// ---- Events ----

let owing = false

const seenBy = (account: string) => storage.get('imSeen')?.[account]
const see = (seq: number) => storage.set('imSeen', { ...storage.get('imSeen'), [wanted?.account ?? '']: seq })

socket.on('im', async ({ seq, event, data, time }) => {
  hearTime(time)
  try {
    await tell(event, dress(data) as never)
    if (!owing && wanted && seq > (seenBy(wanted.account) ?? 0)) see(seq)
  } catch (error) {
    // What comes after it isn't confirmed either, so that all of it comes again in its order.
    if (!owing) setTimeout(() => status.value === 'in' && void askAgain(), 10_000)
    owing = true
    throw error
  }
})

async function askAgain(): Promise<void> {
  status.value = 'out'
  await enter().catch(() => {})
}

// ---- Drafts: a conversation's `localExtension`, which is stored on this phone only ----

export const draftOf = (conversationId: string): string => storage.get('imDrafts')?.[conversationId] ?? ''

export const withDraft = (one: Conversation): Conversation => ({
  ...one,
  localExtension: draftOf(one.conversationId),
})

function dress<T>(data: T): T {
  if (Array.isArray(data)) return data.map((one) => dress(one) as unknown) as T
  const { conversationId, localExtension } = (data ?? {}) as Partial<Conversation>
  return conversationId && localExtension !== undefined ? (withDraft(data as Conversation) as T) : data
}

/** Saves a conversation's draft, also without a network; an empty one is deleted. */
async function updateConversationLocalExtension(asked: NimEvents['onDraftChanged']): Promise<void> {
  const { conversationId, localExtension } = asked
  const { [conversationId]: before = '', ...others } = storage.get('imDrafts') ?? {}
  if (before === localExtension) return
  storage.set('imDrafts', localExtension ? { ...others, [conversationId]: localExtension } : others)
  await tell('onDraftChanged', asked)
}

// ---- Calls ----

/** Waits for the login. Rejects after a timeout, or when nobody is to be logged in. */
export const whenIn = (patience = 8000): Promise<void> =>
  status.value === 'in'
    ? Promise.resolve()
    : within(
        patience,
        until(() => status.value === 'in'),
      )

type Service = {
  [M in keyof ImCalls]: (
    ...asked: object extends Parameters<ImCalls[M]>[0] ? [] : [Parameters<ImCalls[M]>[0]]
  ) => Promise<ReturnType<ImCalls[M]>>
}

const own = {
  login,
  logout,
  on,
  updateConversationLocalExtension,
  /** The account that is logged in, or will be as soon as there is a network. */
  get account() {
    return wanted?.account ?? ''
  },
  get loggedIn() {
    return status.value === 'in'
  },
  /** Tries at once to connect, in place of waiting for the next attempt. */
  retry: socket.retry,
  /** 0 disconnected, 1 connected, 2 connecting, 3 waiting to try again. */
  get connection() {
    return connection()
  },
}

export const nim = new Proxy(own, {
  get: (_, name: string) =>
    name in own
      ? own[name as keyof typeof own]
      : async (data: object = {}) => {
          await whenIn()
          return dress(await socket.call(name as 'getConversation', data as never))
        },
}) as typeof own & Omit<Service, 'imLogin' | 'imLogout' | 'sendMessage'>

// ---- Waiting ----

/** Waits for a condition. The promise is independent of the page that asked, since others may wait for the same. */
function until(condition: () => boolean): Promise<void> {
  return new Promise((resolve) => {
    if (condition()) return resolve()
    const scope = effectScope(true)
    const met = (now: boolean) => {
      if (!now) return
      scope.stop()
      resolve()
    }
    scope.run(() => watch(condition, met, { flush: 'sync' }))
  })
}

function within<T>(patience: number, waiting: Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const tooLong = { code: DISCONNECTED, message: '网络连接失败' } satisfies SocketFailure
    const timer = setTimeout(() => reject(tooLong), patience)
    waiting.then(resolve, reject).finally(() => clearTimeout(timer))
  })
}
