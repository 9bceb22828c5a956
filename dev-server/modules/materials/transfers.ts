import type { Dispatched, Received } from '../../../src/api/records/material'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { leadsTo } from '../../news'
import { refuse } from '../../on'
import { collection } from '../../store'
import type { User } from '../../who'
import { storedFiles } from '../files'
import { tell } from '../notices/messages'
import { isNobodys, isOpen, nextCode, orders } from '../orders/model'
import { whenMoved } from '../orders/moves'
import { protectUploads } from '../people/safe'
import { toReceiver, toSender } from './news'
import { modelOf } from './range'
import {
  bring,
  checkFree,
  freeAt,
  promised,
  stockAt,
  take,
  warehouseNameOf,
  warehouses,
  workerAt,
  type Amount,
} from './stock'

/** What the sender or the receiver has done. */
interface Done {
  time: number
  remark: string
  /** File codes. */
  files: string[]
}

/** A transfer of products between two places. Sender and receiver use the same document. */
export interface Transfer {
  allocationId: string
  projectCode: string
  reason: string
  /** The order to whose site it belongs, if one has requested it. */
  orderCode?: string
  from: string
  to: string
  /**
   * For a site: the person who was asked first, and after the action the one who has done it. Until then use `atEnd`.
   */
  senderId: string
  receiverId: string
  /** The serial numbers are added when the products are packed. */
  lines: (Amount & { serials?: string[] })[]
  createTime: number
  out: (Done & { logisticType: number; logisticNumber: string; outTime: string }) | null
  in: (Done & { signFile: string }) | null
}

export const transfers = collection<Transfer>('materialTransfers', 'allocationId')

/** Nothing is sent for an order that was cancelled, so its changes matter to the warehouse. */
leadsTo.push((text) =>
  orders.get(text)
    ? transfers
        .filter((one) => one.orderCode === text && !one.out)
        .map(({ from }) => warehouses.get(from)?.warehouseId)
    : [],
)

/** The ways of transport, with numbers from 1. */
export const CARRIERS = ['快递', '物流', '货拉拉']

promised((place) =>
  transfers
    .filter((one) => one.from === place && !one.out && !isStopped(one))
    .map(({ allocationId, lines }) => ({ document: allocationId, lines })),
)

type NewTransfer = Omit<Transfer, 'allocationId' | 'createTime' | 'out' | 'in'>

export function raise(given: NewTransfer): Transfer {
  checkFree(freeAt(given.from), given.lines)
  const one = transfers.add({
    ...given,
    allocationId: nextCode('DB'),
    createTime: now(),
    out: null,
    in: null,
  })
  const sender = atEnd(one, true)
  if (sender !== atEnd(one, false))
    toSender(sender, one.allocationId, '物资调拨', `请将产品调往：${warehouseNameOf(one.to)}`)
  return one
}

/** The responsible person for one side: the warehouse's manager, or the present engineer at the site. */
export const atEnd = (one: Transfer, isOut: boolean): string => {
  const [place, asked, done] = isOut ? [one.from, one.senderId, one.out] : [one.to, one.receiverId, one.in]
  return done ? asked : (warehouses.get(place)?.managerId ?? workerAt(place, one.orderCode) ?? asked)
}

/**
 * Whether the transfer can't continue: the order of its destination was cancelled, or there is nothing left to send.
 */
export function isStopped({ to, out, orderCode, lines }: Transfer): boolean {
  if (!lines.length) return true
  if (out || warehouses.get(to)) return false
  if (orderCode) return isNobodys(orders.get(orderCode)!)
  const there = orders.filter(({ networkNo }) => networkNo === to)
  return !!there.length && isNobodys(there.at(-1)!) && !there.some((one) => isOpen(one) && !isNobodys(one))
}

/**
 * Reduces transfers after a stock-take has found fewer products than were to be sent. The newest transfers are reduced
 * first, and their senders are told.
 */
