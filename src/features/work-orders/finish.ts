import { newRequestId } from '@/api/request'
import {
  exitQualityInspection,
  queryEvaluationByOrderCode,
  workOrderAppraise,
  workordercomplete,
} from '@/api/order'
import { TASK } from '@/api/records/order'
import type { OtherWorkOrder, WorkOrderDetail } from '@/api/records/workOrder'
import { endOtherWorkOrder, findOtherOrder, getIsEvent, saveReplace, signOut } from '@/api/subOrder'
import { navigateToexit, refreshLocation, signOutAt } from '@/features/attendance'
import { during, showOnlyText } from '@/platform/feedback'
import { placeToRead, placeWords } from '@/platform/location'
import { open } from '@/platform/pages'
import type { OrderKeys } from './declarations'

/** What ending an order reads of it and does to it. */
export interface EndingOrder extends OrderKeys {
  dataModel: WorkOrderDetail | null
  goBackFrom: string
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

/** 1: the colleagues' orders ended with this one. */
type UpdateFlag = 1 | undefined

/**
 * The way from "完成任务" to the end of an order: spare parts, the colleagues' orders, the exit check, signing out,
 * the end itself, the customer's rating. Each step leads to the next; a refusal or an unanswered question ends the
 * way with nothing lost, and the next tap begins it anew from what has been reached.
 */
export function ending(order: EndingOrder, ask: EndingQuestions) {
  /** What ends something is sent under one id until it was taken, so that it happens once. */
  const ids = new Map<string, string>()
  async function once<T extends { ok: boolean }>(name: string, send: (requestId: string) => Promise<T>) {
    const id = ids.get(name) ?? newRequestId()
    ids.set(name, id)
    const reply = await send(id)
    ids.delete(name)
    return reply.ok
  }
  /** The colleagues' orders have ended, also when the way to this one's end takes another tap. */
  let together: UpdateFlag
  const codes = () => ({ workOrderCode: order.dataModel!.workOrderCode, orderCode: order.orderCode })

  async function finishBefore(): Promise<void> {
    const record = order.dataModel
    if (!record) return
    if (
      record.lumengProject &&
      !order.goBackFrom &&
      record.taskType === TASK.maintain &&
      record.zkOrderType === '维修'
    )
      return askForParts(record)

    const { workOrderCode } = record
    const others = await during('加载中', () => findOtherOrder({ workOrderCode }))
    if (!others.ok) return
    if (!others.data?.length) return finishTaskEvent(together)
    const answer = await ask.together(others.data, () =>
      during('加载中', () =>
        once('others', (requestId) => endOtherWorkOrder({ workOrderCode }, { requestId })),
      ),
    )
    if (!answer) return
    together = answer === 'submitted' ? 1 : undefined
    await finishTaskEvent(together)
  }

  /** The partner wants to know of every part; the order ends with the next "完成任务". */
  async function askForParts({ demandNo }: WorkOrderDetail): Promise<void> {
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
        currentType: 1,
        pagesType: 'serviceDetails',
      })
      return
    }
    const nothing = { itemList: [], repairAttachCodeList: [], useReplacementFlag: '0' }
    const saved = await during('加载中', () => saveReplace({ taskNo: orderCode, demandNo, ...nothing }))
    if (saved.ok) order.goBackFrom = '1'
  }

  /** Asks whether the exit check is due. `trigger` 1: the user asks for the completion check himself. */
  async function finishTaskEvent(updateFlag?: UpdateFlag, trigger?: 1): Promise<void> {
    const record = order.dataModel
    if (!record) return
    const { orderCode } = order
    if (record.qualityInspection && trigger !== 1) return compleWorkOrder(updateFlag)

    const asked = record.qualityInspection ? { orderCode, triggerType: trigger ?? 2 } : { orderCode }
    const check = await during('加载中', () => exitQualityInspection(asked))
    if (!check.ok) return
    if (Number(check.data?.triggerLeave) !== 1) return compleWorkOrder(updateFlag)

    const place = await refreshLocation()
    if (!place) return
    if (record.engineerIsNoCheck) {
      await ask.exempt()
      return order.init()
    }
    navigateToexit(check.data, place, codes(), updateFlag)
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
      during('签退中', () =>
        once('signOut', (requestId) => signOut(signOutAt(place, codes()), { requestId })),
      ),
    )
    if (!left) return
    showOnlyText('签退成功')
    // The record may have been loaded anew while the question stood.
    order.dataModel!.isSignOut = true
    await finishTaskEvent(updateFlag)
  }

  async function singoutToFinishWorkOrder(updateFlag: UpdateFlag): Promise<void> {
    const { orderCode } = order
    const completed = await during('加载中', () =>
      once('complete', (requestId) =>
        workordercomplete({ ...codes(), ...(updateFlag && { updateFlag }) }, { requestId }),
      ),
    )
    if (!completed) return
    // The order has ended; what follows can't undo that, so its failures aren't told.
    const quiet = { quiet: true }
    const event = await getIsEvent({ orderCode }, quiet).catch(() => undefined)
    if (event?.data) return order.getdetailRequest()
    const wanted = await queryEvaluationByOrderCode({ orderCode }, quiet).catch(() => undefined)
    if (wanted?.ok && Number(wanted.data) !== 1) return order.getdetailRequest()
    const rated = await workOrderAppraise(codes(), quiet).catch(() => undefined)
    if (rated?.ok && rated.data) return order.getdetailRequest()
    open('pages/page/suborder/list/evaluationCode', codes())
  }

  return { finishBefore, finishTaskEvent }
}
