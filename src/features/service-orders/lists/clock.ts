import { inMinutes } from '@/lib/duration'
import { onScopeDispose, ref, type Ref } from 'vue'
import { now } from '@/lib/time'

/** The server's time, updated every second: one clock for all countdowns on the screen. */
const time = ref(0)
let shift = 0
let watchers = 0
let timer = 0

const tick = () => void (time.value = now() + shift)
export const readTime = (text: string) => +new Date(text.replace(' ', 'T'))

/** Sets the clock to the server's time: "yyyy-MM-dd hh:mm:ss". */
export function setServerTime(text: string): void {
  const told = readTime(text)
  if (Number.isNaN(told)) return
  shift = told - now()
  tick()
}

/** The clock runs only while a component uses it. */
export function useServerTime(): Readonly<Ref<number>> {
  if (!watchers++) timer = window.setInterval(tick, 1000)
  tick()
  onScopeDispose(() => {
    if (!--watchers) clearInterval(timer)
  })
  return time
}

const EXCLUSIVE = 10 * 60_000

/** The rest of the time during which only one person can take an order, as "09:58"; empty when it is over. */
export function leftOf(createTime: string, at: number): string {
  const left = readTime(createTime) + EXCLUSIVE - at
  if (!(left > -1000)) return ''
  const seconds = Math.max(0, Math.round(left / 1000))
  return inMinutes(seconds)
}
