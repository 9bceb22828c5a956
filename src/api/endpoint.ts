/**
 * One function per address of the maker's server (its API client). The function carries the address, method and
 * options, so that the app calls it, and the development server hangs its handler on it. Nothing here touches a
 * browser.
 */
import type { Fields } from './complete'

/**
 * By which field an endpoint reports success: `status` 0, `code` "000", `success` true, or by none of them reporting
 * an error.
 */
export type Family = 'status' | 'code' | 'success' | 'any'
export type Method = 'GET' | 'POST' | 'PUT' | 'DELETE'

/** The server's answer; `ok` is derived from it by the endpoint's family. */
export interface Reply<Answer = unknown> {
  ok: boolean
  data: Answer
  code?: string
  status?: number
  message?: string
  msg?: string
  success?: boolean
  /** The server had done it before: the id of the try that it did. */
  repeats?: string
}
/** What an endpoint takes that declares nothing. */
type Nothing = Record<string, never>

export interface EndpointOptions<Data> {
  /** The end of the address, made of the data. The data isn't sent besides, unless `sendsData` is set. */
  tail?: (data: Data, more?: string) => string
  sendsData?: boolean
  /** The body goes out as a form instead of JSON. */
  form?: boolean
  /** Replaces all of the app's own headers. */
  header?: (data: Data) => Record<string, string>
  timeout?: number
  /** Goes out in the background: the user didn't ask for it, so he reads nothing when it fails. */
  quiet?: boolean
  /** Its answer counts even when the user has logged out meanwhile. */
  survives?: boolean
  /** Isn't sent again when the login had to be renewed: for the renewal itself. */
  once?: boolean
}

/** The options of a single call. */
export interface CallOptions {
  /** From `newRequestId()`, for what creates or ends something: the same id with every try. */
  requestId?: string
  /** The caller tells the user itself what went wrong. */
  quiet?: boolean
}

export interface Endpoint<Answer = unknown, Data = any> {
  (data?: Data, more?: string | CallOptions): Promise<Reply<Answer>>
  readonly method: Method
  readonly address: string
  readonly family: Family
  readonly options: EndpointOptions<Data>
  /** The schema of the answer, which the build reads from its type. */
  readonly answer?: Fields
}

type Sender = (endpoint: Endpoint, data: unknown, more?: string | CallOptions) => Promise<Reply>

let send: Sender = () => Promise.reject(new Error('Nothing sends requests yet: import api/request first'))

/** The request layer registers itself here (dependency injection). */
export function sendThrough(sender: Sender): void {
  send = sender
}

export function endpoint<Answer = unknown, Data = Nothing>(
  method: Method,
  address: string,
  family: Family,
  options: EndpointOptions<Data> = {},
): Endpoint<Answer, Data> {
  const call = (data?: Data, more?: string | CallOptions) => send(call as Endpoint, data ?? {}, more)
  const made = Object.assign(call, { method, address, family, options }) as Endpoint<Answer, Data>
  const key = keyOf(made as Endpoint)
  known.set(key, known.has(key) ? undefined : (made as Endpoint))
  return made
}

// ---- Answers that the phone keeps ----

const known = new Map<string, Endpoint | undefined>()
const keyOf = ({ method, address }: Endpoint) => `${method} ${address}`

const sources = new WeakMap<object, Endpoint>()
/** Notes whose answer these data are. */
export const cameFrom = (data: unknown, endpoint: Endpoint): void =>
  void (typeof data === 'object' && data && sources.set(data, endpoint))

/** The key of the function whose answer these data are, to be stored with them. */
export function sourceOf(data: unknown): string | undefined {
  const source = typeof data === 'object' && data ? sources.get(data) : undefined
  return source && keyOf(source)
}

/** The schema of an answer by that key; none where two functions with different answers share an address. */
export const schemaOf = (source: string): Fields | undefined => known.get(source)?.answer
