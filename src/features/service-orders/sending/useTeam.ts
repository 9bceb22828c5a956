import type { Assistant, Operator } from '@/api/records/workOrder'
import { confirmBox, showOnlyText } from '@/platform/feedback'
import { openForResult } from '@/platform/pages'

/** The team of a work order: at most one leading engineer, and his assistants. */
export interface Team {
  array: Sent[]
  array1: Assistant[]
}
/** `isSign`: he has signed in at the site. */
type Sent = Operator & { isSign?: string }

interface Candidates {
  orderCode: string
  firstBizId: string
  secondBizId: string
  supplierId: string
}

export const SAME_PERSON = '协助人和执行人不能是同一个人'

/** The actions for choosing a team. The form holds the team itself. */
export function useTeam(team: Team, parmdic: () => Candidates) {
  const isSigned = ({ isSign }: Sent) => !!isSign && isSign !== '0'

  /** Makes somebody the leading engineer; a previous one is replaced. */
  function assign(person: Operator) {
    if (team.array1.some((one) => one.attendId === person.operatorId)) return showOnlyText(SAME_PERSON)
    team.array = [person]
  }

  async function addOperatiorClick() {
    if (team.array.length) return
    const chosen = await openForResult('pages/page/suborder/serviceManagement/selectOperatior', {
      parmdic: parmdic(),
      selectArr: team.array1,
    })
    if (chosen) team.array = [chosen]
  }

  async function addhelpClick() {
    const [operator] = team.array
    if (!operator) return showOnlyText('请先选择执行人')
    const { orderCode, supplierId } = parmdic()
    const chosen = await openForResult('pages/page/suborder/serviceManagement/helop', {
      parmdic: { orderCode, supplierId },
      OperatiorDic: operator,
      selectArr: team.array1,
    })
    if (chosen) team.array1 = chosen
  }

  /** An engineer who has signed in can't be removed, only replaced. */
  async function remove(person: Sent | Assistant) {
    if ('operatorId' in person && isSigned(person)) return
    const { confirm } = await confirmBox({
      content: '是否确认删除该工程师？',
      confirmText: '确认',
      danger: true,
    })
    if (!confirm) return
    if ('operatorId' in person) team.array = []
    else team.array1 = team.array1.filter((one) => one.attendId !== person.attendId)
  }

  return { assign, addOperatiorClick, addhelpClick, remove, isSigned }
}
