import { STOCK_TAKE, type StockTakeFeedback, type StockTakeState } from '../../../src/api/records/material'
import { now } from '../../clock'
import { refuse } from '../../on'
import { collection } from '../../store'
import type { User } from '../../who'
import { storedFiles } from '../files'
import { nextCode } from '../orders/model'
import { ofStockTake } from './news'
import { book, stockAt, warehouses, workerAt } from './stock'
import { fitToStock } from './transfers'

interface Row {
  id: string
  place: string
  materialNo: string
  /** What the books said when it was counted. */
  expected: number
  counted: number | null
}

/** Somebody counts what is left of some products, at sites or in a warehouse. */
export interface Counting {
  feedbackId: string
  inventoryName: string
  projectCode: string
  creator: string
  /** Who was asked first, and once it is accepted, who has counted; else ask `counterOf`. */
  userId: string
  /** At whose site, where one order asks for it. */
  orderCode?: string
  /** Where its own manager counts; empty at sites. */
  warehouseId: string
  createTime: number
  lastTime: number
  feedbackState: StockTakeState
  feedbackTime: number
  auditTime: number
  rejectReason: string
  remark: string
  files: string[]
  rows: Row[]
}

export const stockTakes = collection<Counting>('materialStockTakes', 'feedbackId')

type NewCounting = Pick<
  Counting,
  'inventoryName' | 'projectCode' | 'creator' | 'userId' | 'warehouseId' | 'lastTime' | 'orderCode'
>

/** Of everything that lies at these places, or of some of it. */
export function askCount(given: NewCounting, places: string[], most = Infinity): Counting {
  const feedbackId = nextCode('PD')
  const rows = places.flatMap((place) =>
    [...stockAt(place)]
      .filter(([, { left }]) => left > 0)
      .slice(0, most)
      .map(([materialNo, { left }], index) => ({
        id: `${feedbackId}-${place}-${index + 1}`,
        place,
        materialNo,
        expected: left,
        counted: null,
      })),
  )
  if (!rows.length) refuse('没有可盘点的产品')
  const one = stockTakes.add({
    ...given,
    feedbackId,
    createTime: now(),
    feedbackState: STOCK_TAKE.toCount,
    feedbackTime: 0,
    auditTime: 0,
    rejectReason: '',
    remark: '',
    files: [],
    rows,
  })
  ofStockTake(counterOf(one), feedbackId, '物资盘点', `${one.inventoryName}等待您反馈`)
  return one
}

const isOpen = ({ feedbackState }: Counting) =>
  feedbackState === STOCK_TAKE.toCount || feedbackState === STOCK_TAKE.rejected
/** Whose it is: a warehouse's manager, or who works at the site by now. */
export const counterOf = ({ warehouseId, userId, feedbackState, rows, orderCode }: Counting): string =>
  feedbackState === STOCK_TAKE.accepted
    ? userId
    : (warehouses.get(warehouseId)?.managerId ?? workerAt(rows[0]!.place, orderCode) ?? userId)

export function stockTakeFor(user: User, id: unknown): Counting {
  const one = stockTakes.get(String(id)) ?? refuse('盘点单不存在')
  if (counterOf(one) !== user.id) refuse('您不是该盘点单的反馈人')
  return one
}

/** What the books say now; once it was counted, what they said then. */
export function expectedOf(one: Counting): Map<string, number> {
  if (!isOpen(one)) return new Map(one.rows.map(({ id, expected }) => [id, expected]))
  const stock = new Map(
    [...new Set(one.rows.map(({ place }) => place))].map((place) => [place, stockAt(place)]),
  )
  return new Map(
    one.rows.map(({ id, place, materialNo }) => [
      id,
      Math.max(0, stock.get(place)!.get(materialNo)?.left ?? 0),
    ]),
  )
}

export function feedBack(one: Counting, given: StockTakeFeedback): void {
  if (!isOpen(one))
    refuse(
      one.feedbackState === STOCK_TAKE.accepted ? '该盘点已结束，不能再次提交' : '该盘点已反馈，正在等待审核',
    )
  const counts = new Map(given.detailList.map(({ detailId, remainingCount }) => [detailId, remainingCount]))
  if (one.rows.some(({ id }) => !counts.has(id))) refuse('还有产品没有盘点，请填写完整后提交')
  if ([...counts.values()].some((count) => !Number.isInteger(count) || count < 0)) refuse('剩余数量有误')
  if (given.fileList.some((code) => !storedFiles.get(code))) refuse('照片文件不存在，请重新上传')
  const expected = expectedOf(one)
  for (const row of one.rows) {
    row.expected = expected.get(row.id)!
    row.counted = counts.get(row.id)!
  }
  one.remark = given.remark
  one.files = given.fileList
  one.feedbackTime = now()
  one.feedbackState = STOCK_TAKE.toAudit
}

/** What was found corrects the books; what has come or gone since the counting stays. */
export function audit(one: Counting, accepted: boolean, reason = ''): void {
  if (one.feedbackState !== STOCK_TAKE.toAudit) refuse('该盘点没有待审核的反馈')
  one.auditTime = now()
  one.userId = counterOf(one)
  one.rejectReason = accepted ? '' : reason
  one.feedbackState = accepted ? STOCK_TAKE.accepted : STOCK_TAKE.rejected
  const verdict = accepted ? '已审核通过' : `被驳回：${reason}`
  ofStockTake(counterOf(one), one.feedbackId, '物资盘点', `${one.inventoryName}${verdict}`)
  if (!accepted) return
  for (const { place, materialNo, counted, expected } of one.rows) {
    const left = stockAt(place).get(materialNo)?.left ?? 0
    book(place, materialNo, Math.max(counted! - expected, -left))
  }
  for (const place of new Set(one.rows.map((row) => row.place))) fitToStock(place)
}
