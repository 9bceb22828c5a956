import type { Entry } from './log'
import { remembered } from './store'
import { who, type Session } from './who'

/** A fault that the next calls of an address get in place of their answer (fault injection). */
export interface Fault {
  /** A key of the address table, the name of an endpoint function, or "*". */
  key: string
  /** How many calls; without it, every one until a reset. */
  times?: number
  /**
   * "refuse" with `text`; "500"; "1401"; "003"; "none", which breaks the connection before anything is done;
   * "lost", which does it and loses the answer; "late", which only waits.
   */
  as: 'refuse' | '500' | '1401' | '003' | 'none' | 'lost' | 'late'
  text?: string
  /** Milliseconds before anything happens. */
  delay?: number
  account?: string
}

/** The answer that breaks the connection. */
export const DROPPED = Symbol('dropped')

export const faults = () => remembered('faults', () => [] as Fault[])
/** The ids of users whose network is cut. */
export const cutOff = () => remembered('cutOff', () => new Set<string>())

export async function faultFor(
  entry: Entry,
  session?: Session,
): Promise<Response | typeof DROPPED | 'lost' | undefined> {
  if (session && cutOff().has(session.userId)) return DROPPED
  const all = faults()
  const fault = all.find(
    ({ key, account }) =>
      (key === '*' || entry.names.includes(key)) &&
      (!account || (!!session && who(account)?.id === session.userId)),
  )
  if (!fault) return undefined
  if (fault.times !== undefined && --fault.times <= 0) all.splice(all.indexOf(fault), 1)
  if (fault.delay) await new Promise((done) => setTimeout(done, fault.delay))
  entry.answer = fault.as
  const text = fault.text ?? '服务器拒绝了请求'
  if (fault.as === 'refuse')
    return Response.json({ status: 1, code: '999', message: text, msg: text, data: null })
  if (fault.as === '500') return Response.json(fault.text ? { message: text } : {}, { status: 500 })
  if (fault.as === '1401')
    return Response.json({ status: 1401, message: '登录已过期，请重新登录', data: null })
  if (fault.as === '003') return Response.json({ code: '003', msg: text, data: null })
  if (fault.as === 'none') return DROPPED
  return fault.as === 'lost' ? 'lost' : undefined
}
