import { computed, reactive, shallowRef } from 'vue'
import { DAY, midnight, now } from './time'
import { date } from './date'

// ---- Now and today, for what is on the screen ----

const clock = shallowRef(now())
const day = computed(() => midnight(clock.value))

/**
 * Draws again what shows times that depend on the present one. It runs every minute, when the app comes to the front,
 * and when the phone's clock is changed.
 */
export function clockMoved(): void {
  clock.value = now()
}

/** The current time for templates and `computed`, which follow it by the minute. `useNow` counts seconds. */
export function thisMinute(): number {
  void clock.value
  return now()
}

/** The current day, "yyyy-MM-dd". Templates and `computed` that read it change at midnight. */
export const today = (): string => date(todayBegan(), 'yyyy-MM-dd')
function todayBegan(): number {
  void day.value
  return midnight(now())
}

// ---- Words for days ----

/** Parses a time in any of the server's formats; a date without a time stands for its noon. */
function timeOf(given: number | string): number {
  if (typeof given === 'number') return given
  const [day, time = '12:00'] = given.replaceAll('/', '-').split(/[ T]/)
  return +new Date(`${day}T${time}`)
}

/**
 * Formats a time relative to today: "今天 09:00", "明天 18:00", "7月3日 18:00", with the year from half a year's distance
 * on. Lists and details use the same form. A text that is no time ("暂无") stays as it is.
 */
export function sayTime(given: number | string | undefined): string {
  if (given == null) return ''
  const time = timeOf(given)
  if (Number.isNaN(time)) return String(given)
  const isMereDay = typeof given === 'string' && !given.includes(':')
  return isMereDay ? dayName(time) : `${dayName(time)} ${date(time, 'hh:mm')}`
}

/** The number of days from today: 1 for tomorrow. Rounded, since a day may have 23 or 25 hours (daylight saving). */
export const daysTo = (time: number): number => Math.round((midnight(time) - todayBegan()) / DAY)

function dayName(time: number): string {
  const days = daysTo(time)
  const near = { [-2]: '前天', [-1]: '昨天', 0: '今天', 1: '明天', 2: '后天' }[days]
  return near ?? date(time, Math.abs(days) < 180 ? 'M月d日' : 'yyyy年M月d日')
}

/** The default of a date picker for another day: the same time of day, on the next possible day. */
export function dayAfter(given: string, from = now()): string {
  let time = timeOf(given) || from
  do time += DAY
  while (time <= from)
  return date(time)
}

/** Formats a date relative to today, without the time: "昨天", "7月3日". */
export function sayDay(given: number | string | undefined): string {
  if (given == null) return ''
  const time = timeOf(given)
  return Number.isNaN(time) ? String(given) : dayName(time)
}

/** Formats a period: "今天 09:00 至 18:00", "7月3日 09:00 至 7月5日 18:00". */
export function saySpan(from: string, to: string): string {
  const sameDay = midnight(timeOf(from)) === midnight(timeOf(to))
  return `${sayTime(from)} 至 ${sameDay ? date(timeOf(to), 'hh:mm') : sayTime(to)}`
}

/** The first and the last day of a period, "yyyy-MM-dd". */
type Days = [first: string, last: string]

/** The period from this many months ago until today. */
export function lastMonths(months: number): Days {
  const first = new Date(todayBegan())
  const day = first.getDate()
  first.setMonth(first.getMonth() - months)
  // If the earlier month is shorter, its last day is used. JavaScript would continue into the next month.
  if (first.getDate() !== day) first.setDate(0)
  return [date(+first, 'yyyy-MM-dd'), today()]
}

/** The last days, including today. */
export const lastDays = (days: number): Days => {
  const first = new Date(todayBegan())
  first.setDate(first.getDate() + 1 - days)
  return [date(+first, 'yyyy-MM-dd'), today()]
}

/**
 * The period by which a list is filtered. Until the user chooses his own, it is the usual one, which moves on with the
 * days: a list that is left open overnight ends today.
 */
export function usePeriod(usual: () => Days) {
  const own = shallowRef<Days>()
  const days = computed({
    get: () => own.value ?? usual(),
    set: (chosen) => void (own.value = String(chosen) === String(usual()) ? undefined : chosen),
  })
  return reactive({ days, isUsual: computed(() => !own.value), reset: () => void (own.value = undefined) })
}
