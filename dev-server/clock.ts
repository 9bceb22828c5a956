import { AsyncLocalStorage } from 'node:async_hooks'
import { collection } from './store'

/**
 * The server's time. A switch moves it, so nothing here asks the machine's clock itself or waits on a timer:
 * what happens "after ten minutes" is worked out from `now()` when somebody looks. `at(time, …)` plays
 * something as if it happened then.
 */
const settings = collection<{ id: string; offset: number }>('clock')
const past = new AsyncLocalStorage<number>()

export const offset = () => settings.get('clock')?.offset ?? 0

/** Milliseconds since 1970. */
export const now = () => past.getStore() ?? Date.now() + offset()

/** Runs something at another time: seeds have a past. */
export const at = <T>(time: number | string | Date, run: () => T): T =>
  past.run(Math.min(+new Date(time), Date.now() + offset()), run)

/**
 * Days and times go to the app as texts, which it reads by its own zone. So the server lives in the zone of whoever asks:
 * the machine that it runs on may be set to another.
 */
export function liveIn(zone: string | null): void {
  if (!zone || zone === process.env.TZ) return
  try {
    new Intl.DateTimeFormat('zh', { timeZone: zone })
    process.env.TZ = zone
  } catch {
    // A zone that this machine doesn't know.
  }
}

export function moveClock(by: number): void {
  settings.add({ id: 'clock', offset: offset() + by })
}
