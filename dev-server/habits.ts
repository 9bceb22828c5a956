import { remembered } from './store'

/**
 * The habits of other servers, for trying whether the app understands their answers, too: they leave out what is empty
 * ("short"), write null for it ("null"), or write numbers as texts and texts as numbers ("turned").
 */
const habits = {
  short: (value: unknown) => (isEmpty(value) ? undefined : value),
  null: (value: unknown) => (isEmpty(value) ? null : value),
  turned(value: unknown) {
    if (typeof value === 'number') return String(value)
    return typeof value === 'string' && String(Number(value)) === value ? Number(value) : value
  },
}
export type Habit = keyof typeof habits

const isEmpty = (value: unknown) =>
  !value ? value !== 0 : typeof value === 'object' && !Object.keys(value).length

const present = () => remembered('habit', () => ({ as: process.env.HABIT as Habit | undefined }))
/** Takes on a habit; without one, that with which the server was started: `HABIT=short npm run journeys`. */
export const behave = (as = process.env.HABIT as Habit | undefined): void => void (present().as = as)

/** Writes an answer as another server would. An answer that is a single value, such as false, is never left out. */
export function written(answer: { data?: unknown }): string {
  const { as } = present()
  if (!as || (as !== 'turned' && typeof answer.data !== 'object')) return JSON.stringify(answer)
  const data = JSON.stringify(answer.data, function (this: unknown, _, value: unknown) {
    return Array.isArray(this) && as !== 'turned' ? value : habits[as](value)
  })
  return JSON.stringify({ ...answer, data: data && (JSON.parse(data) as unknown) })
}
