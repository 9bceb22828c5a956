/** Requests of engineers to collect products for a site. */
import { AUDIT, type AuditState, type SubmittedCollection } from '../../../src/api/records/material'
import { now } from '../../clock'
import { leadsTo } from '../../news'
import { refuse } from '../../on'
import { collection } from '../../store'
import type { User } from '../../who'
import { storedFiles } from '../files'
import { library } from '../goods/library'
import { isNobodys, nextCode, orders, siteOf, type Order } from '../orders/model'
import { isMember, leaderOf, workOrdersOf } from '../workorders/model'
import { ofCollection } from './news'
import { modelOf } from './range'
import {
  book,
  bring,
  checkFree,
  freeAt,
  isTaken,
  promised,
  take,
  warehouses,
  whereIs,
  type Amount,
} from './stock'

interface Line extends Amount {
  /** For a single device; `count` is then 1. */
  serialNo?: string
  fileId?: string
  /** The available number at the time of the submission. */
  free: number
}

/** Products that an engineer collects for the site of his order. */
export interface Collected {
  collectionId: string
  orderCode: string
  /**
   * The engineer who was asked first; after the approval, the one who has collected them. Until then use `engineerOf`.
   */
  engineerId: string
  /** Who has submitted it: the engineer, or a colleague on the same order. */
  by?: string
  /** Empty if the products are taken from the site's own stock. */
  warehouseId: string
  auditState: AuditState
  createTime: number
  submitTime: number
  auditTime: number
  rejectRemark: string
  lines: Line[]
}

export const collections = collection<Collected>('materialCollections', 'collectionId')

leadsTo.push((text) =>
  orders.get(text)
    ? collections.filter(({ orderCode }) => orderCode === text).map(({ warehouseId }) => warehouseId)
    : [],
)

const sourceOf = ({ warehouseId, orderCode }: Collected): string =>
  warehouseId || orders.get(orderCode)!.networkNo
export const isEditable = ({ auditState }: Collected) =>
  auditState === AUDIT.open || auditState === AUDIT.rejected
export const countOf = ({ lines }: Pick<Collected, 'lines'>) =>
  lines.reduce((sum, { count }) => sum + count, 0)
/** The responsible engineer. If the order gets another engineer, he takes over. */
export const engineerOf = ({ auditState, orderCode, engineerId }: Collected): string =>
  auditState === AUDIT.passed ? engineerId : (leaderOf(orderCode) ?? engineerId)
/** Whether the products aren't needed any more. */
export const isOff = ({ auditState, orderCode }: Collected): boolean =>
  auditState !== AUDIT.passed && isNobodys(orders.get(orderCode)!)
export const collectionOf = ({ orderCode }: Order) => collections.find((one) => one.orderCode === orderCode)

const waitingAt = (place: string) =>
  collections.filter((one) => one.auditState === AUDIT.waiting && one.warehouseId === place && !isOff(one))
promised((place) => waitingAt(place).map(({ collectionId, lines }) => ({ document: collectionId, lines })))

export function askCollection(order: Order, engineerId: string, warehouseId = ''): Collected {
  const { orderCode } = order
  const one = collections.add({
    collectionId: nextCode('LY'),
    orderCode,
    engineerId,
    warehouseId,
    auditState: AUDIT.open,
    createTime: now(),
    submitTime: 0,
    auditTime: 0,
    rejectRemark: '',
    lines: [],
  })
  ofCollection(engineerId, one.collectionId, '物资领用', `请为${siteOf(order).networkName}领用物资`)
  return one
}

/** Whether the user can collect them: he is the responsible engineer, or works on the order with him. */
export const collects = (one: Collected, user: User): boolean =>
  engineerOf(one) === user.id || workOrdersOf(one.orderCode).some((work) => isMember(work, user.id))
export const approves = (one: Collected, user: User): boolean =>
  !!one.warehouseId && warehouses.get(one.warehouseId)?.managerId === user.id

export function collectionFor(user: User, id: unknown): Collected {
  const one = collections.get(String(id)) ?? refuse('领用单不存在')
  if (!collects(one, user) && !approves(one, user)) refuse('您没有查看该领用单的权限')
  return one
}

const STANDS: Record<AuditState, string> = {
  [AUDIT.open]: '待处理',
  [AUDIT.waiting]: '已提交，正在等待审批',
  [AUDIT.rejected]: '已被驳回',
  [AUDIT.passed]: '已审批通过',
}
const standsOf = (one: Collected) =>
  one.auditState === AUDIT.passed && !one.warehouseId ? '已完成领用' : STANDS[one.auditState]

