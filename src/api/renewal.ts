import { getToken } from './token'

/**
 * Refreshes an expired token, for calls and uploads. When the server answers that the token has expired, the call
 * waits for a new one and is retried once. Answers that arrive after a logout are dropped, since the page that asked
 * is gone.
 */
export interface Renewal {
  /** Answers false when nobody is logged in whose login could be renewed; fails when the server can't be reached. */
  (asked: { endsLogin: boolean }): Promise<boolean>
}

let renew: Renewal = () => Promise.reject(new Error('Nothing renews the login yet: import the session first'))
let login = 0

/** The session registers its token refresh here (dependency injection). */
export function renewThrough(renewal: Renewal): void {
  renew = renewal
}

const waiting = new Set<() => void>()

/** Drops the answers of all requests that were made under the present login. */
export function dropAnswers(): void {
  login++
  for (const end of Array.from(waiting)) end()
}

/**
 * For long-running waits that others depend on: runs `end` when the answers of a login are dropped, until the
 * returned function is called.
 */
export function whenDropped(end: () => void): () => void {
  waiting.add(end)
  return () => void waiting.delete(end)
}

export interface Sending<T> {
  /** The token of the first try. */
  token: string
  send: (token: string) => Promise<T>
  statusOf: (answer: T) => unknown
  /** The answer counts even after a logout. */
  survives?: boolean
  /** An expired token isn't renewed but ends the login. */
  endsLogin?: boolean
  /** The answer is taken as it comes: this is what renews the login. */
  once?: boolean
}

export async function withFreshToken<T>(sending: Sending<T>): Promise<T> {
  const { token, send, statusOf, survives = false, endsLogin = false, once = false } = sending
  const mine = login
  const ended = () => mine !== login && !survives

  async function heard<R>(answer: Promise<R>): Promise<R> {
    try {
      return await answer
    } finally {
      if (ended()) await new Promise<never>(() => {})
    }
  }

  const answer = await heard(send(token))
  if (Number(statusOf(answer)) !== 1401 || once || mine !== login) return answer
  // Another call may have brought the new token while this one was under way.
  const renewed = token !== getToken() && !endsLogin
  if (!renewed && !(await heard(renew({ endsLogin })))) return answer
  return heard(send(getToken()))
}
