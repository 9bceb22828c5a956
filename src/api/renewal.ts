import { getToken } from './token'

/**
 * What calls and uploads share about the login they were made under. When the server says that the token has
 * expired, they wait until the session has a new one and are sent once more. What the server says after a
 * logout reaches nobody: the page that asked is gone.
 */
export interface Renewal {
  /** Answers false when nobody is logged in whose login could be renewed; fails when the server can't be reached. */
  (asked: { endsLogin: boolean }): Promise<boolean>
}

let renew: Renewal = () => Promise.reject(new Error('Nothing renews the login yet: import the session first'))
let login = 0

/** The session puts itself here. */
export function renewThrough(renewal: Renewal): void {
  renew = renewal
}

const waiting = new Set<() => void>()

/** From now on nothing that was asked under the present login is answered. */
export function dropAnswers(): void {
  login++
  for (const end of Array.from(waiting)) end()
}

/**
 * For what waits for an answer longer than a page lives, and would keep others waiting for ever: runs `end` when the
 * answers of a login are dropped, until the returned function is called.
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

export async function underLogin<T>(sending: Sending<T>): Promise<T> {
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
