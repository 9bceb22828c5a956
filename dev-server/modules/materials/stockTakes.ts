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
  /** The number in the books at the time of the counting. */
  expected: number
  counted: number | null
}

/** A stock-take: somebody counts products at sites or in a warehouse. */
export interface Counting {
  feedbackId: string
  inventoryName: string
  projectCode: string
  creator: string
  /** The person who was asked first; after the approval, the one who has counted. Until then use `counterOf`. */
  userId: string
  /** The order to whose site it belongs, if one has requested it. */
  orderCode?: string
  /** The warehouse, whose manager counts; empty for sites. */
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

/** Creates a stock-take for all products at these places, or for at most `most` of them. */
export function requestCount(given: NewCounting, places: string[], most = Infinity): Counting {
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
/** The responsible person: the warehouse's manager, or the present engineer at the site. */
export const counterOf = ({ warehouseId, userId, feedbackState, rows, orderCode }: Counting): string =>
  feedbackState === STOCK_TAKE.accepted
    ? userId
    : (warehouses.get(warehouseId)?.managerId ?? workerAt(rows[0]!.place, orderCode) ?? userId)

export function stockTakeFor(user: User, id: unknown): Counting {
  const one = stockTakes.get(String(id)) ?? refuse('盘点单不存在')
  if (counterOf(one) !== user.id) refuse('您不是该盘点单的反馈人')
  return one
}

/** The numbers in the books; after the counting, those of that time. */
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

/** Approves or returns a stock-take. An approved one corrects the books; movements since the counting are kept. */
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
