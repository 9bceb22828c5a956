import { AsyncLocalStorage } from 'node:async_hooks'
import { collection } from './store'

/**
 * The server's clock, which a switch can move. So no code here reads the machine's clock or waits on a timer: what
 * happens "after ten minutes" is derived from `now()` at the next request. `at(time, …)` runs something as if it
 * happened then.
 */
const settings = collection<{ id: string; offset: number }>('clock')
const past = new AsyncLocalStorage<number>()

export const offset = () => settings.get('clock')?.offset ?? 0

/** The current time in milliseconds since 1970. */
export const now = () => past.getStore() ?? Date.now() + offset()

/** Runs a function at another time, for seeds with a past. */
export const at = <T>(time: number | string | Date, run: () => T): T =>
  past.run(Math.min(+new Date(time), Date.now() + offset()), run)

/**
 * Moves to a time zone with the offset of the phone that asks (as `getTimezoneOffset` gives it): dates go to the app as
 * texts, which it reads in its own zone, and the server's machine may have another.
 */
export function liveIn(asked: string | null): void {
  const fits = () => new Date().getTimezoneOffset() === Number(asked)
  if (asked === null || fits()) return
  const before = process.env.TZ ?? 'UTC'
  const found = ['Asia/Shanghai', ...Intl.supportedValuesOf('timeZone')].some((zone) => {
    process.env.TZ = zone
    return fits()
  })
  if (!found) process.env.TZ = before
}

export function moveClock(by: number): void {
  settings.add({ id: 'clock', offset: offset() + by })
}
