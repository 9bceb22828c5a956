import type { Complaint, ProblemType } from '@/api/records/complaint'
import { session, takesNoOrders } from '@/session'

/** Whether the user takes no orders. Such users have only one kind of feedback, which is their own. */
export const isSass = (): boolean => takesNoOrders(session.roleKind)

const SHORTEST = 10
export const LONGEST = 100

/** Why the description can't be submitted; "" if it can. */
export function lackOf(text: string): string {
  const { length } = text.trim()
  if (!length) return '请输入反馈描述'
  return length < SHORTEST || length > LONGEST ? '反馈描述要在10~100字符之间' : ''
}

export const TYPES = [
  { type: '0', title: '建议/问题', about: '问题、报错、优化建议' },
  { type: '1', title: '投诉/举报', about: '人员不合规行为，业务合作不满意' },
] as const

export const hintOf = (type: ProblemType): string =>
  type === '1'
    ? '如果对我们的合作不满意，或者发现人员不合规行为，我们将及时处理反馈。'
    : '请您尽量写明项目名称、服务单号并截图标记，以便我们提供更好的服务。'

/** Shows the first three keywords, but all if there are exactly four. */
export const shownKeywords = <T>(keywords: T[]): T[] => keywords.slice(0, keywords.length === 4 ? 4 : 3)

/** The texts of the states. */
const STATES: Record<string, string> = {
  0: '待处理',
  1: '待处理',
  2: '处理中',
  3: '需求移交',
  4: '已完成',
}
export const complaintState = (state?: string) => STATES[state ?? ''] ?? STATES[0]!

const timeOf = (text: string) => Date.parse(text.replace(' ', 'T')) || 0
/** The newest reply. If two have the same time, it is the last one in the list. */
export const latestReply = ({ replyDTOList }: Pick<Complaint, 'replyDTOList'>) =>
  [...(replyDTOList ?? [])].sort((a, b) => timeOf(a.updateTime) - timeOf(b.updateTime)).at(-1)
