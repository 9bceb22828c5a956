import { DAY } from '@/lib/time'
import { watch } from 'vue'
import { networkIsBack } from '@/lib/online'
import { atDesk, desk, followClock } from '../desk'
import { files } from '../files'
import { phoneName } from '../phone'
import { downloadNameOf } from './name'

export interface Request {
  address: string
  method?: string
  /** Goes into the query of a GET, into the body of any other. */
  data?: unknown
  headers?: Record<string, string>
  /** Sends the data as a form instead of JSON. */
  form?: boolean
  /** The timeout in milliseconds. */
  timeout?: number
}

export interface Upload {
  address: string
  /** A local file. */
  path: string
  /** The name under which the server looks for the file. */
  field: string
  form?: Record<string, string>
  headers?: Record<string, string>
  /** The timeout in milliseconds without any progress: a large file may take long on a weak signal. */
  timeout?: number
  /** Per cent. */
  onProgress?: (percent: number) => void
}

export interface Download {
  address: string
  headers?: Record<string, string>
  /** The timeout in milliseconds for all of it; without it, it fails after a minute in which nothing arrives. */
  timeout?: number
  /** Per cent, where the server says how much there is. */
  onProgress?: (percent: number) => void
}

/** What all of these functions reject with. An HTTP error status is an answer, and no failure. */
interface Failure {
  errMsg: string
}

const noNetwork: Failure = { errMsg: '网络连接失败' }
const tooLate: Failure = { errMsg: '请求超时' }
const patience = 60_000

let cutOff = false
let lost = 0
/** How many calls have had no answer since the start. Who makes many learns from this whether one of them failed. */
export const lostCalls = (): number => lost
const whenBack: (() => void)[] = []

/** Adds a listener for the network's return: when the phone reports it, or when another call gets through. */
export function onReconnect(listener: () => void): void {
  whenBack.push(listener)
}

function reached(): void {
  cutOff = false
  for (const listener of whenBack) listener()
  networkIsBack()
}
globalThis.addEventListener?.('online', reached)
watch(
  () => desk.network,
  (_, before) => before === 'none' && reached(),
)

/** Notes that the network is gone, and answers the error of a call without an answer. */
function unanswered(late = false): Failure {
  cutOff = true
  lost++
  return late ? tooLate : noNetwork
}

/** The kind of the current connection, as far as the browser tells. */
export function networkType(): 'wifi' | 'cellular' | 'none' | 'unknown' {
  if (desk.network === 'none' || !navigator.onLine) return 'none'
  const { type } = (navigator as { connection?: { type?: string } }).connection ?? {}
  return type === 'wifi' || type === 'cellular' || type === 'none' ? type : 'unknown'
}

const asText = (value: unknown) => (typeof value === 'object' ? JSON.stringify(value) : String(value))

function asForm(data: unknown): URLSearchParams {
  const form = new URLSearchParams()
  for (const [key, value] of Object.entries(data ?? {}))
    if (value !== undefined && value !== null) form.append(key, asText(value))
  return form
}

let held: Promise<unknown> | undefined
/** Holds back all calls until the first paint, which they would delay. */
export const callAfter = (picture: Promise<unknown>): void => void (held = picture)

/** Waits for the first paint, and simulates the desk's network: slow, or none. */
async function network(): Promise<void> {
  await held
  if (desk.network === 'slow') await new Promise((resolve) => setTimeout(resolve, 3000))
  if (desk.network === 'none') throw noNetwork
}

/**
 * Adds the header with this phone's name. It goes to our own host only: others would refuse the call because of it
 * (CORS).
 */
async function named(address: string, headers: HeadersInit = {}): Promise<Headers> {
  const all = new Headers(headers)
  if (new URL(address, location.href).origin !== location.origin) return all
  all.set('X-PHONE-NAME', await phoneName)
  // The development server works in the phone's time zone. Its name would cost the start 15 ms, its offset nothing.
  if (atDesk) all.set('X-PHONE-ZONE', String(new Date().getTimezoneOffset()))
  return all
}

/** A timeout that starts anew whenever something has moved. */
function watchman(milliseconds: number, breakOff: () => void) {
  let timer = setTimeout(breakOff, milliseconds)
  const moved = () => {
    clearTimeout(timer)
    timer = setTimeout(breakOff, milliseconds)
  }
  return { moved, rest: () => clearTimeout(timer) }
}

