import { now } from './clock'
import { remembered } from './store'

/** One request, as tests and the page `/dev` look back on it. */
export interface Entry {
  time: number
  method: string
  path: string
  names: string[]
  user?: string
  data: unknown
  answer?: unknown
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

export function note(entry: Omit<Entry, 'time'>): Entry {
  const shown = JSON.parse(
    JSON.stringify(entry.data ?? null, (name, value: unknown) => (SECRETS.has(name) ? '…' : value)),
  ) as unknown
  const made = { time: now(), ...entry, data: shown }
  const all = entries()
  all.push(made)
  if (all.length > MOST) all.splice(0, all.length - MOST)
  return made
}
