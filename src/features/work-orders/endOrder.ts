import { onceEach } from '@/api/once'
import { workordercomplete, endOtherWorkOrder, findOtherOrder } from '@/api/workorders'
import { TASK } from '@/api/records/order'
import type { OtherWorkOrder, WorkOrderDetail } from '@/api/records/workOrder'
import { signOut } from '@/api/attendance'
import { saveReplace } from '@/api/repairs'
import { exitCheck, refreshLocation, signOutAt } from '@/features/attendance'
import { during, showOnlyText } from '@/platform/feedback'
import { placeToRead, placeWords } from '@/platform/location'
import { open } from '@/platform/pages'
import { afterEnd, forgetParts, partsAnswered, wantsParts, type Next, type OrderKeys } from '@/features/order'

/** What ending an order reads of it and does to it. */
export interface EndingOrder extends OrderKeys {
  dataModel: WorkOrderDetail | null
  init(): Promise<void>
  getdetailRequest(): Promise<void>
}

/** What ending an order asks the user. A question that he leaves ends the way there. */
export interface EndingQuestions {
  /** Were spare parts used? */
  replacement(): Promise<boolean | undefined>
  /** Shall the colleagues' open orders end too? `submit` ends them; it answers false when that failed. */
  together(
    others: OtherWorkOrder[],
    submit: () => Promise<boolean>,
  ): Promise<'submitted' | 'alone' | undefined>
  /** Confirms the place; `submit` signs out there. */
  leave(place: string, submit: () => Promise<boolean>): Promise<boolean | undefined>
  /** Tells an exempt engineer that no check is due for him. */
  exempt(): Promise<unknown>
}

/** What a page adds to the way. */
export interface EndingWay {
  /** Runs before the exit check is asked for, one after another; false ends the way there. */
  before?: (() => Promise<boolean>)[]
  /** Who works alone is asked neither for spare parts nor for colleagues' orders. */
  alone?: boolean
  /** The order has ended. Without it the page shows it so, or asks for the customer's rating. */
  ended?: (next: Next) => unknown
}

/** 1: the colleagues' orders ended with this one. */
type UpdateFlag = 1 | undefined

/**
 * The one way from "完成任务" to the end of an order: spare parts, the colleagues' orders, what the page adds, the exit
 * check, signing out, the end itself, the customer's rating. Each step leads to the next; a refusal or an unanswered
 * question ends the way with nothing lost, and the next tap begins it anew from what has been reached.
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
  /** The colleagues' orders have ended, also when the way to this one's end takes another tap. */
  let together: UpdateFlag

  async function finishBefore(): Promise<void> {
    const record = order.dataModel
    if (!record) return
    if (!alone && wantsParts(record)) return askForParts(record)

    const { workOrderCode } = record
    const others = await during('加载中', () => findOtherOrder({ workOrderCode }))
    if (!others.ok) return
    if (others.data?.length && !alone) {
      const answer = await ask.together(others.data, () =>
        during('加载中', () => once('others', (options) => endOtherWorkOrder({ workOrderCode }, options))),
      )
      if (!answer) return
      together = answer === 'submitted' ? 1 : undefined
    }
    for (const step of before) if (!(await step())) return
    await finishTaskEvent(together)
  }

  /** The partner wants to know of every part; the order ends with the next "完成任务". */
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
    const saved = await during('加载中', () => saveReplace({ taskNo: orderCode, demandNo, ...nothing }))
    if (saved.ok) partsAnswered(orderCode)
  }

  /**
   * Asks whether the exit check is due: one that is over, or was asked for with the log and passed, isn't. `trigger`
   * 1: the user wants the completion check itself.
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
    const left = await ask.leave(placeToRead(placeWords(place).detailAddress), () =>
      during('签退中', () => once('signOut', (options) => signOut(signOutAt(place, codes()), options))),
    )
    if (!left) return
    showOnlyText('签退成功')
    // The record may have been loaded anew while the question stood.
    order.dataModel!.isSignOut = true
    await finishTaskEvent(updateFlag)
  }

  async function singoutToFinishWorkOrder(updateFlag: UpdateFlag): Promise<void> {
    const completed = await during('加载中', () =>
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
