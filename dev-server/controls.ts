import { moveClock, now } from './clock'
import { cutOff, faults, type Fault } from './faults'
import { behave, type Habit } from './habits'
import { logged } from './log'
import { tellNews } from './news'
import { Refusal, refuse } from './on'
import { allSteps, reset } from './scenarios'
import { transaction, save } from './store'
import { setVerdict } from './verdicts'
import { web } from './web'
import { sessions, users, who } from './who'

type Asked = Record<string, unknown>

const controls = new Map<string, (asked: Asked) => unknown>()

/** Defines a switch: a control of the page `/dev`, which tests turn by POST `/dev/<name>`. */
export function control<T extends object>(name: string, run: (asked: T) => unknown): void {
  controls.set(name, run as (asked: Asked) => unknown)
}

web.post('/dev/:name', async (context) => {
  const run = controls.get(context.req.param('name'))
  if (!run) return context.json({ message: `Known: ${[...controls.keys()].join(', ')}` }, 404)
  try {
    const asked = (await context.req.json().catch(() => ({}))) as Asked
    const answer = await transaction(() => run(asked), tellNews)
    save()
    return context.json(answer ?? null)
  } catch (error) {
    if (!(error instanceof Refusal)) console.error(error)
    return context.json({ message: (error as Error).message }, 400)
  }
})

/** The people who can log in, for the page `/dev` and the desk. */
export const accounts = () =>
  users
    .filter((user) => !!user.password && !user.closed)
    .map(({ id, phone, name, supplierName, roleList }) => ({
      phone,
      name,
      supplierName,
      roleKind: roleList[0]?.roleDistribute ?? '',
      roles: roleList.map(({ roleName }) => roleName),
      loggedIn: !!sessions.find((one) => one.userId === id && !one.ended),
    }))
    .sort((a, b) => a.phone.localeCompare(b.phone))

/** Another server has other people: see scripts/start.mjs. */
web.get('/dev/accounts', (context) => context.json(process.env.SERVER ? [] : accounts()))

const somebody = (account: unknown) => who(account) ?? refuse(`没有名为 ${String(account)} 的账号`)

/** Resets all records to the seeds of a scenario. */
control('reset', ({ scenario }: { scenario?: string }) => reset(scenario))

/** Runs a maker's step: `{ step, record, … }`. */
control('step', ({ step, record, ...more }: { step: string; record: string }) => {
  const one =
    allSteps().get(step) ?? refuse(`没有名为 ${step} 的步骤，有：${[...allSteps().keys()].join('、')}`)
  if (!one.records().some(({ id }) => id === String(record))) refuse(`“${one.title}”现在不适用于 ${record}`)
  return one.run(String(record), more)
})

/** Moves the clock `by` milliseconds, or `to` a time. */
control('clock', ({ by, to }: { by?: number; to?: string | number }) => {
  const moved = to === undefined ? Number(by ?? 0) : +new Date(to) - now()
  if (!Number.isFinite(moved)) refuse('时间无法识别')
  moveClock(moved)
  return { now: now() }
})

/**
 * Ends a session. "expire": the token has expired, and refreshing it works; "elsewhere", "idle": refreshing is
 * refused.
 */
control('session', ({ account, do: what }: { account: string; do: 'expire' | 'elsewhere' | 'idle' }) => {
  const { id } = somebody(account)
  const live = sessions.filter((one) => one.userId === id && !one.ended)
  for (const session of live)
    if (what === 'expire') session.expires = 0
    else if (what === 'elsewhere' || what === 'idle') session.ended = what
    else refuse('do 只能是 expire、elsewhere 或 idle')
  return live.length
})

control('fault', (fault: Fault & { clear?: boolean }) => {
  if (fault.clear) faults().length = 0
  else if (!fault.key || !fault.as) refuse('需要 key 和 as')
  else faults().push({ ...fault, ...(fault.times !== undefined && { times: Number(fault.times) }) })
  return faults()
})

/** Answers as another server would, until a reset: see habits.ts. */
control('habit', ({ as }: { as: Habit }) => behave(as))

control('network', ({ account, off }: { account: string; off: boolean }) => {
  const { id } = somebody(account)
  if (off) cutOff().add(id)
  else cutOff().delete(id)
})

/** Sets the result of the next simulated check: "helmet", "invoice", "face" … */
control('verdict', ({ kind, result }: { kind: string; result: string }) => setVerdict(kind, result))

/** The latest requests with their answers. */
control('log', logged)
