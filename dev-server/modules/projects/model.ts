import { refuse } from '../../on'
import { collection } from '../../store'
import type { User } from '../../who'
import { isAdministrator } from '../../who'

/** A store of a chain, which is worked on as a project of its own. */
export interface ChildProject {
  /** The store's number. */
  networkNo: string
  /** The number of its own service order. */
  taskNo: string
  projectCode: string
  supplierId: string
  /** 60: it is worked on. */
  flowOrderState: number
  team: { attendId: string; isTemporary: 0 | 1 }[]
}

export const childProjects = collection<ChildProject>('childProjects', 'networkNo')

/** By either of its numbers, for its team and the administrators of its provider. */
export function childProjectFor(user: User, name: unknown): ChildProject {
  const number = String(name ?? '')
  const project =
    childProjects.get(number) ??
    childProjects.find(({ taskNo }) => taskNo === number) ??
    refuse('子项目不存在')
  const administers = project.supplierId === user.supplierId && isAdministrator(user)
  if (!administers && !project.team.some(({ attendId }) => attendId === user.id))
    refuse('您不是该项目的团队成员')
  return project
}
