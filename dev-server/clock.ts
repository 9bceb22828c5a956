import { AsyncLocalStorage } from 'node:async_hooks'
import { collection } from './store'

/**
 * The server's time. A switch moves it, and everything that waits moves with it, so nothing here asks the
 * machine's clock itself: `now()` is the time, `at(time, …)` plays something as if it happened then, and
 * `later(…)` wakes a named timer, also after a restart.
 */
const settings = collection<{ id: string; offset: number }>('clock')
const past = new AsyncLocalStorage<number>()

export const offset = () => settings.get('clock')?.offset ?? 0

/** Milliseconds since 1970. */
export const now = () => past.getStore() ?? Date.now() + offset()

/** Runs something at another time: seeds have a past. */
export const at = <T>(time: number | string | Date, run: () => T): T => past.run(+new Date(time), run)

export function moveClock(by: number): void {
  settings.add({ id: 'clock', offset: offset() + by })
  ring()
}

interface Timer {
  id: string
  name: string
  due: number
  data: unknown
}

const timers = collection<Timer>('timers')
const bells = new Map<string, (data: never) => void>()
let next: NodeJS.Timeout | undefined

/** What happens when a timer of this name is due. */
export function onTimer<T>(name: string, run: (data: T) => void): void {
  bells.set(name, run)
}

/** Wakes the timer `name` after so many milliseconds of the server's time. */
export function later(milliseconds: number, name: string, data: unknown = null): void {
  timers.add({ name, due: now() + milliseconds, data } as Timer)
  wait()
}

/** Runs all that is due, in order, each at its own time. */
export function ring(): void {
  for (let due; (due = first()) && due.due <= now();) {
    const { id, name, data } = due
    timers.remove(id)
    try {
      at(due.due, () => bells.get(name)?.(data as never))
    } catch (error) {
      console.error(`The timer "${name}" failed`, error)
    }
  }
  wait()
}

const first = () => timers.all().reduce<Timer | undefined>((a, b) => (a && a.due <= b.due ? a : b), undefined)

function wait() {
  clearTimeout(next)
  const due = first()
  if (!due) return
  next = setTimeout(ring, Math.min(Math.max(due.due - now(), 0), 2 ** 31 - 1))
  next.unref()
}

export const stopClock = () => clearTimeout(next)
