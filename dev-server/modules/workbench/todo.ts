import type { TodoCounts } from '../../../src/api/records/workbench'
import type { Role, User } from '../../who'

type Count = (user: User, role: Role) => number

const counts = new Map<keyof TodoCounts, Count>()

/** Registers the function for a count of the workbench. It must answer the total of the list that the entry opens. */
export function todo(name: keyof TodoCounts, count: Count): void {
  counts.set(name, count)
}

export const countsFor = (user: User, role: Role): Partial<TodoCounts> =>
  Object.fromEntries([...counts].map(([name, count]) => [name, count(user, role)]))
