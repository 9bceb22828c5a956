import { TASK } from '@/api/records/order'
import { sayTime } from '@/lib/day'
import { date } from '@/lib/date'
import type { ShownOrder, ShownRecord } from '../shown'

/** The times of an order, as "yyyy-MM-dd hh:mm:ss". A page passes those that it knows. */
export interface OrderTimes {
  /** The visit: requested, agreed and real time. */
  timeSM?: string
  timeQR?: string
  timeSJSM?: string
  /** The completion: requested and real time. */
  timeYQ?: string
  timeSJ?: string
}

/** The times in the record of an order. */
export function timesOf({ of, dataModel, dueTime }: ShownOrder): OrderTimes {
  const written = (time: number | null | undefined) => (time ? date(time) : '')
  const { needVisitTime, confirmVisitTime, actualVisitTime, actualCompletionTime } = dataModel!
  const asked = { timeSM: written(needVisitTime), timeYQ: written(dueTime) }
  if (of === 'work') return asked
  const visited = { timeQR: written(confirmVisitTime) || '暂无', timeSJSM: written(actualVisitTime) }
  return { ...asked, ...visited, timeSJ: written(actualCompletionTime) }
}

const COMPLETED = ['待验收', '待结算', '已完成']
const VISITED = ['执行中', '待反馈', '整改中', ...COMPLETED]

/**
 * The rows of times for a kind of work, which depend on the state of the service order. Without a state there are none.
 */
export function timeRows(
  { taskType, acceptanceTime }: Pick<ShownRecord, 'taskType' | 'acceptanceTime'>,
  times: OrderTimes,
  state = '',
): { label: string; time: string }[] {
  const { timeSM, timeQR, timeSJSM, timeYQ, timeSJ } = times
  const plain = taskType !== TASK.rectify && taskType !== TASK.support
  const rows: [label: string, time: string | undefined, shown: boolean][] = [
    ['要求上门时间', timeSM, plain],
    ['要求完成时间', timeYQ, true],
    ['确认上门时间', timeQR, plain && ['待派工', '待上门', ...VISITED].includes(state)],
    ['实际上门时间', timeSJSM, taskType !== TASK.support && VISITED.includes(state)],
    ['实际完成时间', timeSJ, COMPLETED.includes(state)],
    ['验收时间', acceptanceTime, plain && !!acceptanceTime],
  ]
  return rows
    .filter(([, , shown]) => shown)
    .map(([label, time]) => ({ label, time: time ? sayTime(time) : '-' }))
}

export interface DescriptionPart {
  text: string
  /** The text is a parcel's number. */
  parcel?: true
}

/** Splits a description into parts: parcel numbers stand between two "#". */
export function descriptionParts(orderDes: string | null | undefined): DescriptionPart[] {
  if (!orderDes) return [{ text: '暂无描述' }]
  return orderDes
    .split(/(#[^#]+#)/)
    .filter(Boolean)
    .map((text) => (/^#[^#]+#$/.test(text) ? { text: text.slice(1, -1), parcel: true } : { text }))
}
