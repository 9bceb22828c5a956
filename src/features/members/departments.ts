import type { Department } from '@/api/records/member'

/** The last level: nothing comes below it. */
export const DEEPEST = 4

export interface Row {
  one: Department
  level: number
}

/** The rows that show: below an unfolded department come its own. */
export const rowsOf = (all: Department[], unfolded: ReadonlySet<string>, level = 1): Row[] =>
  all.flatMap((one) => [
    { one, level },
    ...(unfolded.has(one.id) && level < DEEPEST ? rowsOf(one.children ?? [], unfolded, level + 1) : []),
  ])

export function find(id: string, all: Department[]): Department | undefined {
  for (const one of all) {
    const found = one.id === id ? one : find(id, one.children ?? [])
    if (found) return found
  }
}
