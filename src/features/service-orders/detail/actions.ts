import { ORDER, type OrderState } from '@/api/records/states'
import { TASK, isOfProject } from '@/api/records/order'
import type { ServiceOrder } from './record'

/** The rules for the buttons of a service order. */
export type Act = 'submitJQ' | 'submitYY' | 'submitQS' | 'submitQD' | 'endOrder' | 'openWork'

export interface Action {
  act: Act
  text: string
  /** The button for the most likely next action; there is at most one. */
  main: boolean
  /** Nobody may enter the site yet. */
  locked?: boolean
  /** Something else must be done first; a tap on the button says what. */
  waits?: boolean
}

/** What decides about the buttons: the order's state, and the user's role in it. */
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
  /** The visit isn't appointed yet. */
  isShowYY: boolean
  taskProgress: number
  user: { name: string; domainAccount: string }
  /** The user may act for the order's provider; other engineers of the provider can only make appointments. */
  administers: boolean
  /** The user works alone and does the work himself. */
  worksHimself?: boolean
}

/** The text of the main button, by the order's state. */
const NEXT: Partial<Record<OrderState, string>> = {
  [ORDER.offered]: '签收',
  [ORDER.toDispatch]: '派工',
  [ORDER.toFeedback]: '反馈提交',
}
/** The states without appointments: before the order is accepted, and during a rectification. */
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
  // The appointment comes before an engineer is sent. After the work, the result is more important.
  const wanted =
    (state !== ORDER.toFeedback && found.find(({ act }) => act === 'submitYY')) ||
    found.find(({ act }) => act === 'submitQS' || act === 'openWork')
  return found.map((one) => ({ ...one, main: one === wanted }))
}

/** Whether the user has written this maintenance order himself: then he can cancel it until the work is done. */
function isOwnMaintenance({ record, user }: Standing): boolean {
  const { orderStatusName, orderServiceTypeVO, orderSource, createdBy, createDomainName } = record
  return (
    ['执行中', '待上门'].includes(orderStatusName) &&
    orderServiceTypeVO?.taskName === '维护' &&
    orderSource === '120' &&
    // The account is compared if it is known, since two people can have the same name.
    (createDomainName ? createDomainName === user.domainAccount : createdBy === user.name)
  )
}