export async function request(asked: Request): Promise<{ status: number; body: unknown }> {
  const method = (asked.method ?? 'GET').toUpperCase()
  let { address } = asked
  let body: BodyInit | undefined
  if (method === 'GET') {
    const query = asForm(asked.data).toString()
    if (query) address += (address.includes('?') ? '&' : '?') + query
  } else body = asked.form ? asForm(asked.data) : JSON.stringify(asked.data ?? {})
  const headers = await named(address, asked.headers)
  if (typeof body === 'string' && !headers.has('Content-Type'))
    headers.set('Content-Type', 'application/json')

  const signal = AbortSignal.timeout(asked.timeout ?? 30_000)
  // `keepalive` lets a request finish after the page has closed.
  const keepalive = !!globalThis.document?.hidden && String(body ?? '').length < 10_000
  let status: number
  let text: string
  try {
    await network()
    const reply = await fetch(address, { method, headers, body, signal, keepalive })
    followClock(reply.headers.get('X-CLOCK-OFFSET'))
    status = reply.status
    text = await reply.text()
  } catch {
    throw unanswered(signal.aborted)
  }
  if (cutOff) reached()
  try {
    return { status, body: JSON.parse(text) }
  } catch {
    return { status, body: text }
  }
}

export async function upload(asked: Upload): Promise<{ status: number; text: string }> {
  const file = await files.read(asked.path)
  const body = new FormData()
  for (const [key, value] of Object.entries(asked.form ?? {})) body.append(key, value)
  body.append(asked.field, file, asked.path.split('/').pop())
  const headers = await named(asked.address, asked.headers)
  // The browser sets this header itself, with the boundary of the multipart body.
  headers.delete('Content-Type')
  await network()

  return post({ ...asked, headers, body })
}

/** Uploads raw bytes. */
export async function sendBytes(asked: {
  address: string
  body: Blob
  headers?: Record<string, string>
}): Promise<{ status: number; text: string }> {
  const headers = await named(asked.address, asked.headers)
  await network()
  return post({ ...asked, headers })
}

type Post = Pick<Upload, 'address' | 'timeout' | 'onProgress'> & {
  headers: Headers
  body: XMLHttpRequestBodyInit
}

function post(asked: Post): Promise<{ status: number; text: string }> {
  // `fetch` doesn't report the progress of an upload.
  const call = new XMLHttpRequest()
  call.open('POST', asked.address)
  asked.headers.forEach((value, name) => call.setRequestHeader(name, value))
  return new Promise((resolve, reject) => {
    const { moved, rest } = watchman(asked.timeout ?? patience, () => {
      reject(unanswered(true))
      call.abort()
    })
    call.upload.onprogress = ({ loaded, total }) => {
      moved()
      asked.onProgress?.(Math.floor((loaded / total) * 100))
    }
    call.onloadend = () => {
      rest()
      if (!call.status) return reject(unanswered())
      resolve({ status: call.status, text: call.responseText })
      if (cutOff) reached()
    }
    call.send(asked.body)
  })
}

/**
 * Downloads an address into a temporary file, which the caller copies to keep it. After an HTTP error `path` is
 * empty.
 */
export async function download(asked: Download): Promise<{ status: number; path: string }> {
  void sweep()
  const stop = new AbortController()
  const { moved, rest } = watchman(asked.timeout ?? patience, () => stop.abort())
  let got = 0
  try {
    await network()
    const reply = await fetch(asked.address, {
      headers: await named(asked.address, asked.headers),
      signal: stop.signal,
    })
    if (!reply.ok || !reply.body) return { status: reply.status, path: '' }
    const total = Number(reply.headers.get('Content-Length'))
    const counted = new TransformStream<Uint8Array, Uint8Array>({
      transform(part, onward) {
        if (!asked.timeout) moved()
        got += part.length
        if (total) asked.onProgress?.(Math.min(100, Math.floor((got / total) * 100)))
        onward.enqueue(part)
      },
    })
    const path = await files.save(
      reply.body.pipeThrough(counted),
      downloadNameOf(asked.address, reply.headers),
      temporary,
    )
    return { status: reply.status, path }
  } catch (error) {
    if ((error as Partial<Failure>).errMsg?.includes('空间')) throw error
    throw stop.signal.aborted ? tooLate : noNetwork
  } finally {
    rest()
  }
}

/**
 * Reads a part of a file on a server (an HTTP range request), for long documents of which only some pages are seen.
 * `size` is that of the whole file. A server without ranges sends all of it, from the start.
 */
export async function readPart(
  address: string,
  from = 0,
  to?: number,
): Promise<{ status: number; size: number; bytes: Uint8Array<ArrayBuffer> }> {
  const signal = AbortSignal.timeout(patience)
  const headers = await named(address, { Range: `bytes=${from}-${to === undefined ? '' : to - 1}` })
  try {
    await network()
    const reply = await fetch(address, { headers, signal })
    const [, whole] = /\/(\d+)$/.exec(reply.headers.get('Content-Range') ?? '') ?? []
    const bytes = new Uint8Array(await reply.arrayBuffer())
    if (cutOff) reached()
    return { status: reply.status, size: Number(whole ?? bytes.length), bytes }
  } catch {
    throw unanswered(signal.aborted)
  }
}

const temporary = 'temp'
let swept = false
/** Deletes temporary files of yesterday and before. */
async function sweep(): Promise<void> {
  if (swept) return
  swept = true
  for (const { path, time } of await files.list(temporary))
    if (Date.now() - time > DAY) await files.remove(path)
}
