import { onceEach } from '@/api/once'
import { workordercomplete, endOtherWorkOrder, findOtherOrder } from '@/api/workorders'
import { TASK } from '@/api/records/order'
import type { OtherWorkOrder, WorkOrderDetail } from '@/api/records/workOrder'
import { signOut } from '@/api/attendance'
import { saveReplace } from '@/api/repairs'
import { exitCheck, refreshLocation, signOutAt } from '@/features/attendance'
import { hasBegunLog, leavesNoLog } from '@/features/site-logs'
import { withLoading, showOnlyText } from '@/platform/feedback'
import type { Place } from '@/platform/location'
import { open } from '@/platform/pages'
import { afterEnd, forgetParts, partsAnswered, wantsParts, type Next, type OrderKeys } from '@/features/order'

/** The part of an order that ending it needs. */
export interface EndingOrder extends OrderKeys {
  dataModel: WorkOrderDetail | null
  init(): Promise<void>
  getdetailRequest(): Promise<void>
}

/** The dialogs on the way to an order's end. If the user closes one, the process stops there. */
export interface EndingQuestions {
  /** Asks whether spare parts were used. */
  replacement(): Promise<boolean | undefined>
  /**
   * Asks whether to end the colleagues' open work orders, too. `submit` ends them, and answers false if that has
   * failed.
   */
  together(
    others: OtherWorkOrder[],
    submit: () => Promise<boolean>,
  ): Promise<'submitted' | 'alone' | undefined>
  /** Asks the user to confirm the place; `submit` signs him out where he is then. */
  leave(place: Place, submit: (here: Place) => Promise<boolean>): Promise<boolean | undefined>
  /** Tells an exempt engineer that he needs no check. */
  exempt(): Promise<unknown>
}

/** How a page changes the process. */
export interface EndingWay {
  /** Steps before the exit check, one after the other. If one answers false, the process stops there. */
  before?: (() => Promise<boolean>)[]
  /** The user works alone, so he is asked neither about spare parts nor about colleagues. */
  alone?: boolean
  /** Called when the order has ended. By default, its page loads again, or the customer's rating opens. */
  ended?: (next: Next) => unknown
}

/** 1: the colleagues' work orders were ended, too. */
type UpdateFlag = 1 | undefined

/**
 * The process from "完成任务" to the end of an order: spare parts, the colleagues' work orders, the steps of the page, exit
 * check, sign-out, the end itself, and the customer's rating. If the server refuses or the user closes a dialog,
 * nothing is lost, and the next tap starts again; what is done already isn't asked for again.
 */
export function endOrder(
  order: EndingOrder,
  ask: EndingQuestions,
  { before = [], alone, ended }: EndingWay = {},
) {
  const codes = () => ({ workOrderCode: order.dataModel!.workOrderCode, orderCode: order.orderCode })
  const { once: sendOnce } = onceEach(() => order.dataModel)
  const once = async (name: string, send: (options: { requestId: string }) => Promise<{ ok: boolean }>) =>
    (await sendOnce(name, send)).ok
  /** Whether the colleagues' work orders were ended, also by an earlier attempt. */
  let together: UpdateFlag
  /** The user has said that he hands in the log that he has begun afterwards. */
  let logFollows = false

  async function finishBefore(): Promise<void> {
    const record = order.dataModel
    if (!record) return
    if (!alone && wantsParts(record)) return askForParts(record)

    const { workOrderCode, projectCode } = record
    const { id, orderCode, operatorId, businessCategoryCode } = order
    const ishowExitFlag = String(record.exitQualityInspectionFlag === 1)
    const day = { id, orderCode, workOrderCode, operatorId, businessCategoryCode, projectCode, ishowExitFlag }
    if (!logFollows && !(await leavesNoLog(day))) return
    logFollows = hasBegunLog(workOrderCode)
    const others = await withLoading('加载中', () => findOtherOrder({ workOrderCode }))
    if (!others.ok) return
    if (others.data?.length && !alone) {
      const answer = await ask.together(others.data, () =>
        withLoading('加载中', () =>
          once('others', (options) => endOtherWorkOrder({ workOrderCode }, options)),
        ),
      )
      if (!answer) return
      together = answer === 'submitted' ? 1 : undefined
    }
    for (const step of before) if (!(await step())) return
    await finishTaskEvent(together)
  }

  /** The partner wants a list of all spare parts. After the answer, the user taps "完成任务" again. */
  async function askForParts({ demandNo, workOrderCode }: WorkOrderDetail): Promise<void> {
    const replaced = await ask.replacement()
    if (replaced === undefined) return
    const { id, orderCode, operatorId, businessCategoryCode } = order
    if (replaced) {
      open('pages/page/suborder/list/zkReplacement', {
        taskNo: orderCode,
        demandNo,
        id,
        orderCode,
        operatorId,
        businessCategoryCode,
        workOrderCode,
        currentType: 1,
        pagesType: 'serviceDetails',
      })
      return
    }
    const nothing = { itemList: [], repairAttachCodeList: [], useReplacementFlag: '0' as const }
    const saved = await withLoading('加载中', () => saveReplace({ taskNo: orderCode, demandNo, ...nothing }))
    if (saved.ok) partsAnswered(orderCode)
  }

  /**
   * Checks whether the exit check is due; it isn't if it was passed already. `trigger` 1: the user asks for the
   * completion check itself.
   */
  async function finishTaskEvent(updateFlag?: UpdateFlag, trigger?: 1): Promise<void> {
    const record = order.dataModel
    if (!record) return
    const check = await exitCheck(codes(), {
      triggerType: record.qualityInspection ? (trigger ?? 2) : undefined,
      exempt: record.engineerIsNoCheck ? ask.exempt : undefined,
      updateFlag,
    })
    if (check === 'free') await compleWorkOrder(updateFlag)
    if (check === 'exempt') await order.init()
  }

  async function compleWorkOrder(updateFlag: UpdateFlag): Promise<void> {
    const record = order.dataModel!
    if (record.isSignOut) {
      if (record.taskType === TASK.install && record.engineerIsNoCheck) await ask.exempt()
      return singoutToFinishWorkOrder(updateFlag)
    }
    const place = await refreshLocation()
    if (!place) return
    const left = await ask.leave(place, (here) =>
      withLoading('签退中', () => once('signOut', (options) => signOut(signOutAt(here, codes()), options))),
    )
    if (!left) return
    showOnlyText('签退成功')
    // Set on the current record, which may have been loaded again while the dialog was open.
    order.dataModel!.isSignOut = true
    await finishTaskEvent(updateFlag)
  }

  async function singoutToFinishWorkOrder(updateFlag: UpdateFlag): Promise<void> {
    const completed = await withLoading('加载中', () =>
      once('complete', (options) =>
        workordercomplete({ ...codes(), ...(updateFlag && { updateFlag }) }, options),
      ),
    )
    if (!completed) return
    forgetParts(order.orderCode)
    const next = await afterEnd(codes())
    if (ended) return void (await ended(next))
    if (next !== 'rating') return order.getdetailRequest()
    open('pages/page/suborder/list/evaluationCode', codes())
  }

  return { finishBefore, finishTaskEvent }
}
