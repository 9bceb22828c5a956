/*
 * Turns collections, transfers and stock-takes into one common form, `Listed`, so that they can be
 * shown as a single list of tasks. Nothing is stored here: each call of `tasksOf` builds the
 * entries of all documents anew, keeps those whose `userId` is the given user and sorts them by
 * `time`. A document can yield no entry, one, or two for its two sides, and its state is
 * translated for the side that sees it. `waits`, `recent` and `between` then work on finished
 * entries or their times.
 */
import {
  AUDIT,
  MATERIAL,
  MATERIAL_TASK,
  STOCK_TAKE,
  type MaterialState,
  type MaterialTask,
} from '../../../src/api/records/material'
import { date } from '../../../src/lib/date'
import { DAY } from '../../../src/lib/time'
import { now } from '../../clock'
import { users, type User } from '../../who'
import { orders, projects, siteOf } from '../orders/model'
import { collections, countOf, engineerOf, isOff, type Collected } from './collections'
import { warehouseNameOf, warehouses } from './stock'
import { counterOf, stockTakes, type Counting } from './stockTakes'
import { atEnd, isStopped, transfers, type Transfer } from './transfers'

/** A document in the form for the lists of tasks. */
export interface Listed {
  task: MaterialTask
  /** The id of the responsible person. */
  userId: string
  /** The task is in the list of this warehouse, not in its manager's own list. */
  warehouseId: string
  /**
   * Used for sorting and for `recent`. It can differ from the written `taskTime`: a receiver sees
   * the departure time given for the parcel, but the entry is sorted by the moment of dispatch.
   */
  time: number
  /** The texts for the search: places and provider. */
  words: string[]
}

/**
 * `toApprove` is missing because the engineer can only wait then; `waits` adds it for warehouse
 * entries, and takes `rejected` away there, since a returned collection is the engineer's turn
 * again.
 */
const WAITS: MaterialState[] = [
  MATERIAL.toCollect,
  MATERIAL.rejected,
  MATERIAL.toSend,
  MATERIAL.toReceive,
  MATERIAL.toCount,
  MATERIAL.toCountAgain,
]
/** Whether the responsible person must do something. */
export const waits = ({ task: { state }, warehouseId }: Listed): boolean =>
  warehouseId
    ? state !== MATERIAL.rejected && (WAITS.includes(state) || state === MATERIAL.toApprove)
    : WAITS.includes(state)

/**
 * A time of 0 means that it hasn't happened yet, and gives an empty text instead of a date in
 * 1970.
 */
const written = (time: number) => (time ? date(time, 'yyyy-MM-dd hh:mm') : '')
const isWarehouse = (place: string) => !!warehouses.get(place)
const providerOf = (userId: string) => users.get(userId)?.supplierName ?? ''

const COLLECTED: Record<Collected['auditState'], MaterialState> = {
  [AUDIT.open]: MATERIAL.toCollect,
  [AUDIT.waiting]: MATERIAL.toApprove,
  [AUDIT.rejected]: MATERIAL.rejected,
  [AUDIT.passed]: MATERIAL.approved,
}

function ofCollection(one: Collected): Listed[] {
  if (isOff(one)) return []
  const engineerId = engineerOf(one)
  const order = orders.get(one.orderCode)!
  const { networkName } = siteOf(order)
  // A passed collection shows as collected if it has no warehouse, and as approved if it has one.
  const passed = one.auditState === AUDIT.passed
  const task: MaterialTask = {
    taskType: MATERIAL_TASK.collect,
    state: passed && !one.warehouseId ? MATERIAL.collected : COLLECTED[one.auditState],
    dataId: one.collectionId,
    taskTime: written(one.createTime),
    taskNo: one.orderCode,
    demandNetworkName: networkName,
    collectionCount: countOf(one),
    collectionUser: users.get(one.by ?? engineerId)!.name,
    auditTime: written(one.auditTime),
  }
  const words = [networkName, warehouseNameOf(one.warehouseId), providerOf(engineerId)]
  const listed = { task, userId: engineerId, warehouseId: '', time: one.createTime, words }
  const manager = warehouses.get(one.warehouseId)?.managerId
  // The manager gets an entry only after the submission; until then the collection concerns the
  // engineer alone.
  if (!manager || !one.submitTime) return [listed]
  // A copy, so that the engineer's entry keeps the time of creation while the manager's shows the
  // submission.
  const asked = { ...task, taskTime: written(one.submitTime) }
  return [
    listed,
    { ...listed, task: asked, userId: manager, warehouseId: one.warehouseId, time: one.submitTime },
  ]
}

