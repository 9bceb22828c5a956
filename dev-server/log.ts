import { idCard } from '../src/lib/checks'
import { now } from './clock'
import { remembered } from './store'

/** A logged request, for tests and the page `/dev`. */
export interface Entry {
  time: number
  method: string
  path: string
  names: string[]
  user?: string
  data: unknown
  /** The JSON text that went out, or what happened in its place. */
  answer?: string
}

const SECRETS = new Set([
  'token',
  'reflushToken',
  'userPassword',
  'verificationCode',
  'password',
  'oldPassword',
  'newPassword',
])
const MOST = 500

export const entries = () => remembered('log', () => [] as Entry[])

const masked = (name: string, value: unknown) =>
  SECRETS.has(name) || (typeof value === 'string' && idCard(value)) ? '…' : value

export function note(entry: Omit<Entry, 'time'>): Entry {
  const data = JSON.parse(JSON.stringify(entry.data ?? null, masked)) as unknown
  const made = { time: now(), ...entry, data }
  const all = entries()
  all.push(made)
  if (all.length > MOST) all.splice(0, all.length - MOST)
  return made
}

/** The log without secrets, with answers parsed. */
export const logged = () =>
  entries().map((entry) => ({
    ...entry,
    answer: entry.answer?.startsWith('{') ? (JSON.parse(entry.answer, masked) as object) : entry.answer,
  }))
