import { EXIT_CHECK, WORK, type WorkState } from '@/api/records/states'
import { TASK } from '@/api/records/order'
import type { WorkOrderDetail } from '@/api/records/workOrder'
import { triggeredExitCheck } from '@/features/order'

/** What the buttons at the foot of an order do. */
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
  /** What the user most likely wants now; one at most. */
  main: boolean
}

/** What decides about the buttons: how the order stands, and how the user stands to it. */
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
  /** The briefing was watched to its end, or there is none. */
  isFinish: boolean
}

/** The user is at work on the order: signed in and not out again. */
const atWork = ({ record, isSigned }: Pick<Standing, 'record' | 'isSigned'>): boolean =>
  !record.isSignOut && (record.isSign !== 0 || (record.taskType === TASK.survey && isSigned))

export function actionsOf(standing: Standing): Action[] {
  const actions = allowed(standing)
  const begins = actions.some(({ act }) => act === 'faceSign' || act === 'submitYY')
  if (standing.isFinish || !begins || !standing.isShowCZ) return actions
  // Nothing begins before the briefing has been watched; where the customer cancelled, nothing begins at all.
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
/** What keeps the engineer at the site: a check that isn't over. That of a work order which came back counts no more. */
export const checkOf = (
  record: Pick<WorkOrderDetail, 'exitQualityInspectionState' | 'leaveQualityTriggerOrder'> | null,
): string => (record?.leaveQualityTriggerOrder && CHECKING[record.exitQualityInspectionState]) || ''

/** An exit check that waits for its video call, or runs. */
const CHECKABLE: string[] = [EXIT_CHECK.waitsByVideo, EXIT_CHECK.running]

/** To do, and a state that some orders come back in. */
const OPEN: WorkState[] = [WORK.open, WORK.returned]
