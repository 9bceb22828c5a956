import { ORDER, type OrderState } from '@/api/records/states'
import { TASK, isOfProject } from '@/api/records/order'
import type { ServiceOrder } from './record'

/** What the buttons at the foot of a service order do. */
export type Act = 'submitJQ' | 'submitYY' | 'submitQS' | 'submitQD' | 'endOrder' | 'openWork'

export interface Action {
  act: Act
  text: string
  /** What the user most likely wants now; one at most. */
  main: boolean
  /** The site must not be entered yet. */
  locked?: boolean
  /** It waits for something else, but says what when it is tapped. */
  waits?: boolean
}

/** What decides about the buttons: how the order stands, and how the user stands to it. */
export interface Standing {
  record: Pick<
    ServiceOrder,
    | 'orderStatus'
    | 'orderStatusName'
    | 'taskType'
    | 'parentOrderType'
    | 'templateIsSop'
    | 'payLockFlag'
    | 'orderServiceTypeVO'
    | 'orderSource'
    | 'createdBy'
    | 'createDomainName'
  >
  /** "10" product, "20" project, "30" sales. */
  businessCategoryCode: string
  /** An appointment is still to be made. */
  isShowYY: boolean
  taskProgress: number
  user: { name: string; domainAccount: string }
  /** The user acts for the order's provider; engineers of the team only make appointments. */
  administers: boolean
  /** The user works alone, and the work at the site is his own. */
  worksHimself?: boolean
}

/** The main button, by the order's state. */
const NEXT: Partial<Record<OrderState, string>> = {
  [ORDER.offered]: '签收',
  [ORDER.toDispatch]: '派工',
  [ORDER.toFeedback]: '反馈提交',
}
/** Nothing is appointed before it is signed for, nor while something is put right. */
const NO_APPOINTMENT: OrderState[] = [ORDER.offered, ORDER.rectifying]

export function actionsOf(standing: Standing): Action[] {
  const { record, businessCategoryCode, isShowYY, taskProgress, administers, worksHimself } = standing
  const state = record.orderStatus
  const found: Omit<Action, 'main'>[] = []

  if (administers && isOwnMaintenance(standing)) found.push({ act: 'endOrder', text: '作废' })
  if (isOfProject(businessCategoryCode)) {
    const next = administers ? NEXT[state] : undefined
    if (next && state === ORDER.offered) found.push({ act: 'submitJQ', text: '拒单' })
    const appoints = isShowYY && !NO_APPOINTMENT.includes(state) && record.taskType !== TASK.support
    if (appoints && (record.templateIsSop || next)) found.push({ act: 'submitYY', text: '预约' })
    if (next)
      found.push({
        act: 'submitQS',
        text: next,
        locked: record.payLockFlag === '1',
        waits: next === '反馈提交' && record.parentOrderType === TASK.support && taskProgress !== 100,
      })
  }
  if (worksHimself && !found.some(({ act }) => act !== 'endOrder'))
    found.push({ act: 'openWork', text: '去执行' })
  // The customer is called before somebody is sent to him; once the work is done, its result is what counts.
  const wanted =
    (state !== ORDER.toFeedback && found.find(({ act }) => act === 'submitYY')) ||
    found.find(({ act }) => act === 'submitQS' || act === 'openWork')
  return found.map((one) => ({ ...one, main: one === wanted }))
}

/** A maintenance order that the user wrote himself can be taken back until its work is done. */
function isOwnMaintenance({ record, user }: Standing): boolean {
  const { orderStatusName, orderServiceTypeVO, orderSource, createdBy, createDomainName } = record
  return (
    ['执行中', '待上门'].includes(orderStatusName) &&
    orderServiceTypeVO?.taskName === '维护' &&
    orderSource === '120' &&
    // Two people can have one name.
    (createDomainName ? createDomainName === user.domainAccount : createdBy === user.name)
  )
}
