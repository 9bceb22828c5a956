import type { Assistant } from '@/api/records/workOrder'
import { sayTime } from '@/lib/day'
import type { SharedRules } from '@/session/shared'
import type { Team } from './useTeam'

/** The content of a work order: the team, the description and the deadline. */
export interface Entry extends Team {
  workDes: string
  actualVisitTime: string
}

const isEntry = (record: object): record is Entry => 'workDes' in record

/** The rules for merging the changes of several people to one work order. */
export const CHANGE = {
  keyOf: (part) => (part as Partial<Assistant>).attendId,
  isWhole: (owner, field) => isEntry(owner) && field === 'array',
  both(owner, field, theirs) {
    if (!isEntry(owner)) return
    if (field === 'workDes') return `工单任务描述：同事填的是“${theirs as string}”`
    if (field === 'actualVisitTime') return `要求完成时间：同事填的是“${sayTime(theirs as string)}”`
    if (field === 'array')
      return `执行人：同事派的是“${(theirs as Team['array'])[0]?.operatiorName ?? '暂无'}”`
  },
  kept() {},
  /** If the new leading engineer has also joined as an assistant, he is removed from the assistants. */
  settle({ array: [operator], array1 }) {
    const index = array1.findIndex(({ attendId }) => attendId === operator?.operatorId)
    if (index >= 0) array1.splice(index, 1)
  },
} satisfies SharedRules<Entry>
