import { hideLoading, showOnlyText } from '@/platform/feedback'
import { request } from '@/platform/http'
import { cameFrom, sendThrough, type CallOptions, type Endpoint, type Reply } from './endpoint'
import { CallFailure, reportTrouble } from './failure'
import { appHeaders } from './headers'
import { withFreshToken } from './renewal'
import { complaintOf, succeeded } from './reply'
import { getToken } from './token'
import { completeAnswer } from './complete'

export const noNetwork = '访问失败,请确认网络连接!'
const serverTrouble = '服务器开小差了！'

/**
 * Sends the calls of all endpoint functions and evaluates the answers. A refusal answers `ok: false`; a call without
 * a usable answer rejects with a `CallFailure`. In both cases the user has read why.
 */
async function call(endpoint: Endpoint, data: unknown, more?: string | CallOptions): Promise<Reply> {
  const { method, family, options } = endpoint
  const asked = typeof more === 'object' ? more : {}
  const quiet = asked.quiet ?? options.quiet
  /** The user reads it in a moment, unless who asked shows it in its page (`toldInPlace`) and takes it back. */
  const tell = (words: string) => {
    if (quiet || !words) return {}
    const saying = setTimeout(() => showOnlyText(words))
    return { unsay: () => clearTimeout(saying) }
  }
  const address = endpoint.address + (options.tail?.(data, typeof more === 'string' ? more : undefined) ?? '')
  const ownHeaders = options.header?.(data)

  const send = (token: string) =>
    request({
      address,
      method,
      data: options.tail && !options.sendsData ? {} : data,
      form: options.form,
      timeout: options.timeout,
      headers: {
        ...(ownHeaders ? { ...ownHeaders, token } : appHeaders(token)),
        ...(asked.requestId && { 'Request-Id': asked.requestId }),
      },
    })

  let status: number
  let body: Partial<Reply>
  const token = ownHeaders?.token ?? getToken()
  try {
    const answer = await withFreshToken({
      token,
      send,
      statusOf: ({ body }) => (body as Partial<Reply> | null)?.status,
      survives: options.survives,
      // Somebody else's token isn't ours to renew: the call would go out again in the name of who is logged in.
      once: options.once || token !== getToken(),
      endsLogin: (data as { firstLogin?: unknown } | null)?.firstLogin === true,
    })
    status = answer.status
    body = answer.body as Partial<Reply>
  } catch (failure) {
    // The login had expired and couldn't be renewed just now.
    if (failure instanceof CallFailure) Object.assign(failure, tell(failure.errMsg))
    const { errMsg } = failure as { errMsg?: string }
    if (failure instanceof CallFailure || errMsg === undefined) throw failure

    reportTrouble({ event: 'neterror', address, data, message: errMsg })
    throw Object.assign(new CallFailure(noNetwork, failure), tell(noNetwork))
  }

  if (status !== 200 || typeof body !== 'object' || !body) {
    const message = body?.message || serverTrouble
    reportTrouble({ event: 'netFileOfService', address, data, message, status: body?.status })
    throw Object.assign(new CallFailure(message, body), tell(message))
  }
  // The server dropped the call and wants no words about it.
  if (body.code === '003') {
    if (!quiet) hideLoading()
    throw new CallFailure('', body)
  }

  const ok = succeeded(body, family)
  if (ok && endpoint.answer) {
    const wrong = new Set<string>()
    const missing = import.meta.env.DEV ? new Set<string>() : undefined
    completeAnswer(endpoint.answer, body as Record<string, unknown>, { wrong, missing })
    // For who connects another server: the page stands, but lacks this.
    if (wrong.size) console.error(`${method} ${endpoint.address} answered wrongly: ${[...wrong].join(', ')}`)
    if (missing?.size) warnOnce(endpoint, `answered without ${[...missing].join(', ')}`)
    cameFrom(body.data, endpoint)
  } else if (import.meta.env.DEV && !ok) {
    const { status, code, success } = body
    warnOnce(endpoint, `counts as refused by its "${family}": ${JSON.stringify({ status, code, success })}`)
  }
  return { ...body, ok, ...tell(complaintOf(body, ok)) } as Reply
}

const warned = new Set<string>()
/** Tells developers, once, what a call's answer was like. */
function warnOnce({ method, address }: Endpoint, what: string): void {
  const words = `${method} ${address} ${what}`
  if (!warned.has(words)) console.warn(words)
  warned.add(words)
}

sendThrough(call)

/**
 * Creates an idempotency key, for a request that creates or ends something. It is kept with the draft or photo and
 * sent with every retry, so that the server carries the request out only once.
 */
export function newRequestId(): string {
  return Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) =>
    byte.toString(16).padStart(2, '0'),
  ).join('')
}
