import type { Department } from '@/api/records/member'

/** The lowest level, which can't have departments below it. */
export const DEEPEST = 4

export interface Row {
  one: Department
  level: number
}

/** The visible rows: each department, followed by those below it if it is unfolded. */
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
