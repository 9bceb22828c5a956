import { desk } from '../desk'
import { files } from '../files'
import { phoneName } from '../phone'

export interface Request {
  address: string
  method?: string
  /** Goes into the query of a GET, into the body of any other. */
  data?: unknown
  headers?: Record<string, string>
  /** Sends the data as a form instead of JSON. */
  form?: boolean
  /** Milliseconds until it counts as failed. */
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
  timeout?: number
  /** Per cent. */
  onProgress?: (percent: number) => void
}

export interface Download {
  address: string
  headers?: Record<string, string>
  timeout?: number
  onProgress?: (percent: number) => void
}

/** What all three fail with. */
export interface Failure {
  errMsg: string
}

const asText = (value: unknown) => (typeof value === 'object' ? JSON.stringify(value) : String(value))

function asForm(data: unknown): URLSearchParams {
  const form = new URLSearchParams()
  for (const [key, value] of Object.entries(data ?? {}))
    if (value !== undefined && value !== null) form.append(key, asText(value))
  return form
}

async function answer(address: string, options: RequestInit, timeout = 30_000): Promise<Response> {
  if (desk.network === 'none') throw { errMsg: '网络已断开' }
  const headers = new Headers(options.headers)
  if (new URL(address, location.href).origin === location.origin) headers.set('X-PHONE-NAME', await phoneName)
  try {
    return await fetch(address, { ...options, headers, signal: AbortSignal.timeout(timeout) })
  } catch (error) {
    throw { errMsg: (error as Error).name === 'TimeoutError' ? '请求超时' : '网络连接失败' }
  }
}

export async function request(asked: Request): Promise<{ status: number; body: unknown }> {
  const method = (asked.method ?? 'GET').toUpperCase()
  const headers = new Headers(asked.headers)
  let { address } = asked
  let body: BodyInit | undefined
  if (method === 'GET') {
    const query = asForm(asked.data).toString()
    if (query) address += (address.includes('?') ? '&' : '?') + query
  } else if (asked.form) body = asForm(asked.data)
  else {
    body = JSON.stringify(asked.data ?? {})
    if (!headers.has('Content-Type')) headers.set('Content-Type', 'application/json')
  }
  const reply = await answer(address, { method, headers, body }, asked.timeout)
  const text = await reply.text()
  try {
    return { status: reply.status, body: JSON.parse(text) }
  } catch {
    return { status: reply.status, body: text }
  }
}

export async function upload(asked: Upload): Promise<{ status: number; text: string }> {
  const body = new FormData()
  for (const [key, value] of Object.entries(asked.form ?? {})) body.append(key, value)
  body.append(asked.field, await files.read(asked.path), asked.path.split('/').pop())
  const reply = await answer(asked.address, { method: 'POST', headers: asked.headers, body }, asked.timeout)
  asked.onProgress?.(100)
  return { status: reply.status, text: await reply.text() }
}

export async function download(asked: Download): Promise<{ status: number; path: string }> {
  const reply = await answer(asked.address, { headers: asked.headers }, asked.timeout)
  const name = decodeURIComponent(new URL(asked.address, location.href).pathname.split('/').pop() || 'file')
  const path = await files.save(await reply.blob(), name, 'temp')
  asked.onProgress?.(100)
  return { status: reply.status, path }
}