/** Finds a device that is available at the source of the collection. */
export function deviceFor(one: Collected, serialNo: string): string {
  const sold = library.get(serialNo) ?? refuse('序列号不存在，请核对后重试')
  if (whereIs(serialNo) !== sourceOf(one))
    refuse(`该产品不在${one.warehouseId ? '领用仓库' : '本网点'}的库存中`)
  if (isTaken(sourceOf(one), serialNo, one.collectionId)) refuse('该产品已被其他领用单领用')
  if (!freeFor(one, sold.sapCode)) refuse(`${sold.productModel}现在只剩0件，不能领用`)
  return sold.sapCode
}

/** A device in both lists counts only once. */
function linesOf(one: Collected, { detailList, scanList = [] }: SubmittedCollection): Omit<Line, 'free'>[] {
  const devices = new Map<string, Omit<Line, 'free'>>()
  const listed = detailList.filter(({ productSerialNum }) => !productSerialNum)
  for (const { productSerialNum: serialNo, thisCount } of [...detailList, ...scanList]) {
    if (!serialNo || thisCount === 0) continue
    if (thisCount !== 1) refuse(`序列号${serialNo}只对应一件产品`)
    devices.set(serialNo, { materialNo: deviceFor(one, serialNo), count: 1, serialNo })
  }
  const models = listed
    .filter(({ thisCount }) => thisCount !== 0)
    .map(({ materialNo, thisCount, fileId }) => {
      const model = modelOf(materialNo) ?? refuse('产品型号不存在')
      if (!Number.isInteger(thisCount) || thisCount < 0) refuse(`${model.productModel}的领用数量有误`)
      if (fileId && !storedFiles.get(fileId)) refuse('照片文件不存在，请重新上传')
      return { materialNo, count: thisCount, ...(fileId && { fileId }) }
    })
  return [...models, ...devices.values()]
}

const checkOn = (one: Collected): void => void (isOff(one) && refuse('订单已作废或改派，无需领用物资'))

export function submit(one: Collected, by: string, given: SubmittedCollection): void {
  checkOn(one)
  if (!isEditable(one)) refuse(`领用单${standsOf(one)}，不能再次提交`)
  const lines = linesOf(one, given)
  checkFree(freeAt(sourceOf(one), one.collectionId), lines)
  const free = new Map(lines.map(({ materialNo }) => [materialNo, freeFor(one, materialNo)]))
  one.lines = lines.map((line) => ({ ...line, free: free.get(line.materialNo)! }))
  one.by = by
  one.submitTime = now()
  one.rejectRemark = ''
  one.auditState = AUDIT.waiting
  if (!one.warehouseId) return pass(one)
  const site = siteOf(orders.get(one.orderCode)!).networkName
  const { managerId } = warehouses.get(one.warehouseId)!
  ofCollection(managerId, one.collectionId, '领用审批', `${site}的物资领用等待您审批`, true)
}

const freeFor = (one: Collected, materialNo: string) =>
  freeAt(sourceOf(one), one.collectionId).get(materialNo) ?? 0

export function judge(one: Collected, passed: boolean, reason = ''): void {
  if (one.auditState !== AUDIT.waiting) refuse(`领用单${standsOf(one)}`)
  checkOn(one)
  if (passed) pass(one)
  else {
    one.auditState = AUDIT.rejected
    one.auditTime = now()
    one.rejectRemark = reason.trim()
  }
  const site = siteOf(orders.get(one.orderCode)!).networkName
  const verdict = passed ? '已审批通过' : `被驳回${one.rejectRemark && `：${one.rejectRemark}`}`
  for (const id of new Set([engineerOf(one), one.by!]))
    ofCollection(id, one.collectionId, '物资领用', `${site}的物资领用${verdict}`)
}

/**
 * What a collection can still get. If a stock-take has found fewer products than were requested, the warehouse's
 * manager decides who gets them. So what others wait for counts only as long as this collection can be changed.
 */
export function freeTo(one: Collected): Map<string, number> {
  const rivals = isEditable(one) ? [] : waitingAt(one.warehouseId).map(({ collectionId }) => collectionId)
  return freeAt(sourceOf(one), one.collectionId, ...rivals)
}

/** Approves a collection. Products from a warehouse move to the site; those of the site stay on its list. */
function pass(one: Collected): void {
  const { warehouseId, orderCode, lines } = one
  if (warehouseId) checkFree(freeTo(one), lines, '请驳回，由领用人修改数量')
  for (const line of lines) {
    const serials = line.serialNo ? [line.serialNo] : undefined
    if (warehouseId)
      bring(orders.get(orderCode)!.networkNo, line, take(warehouseId, line, serials), orderCode)
    else book(sourceOf(one), line.materialNo, -line.count, serials)
  }
  one.engineerId = engineerOf(one)
  one.auditState = AUDIT.passed
  one.auditTime = now()
}
