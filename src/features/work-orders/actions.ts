import { EXIT_CHECK, WORK, type WorkState } from '@/api/records/states'
import { TASK } from '@/api/records/order'
import type { WorkOrderDetail } from '@/api/records/workOrder'
import { triggeredExitCheck } from '@/features/order'

/** The actions of the buttons at the bottom of an order. */
export type Act =
  | 'briefing'
  | 'submitYY'
  | 'faceSign'
  | 'goTodoTask'
  | 'finishBefore'
  | 'sigout'
  | 'goExitFlag'

export interface Action {
  act: Act
  text: string
  /** The button for the most likely next action; there is at most one. */
  main: boolean
}

/** What decides about the buttons: the order's state, and the user's role in it. */
export interface Standing {
  record: Pick<
    WorkOrderDetail,
    | 'workStatus'
    | 'isTeamMember'
    | 'isSign'
    | 'isSignOut'
    | 'taskType'
    | 'workOrderCode'
    | 'leaveQualityTriggerOrder'
    | 'engineerIsNoCheck'
    | 'qualityInspection'
    | 'exitQualityInspectionState'
  >
  isShowYY: boolean
  isShowCZ: boolean
  isSigned: boolean
  taskProgress: number
  assistPerson: boolean
  ishowExitFlag: boolean
  /** The user has watched the briefing to the end, or there is none. */
  isFinish: boolean
}

/** Whether the user has signed in on the order, and not out yet. */
const atWork = ({ record, isSigned }: Pick<Standing, 'record' | 'isSigned'>): boolean =>
  !record.isSignOut && (record.isSign !== 0 || (record.taskType === TASK.survey && isSigned))

export function actionsOf(standing: Standing): Action[] {
  const actions = allowed(standing)
  const begins = actions.some(({ act }) => act === 'faceSign' || act === 'submitYY')
  if (standing.isFinish || !begins || !standing.isShowCZ) return actions
  // Until the briefing was watched, that is the main action. If the customer has cancelled, the work can't begin, so
  // nobody needs the briefing.
  return [
    { act: 'briefing', text: '观看交底培训', main: true },
    ...actions.map((one) => ({ ...one, main: false })),
  ]
}

function allowed(standing: Standing): Action[] {
  const { record, isShowYY, isShowCZ, taskProgress, assistPerson, ishowExitFlag } = standing
  if (!OPEN.includes(record.workStatus) || record.isTeamMember === 0) return []
  if (isShowYY && isShowCZ) return [{ act: 'submitYY', text: '预约', main: true }]

  const signed = atWork(standing)
  const done = taskProgress >= 100
  const triggered = triggeredExitCheck(record)
  const checkable =
    record.taskType === TASK.install &&
    !record.engineerIsNoCheck &&
    record.qualityInspection &&
    ishowExitFlag &&
    CHECKABLE.includes(String(record.exitQualityInspectionState))

  const goOn = signed
    ? { act: 'goTodoTask' as const, text: '继续任务' }
    : { act: 'faceSign' as const, text: done || record.isSign === 1 ? '继续任务' : '开始任务' }
  const found: Omit<Action, 'main'>[] = []
  if (!done || !triggered) found.push(goOn)
  if (done && assistPerson) found.push({ act: 'finishBefore', text: '完成任务' })
  if (done && signed && !assistPerson) found.push({ act: 'sigout', text: '签退' })
  // He may want to come back tomorrow, though all that is required is done. Before an exit check he has to stay.
  if (done && signed && assistPerson && !triggered && !checkable)
    found.push({ act: 'sigout', text: '今日收工' })
  if (checkable) found.push({ act: 'goExitFlag', text: '完工质检' })
  if (!done && signed) found.push({ act: 'sigout', text: '签退' })

  const wanted = (done && found.find(({ act }) => act === 'finishBefore' || act === 'sigout')) || found[0]
  return found.map((one) => ({ ...one, main: one === wanted }))
}

const CHECKING: Partial<Record<string, string>> = {
  [EXIT_CHECK.waitsByPhone]: '离场质检正在等待质检员，通过前请勿离场',
  [EXIT_CHECK.waitsByVideo]: '离场质检正在等待质检员，通过前请勿离场',
  [EXIT_CHECK.silent]: '离场质检无人应答，请点“完成任务”重新联系',
  [EXIT_CHECK.running]: '离场质检进行中，通过前请勿离场',
}
/**
 * Why the engineer must stay at the site: an exit check that isn't finished. The check of a work order that was
 * returned doesn't count.
 */
export const checkOf = (
  record: Pick<WorkOrderDetail, 'exitQualityInspectionState' | 'leaveQualityTriggerOrder'> | null,
): string => (record?.leaveQualityTriggerOrder && CHECKING[record.exitQualityInspectionState]) || ''

/** The states of an exit check in which its video call can be opened. */
const CHECKABLE: string[] = [EXIT_CHECK.waitsByVideo, EXIT_CHECK.running]

/** The states in which an order can be worked on. Some orders are returned in a state of their own. */
const OPEN: WorkState[] = [WORK.open, WORK.returned]