function ofTransfer(one: Transfer): Listed[] {
  if (isStopped(one)) return []
  const shared = {
    dataId: one.allocationId,
    allocationReason: one.reason,
    outTime: one.out?.outTime ?? '',
    signTime: written(one.in?.time ?? 0),
    outDemandNetworkName: warehouseNameOf(one.from),
    inDemandNetworkName: warehouseNameOf(one.to),
  }
  // `atEnd` names the present responsible person until that side has acted, so an open task moves
  // along when a site's engineer or a warehouse's manager changes.
  const end = (isOut: boolean, time: number, state: MaterialState): Listed => ({
    task: {
      ...shared,
      taskType: isOut ? MATERIAL_TASK.send : MATERIAL_TASK.receive,
      state,
      taskTime: isOut ? written(time) : one.out!.outTime,
    },
    userId: atEnd(one, isOut),
    warehouseId: isWarehouse(isOut ? one.from : one.to) ? (isOut ? one.from : one.to) : '',
    time,
    words: [warehouseNameOf(one.from), warehouseNameOf(one.to), providerOf(atEnd(one, isOut))],
  })
  // The receiver's entry exists only after the dispatch, which is why `end` may read `one.out!`. A
  // new transfer gives `toSend`; a sent one gives `sent` and `toReceive`.
  return [
    end(true, one.createTime, one.out ? MATERIAL.sent : MATERIAL.toSend),
    ...(one.out ? [end(false, one.out.time, one.in ? MATERIAL.received : MATERIAL.toReceive)] : []),
  ]
}

const COUNTED: Record<Counting['feedbackState'], MaterialState> = {
  [STOCK_TAKE.toCount]: MATERIAL.toCount,
  [STOCK_TAKE.toAudit]: MATERIAL.toAudit,
  [STOCK_TAKE.rejected]: MATERIAL.toCountAgain,
  [STOCK_TAKE.accepted]: MATERIAL.counted,
}

function ofStockTake(one: Counting): Listed {
  // There is a row for each product at each place, so both counts need distinct values: one
  // product at two sites makes two rows, but counts as two places and one product.
  const places = [...new Set(one.rows.map(({ place }) => place))]
  return {
    task: {
      taskType: MATERIAL_TASK.count,
      state: COUNTED[one.feedbackState],
      dataId: one.feedbackId,
      taskTime: written(one.createTime),
      projectName: projects.get(one.projectCode)!.projectName,
      inventoryRltCount: places.length,
      inventoryProductCount: new Set(one.rows.map(({ materialNo }) => materialNo)).size,
      lastTime: written(one.lastTime),
      feedbackTime: written(one.feedbackTime),
      auditTime: written(one.auditTime),
      rejectReason: one.rejectReason,
    },
    userId: counterOf(one),
    warehouseId: one.warehouseId,
    time: one.createTime,
    words: [...places.map(warehouseNameOf), providerOf(counterOf(one))],
  }
}

/** All tasks of a user, the newest first. */
export const tasksOf = (user: User): Listed[] =>
  [
    ...collections.all().flatMap(ofCollection),
    ...transfers.all().flatMap(ofTransfer),
    ...stockTakes.all().map(ofStockTake),
  ]
    .filter(({ userId }) => userId === user.id)
    .sort((a, b) => b.time - a.time)

/** Whether the task is from the last three months, the default period of the lists. */
export function recent({ time }: Pick<Listed, 'time'>): boolean {
  // Starts at midnight, so the first day counts in full: on 15 May at 14:30 the period begins on
  // 15 February at 00:00.
  const first = new Date(now())
  first.setHours(0, 0, 0, 0)
  first.setMonth(first.getMonth() - 3)
  return time >= +first
}

/** Whether a time is between two days such as "2027-01-05", both included. */
export function between(time: number, first?: string, last?: string): boolean {
  // With `T00:00` the day is read in local time; a bare date would be read as UTC.
  const from = first ? +new Date(`${first}T00:00`) : 0
  // The end is the midnight after the last day and is itself excluded: for "2027-01-05", 23:59 on
  // that day is inside and 00:00 on the 6th is not.
  const to = last ? +new Date(`${last}T00:00`) + DAY : Infinity
  // Written with negations so that an unreadable day, which becomes `NaN`, sets no limit instead
  // of excluding everything.
  return !(time < from) && !(time >= to)
}