export function fitToStock(place: string): void {
  const waiting = transfers.filter((one) => one.from === place && !one.out && !isStopped(one)).reverse()
  const stock = stockAt(place)
  const asked = (materialNo: string) =>
    waiting
      .flatMap(({ lines }) => lines)
      .reduce((sum, one) => sum + (one.materialNo === materialNo ? one.count : 0), 0)
  for (const one of waiting) {
    const changed = one.lines.flatMap((line) => {
      const over = asked(line.materialNo) - Math.max(0, stock.get(line.materialNo)?.left ?? 0)
      if (over <= 0) return []
      line.count = Math.max(0, line.count - over)
      return `${modelOf(line.materialNo)!.productModel}改为${line.count}件`
    })
    if (!changed.length) continue
    one.lines = one.lines.filter(({ count }) => count > 0)
    const [sender, counted] = [atEnd(one, true), `${warehouseNameOf(place)}盘点后，`]
    const target = warehouseNameOf(one.to)
    if (one.lines.length)
      toSender(sender, one.allocationId, '物资调拨', `${counted}调往${target}的${changed.join('，')}`)
    // The notice doesn't open the transfer, since that is over.
    else tell(sender, { title: '物资调拨', content: `${counted}没有可调往${target}的产品了，无需再发货` })
  }
}

/** The engineer hears that he needn't go to the site any more, but a parcel for it still arrives there. */
whenMoved('cancel', ({ order }) => {
  for (const one of transfers.filter(({ orderCode, out }) => orderCode === order.orderCode && !!out)) {
    if (one.in || warehouses.get(one.to)) continue
    const content = `${warehouseNameOf(one.to)}的订单已作废，但从${warehouseNameOf(one.from)}调拨的产品已发出，仍请签收`
    toReceiver(atEnd(one, false), one.allocationId, '物资调拨', content)
  }
})

export function transferFor(user: User, id: unknown, isOut: boolean): Transfer {
  const one = transfers.get(String(id))
  if (!one || (!isOut && !one.out)) refuse('调拨单不存在')
  if (atEnd(one, isOut) !== user.id) refuse('您不是该调拨单的经办人')
  return one
}

function checkFiles(files: string[], none: string): void {
  if (!files.length) refuse(none)
  if (files.some((code) => !storedFiles.get(code))) refuse('照片文件不存在，请重新上传')
}

export function dispatch(one: Transfer, given: Dispatched): void {
  if (one.out) refuse('该调拨单已发货，不能再次提交')
  if (!one.lines.length) refuse('盘点后没有可调拨的产品，无需调拨')
  if (isStopped(one)) refuse('现场的订单已作废或改派，无需调拨')
  checkFiles(given.fileList, '请上传打包照片')
  const { logisticType, remark } = given
  const logisticNumber = given.logisticNumber.trim()
  if (!CARRIERS[logisticType - 1]) refuse('请选择配送方式')
  if (!logisticNumber) refuse('请选择物流单号')
  const asked = logisticType > 1
  if (asked && Number.isNaN(+new Date(given.outTime || 'none'))) refuse('请选择调出时间')
  // Others may not have collected their reserved products yet, so only the real stock counts here.
  const there = new Map([...stockAt(one.from)].map(([materialNo, { left }]) => [materialNo, left]))
  checkFree(there, one.lines, '请联系项目经理')
  for (const line of one.lines) line.serials = take(one.from, line)
  const time = now()
  const outTime = asked ? given.outTime : date(time, 'yyyy-MM-dd hh:mm')
  one.senderId = atEnd(one, true)
  one.out = { time, remark, files: given.fileList, logisticType, logisticNumber, outTime }
  toReceiver(
    atEnd(one, false),
    one.allocationId,
    '物资调拨',
    `请签收从${warehouseNameOf(one.from)}调拨的产品`,
  )
}

export function receive(one: Transfer, { fileList, signFile, remark }: Received): void {
  if (one.in) refuse('该调拨单已签收，不能再次提交')
  checkFiles(fileList, '请上传签收照片')
  if (!storedFiles.get(signFile)) refuse('请上传电子签名')
  one.receiverId = atEnd(one, false)
  protectUploads(one.receiverId, signFile)
  for (const line of one.lines) bring(one.to, line, line.serials ?? [], one.orderCode)
  one.in = { time: now(), remark, files: fileList, signFile }
  const sender = atEnd(one, true)
  if (sender !== atEnd(one, false))
    toSender(sender, one.allocationId, '物资调拨', `${warehouseNameOf(one.to)}已签收您调出的产品`)
}
