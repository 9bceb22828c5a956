import { date } from '@/lib/date'

/** The seven days of the week that contains a day, from Sunday on, as "2027-06-05". */
export function weekOf(day: string): string[] {
  const [year, month, number] = day.split('-').map(Number) as [number, number, number]
  const sunday = number - new Date(year, month - 1, number).getDay()
  return Array.from({ length: 7 }, (_, at) => date(+new Date(year, month - 1, sunday + at), 'yyyy-MM-dd'))
}

/** Adds a number of weeks. */
export function weeksLater(day: string, weeks: number): string {
  const [year, month, number] = day.split('-').map(Number) as [number, number, number]
  return date(+new Date(year, month - 1, number + 7 * weeks), 'yyyy-MM-dd')
}
