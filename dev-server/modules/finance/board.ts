/** The statistics of a provider's orders for some months. The exported files contain the single orders. */
import { exportExcel, exportExcelLog, getDataBoardDetail } from '../../../src/api/finance'
import { EXPORTS, type Board, type BoardQuery } from '../../../src/api/records/finance'
import { ORDER, RUNNING, WORK } from '../../../src/api/records/states'
import { date } from '../../../src/lib/date'
import { plus, sum } from '../../../src/lib/decimal'
import { HOUR } from '../../../src/lib/time'
import { now } from '../../clock'
import { on, page, refuse } from '../../on'
import { collection } from '../../store'
import { employerOf, users, type Role, type User } from '../../who'
import { downloadAddress, madeFile } from '../files'
import { policies, priceOf } from '../insurance/policies'
import { dues, type Due } from '../orders/costs'
import { FINES, fines } from '../orders/fines'
import { since } from '../orders/lists'
import { orders, projectOf, siteOf, stateName, type Order } from '../orders/model'
import { workOrders } from '../workorders/model'
import { allSettled, isPaid, mayRead, settlements } from './model'

/**
 * Counted with both ends: January to December is allowed, January to the next January is not.
 */
const MOST_MONTHS = 12

/**
 * `months` are texts like "2024-03" in calendar order, and `holds` tells whether a time falls into
 * one of them.
 */
interface Span {
  months: string[]
  holds: (time: number) => boolean
}

/** A period of whole months. */
function spanOf({ createTimeStart, createTimeEnd }: BoardQuery): Span {
  // Months become consecutive numbers, so that spans across a new year are simple differences:
  // "2024-03" is 2024 * 12 + 3 - 1 = 24290.
  const [from, to] = [createTimeStart, createTimeEnd].map((month) => {
    const [year = 0, number = 0] = month.split('-').map(Number)
    return year * 12 + number - 1
  }) as [number, number]
  // Written as a negation so that it also refuses months that aren't numbers: a comparison with
  // NaN is false, and `from > to` would let them through.
  if (!(from <= to)) refuse('开始时间不能晚于结束时间')
  if (to - from >= MOST_MONTHS) refuse(`时间跨度不能超过${MOST_MONTHS}个月`)
  const months = Array.from({ length: to - from + 1 }, (_, index) => {
    // The way back: 24290 / 12 rounds down to 2024, and the remainder 2 plus 1 is month 3. The
    // padding is needed because `holds` compares texts.
    const [year, month] = [Math.floor((from + index) / 12), ((from + index) % 12) + 1]
    return `${year}-${String(month).padStart(2, '0')}`
  })
  return { months, holds: (time) => months.includes(date(time, 'yyyy-MM')) }
}

/**
 * The stages of the money: work still running, ended but not in a settlement, in a settlement that
 * isn't paid, and paid.
 */
type Progress = 'executing' | 'completed' | 'settling' | 'settled'

/**
 * One entry of the statistics. An order has one entry for itself and one more for each of its
 * later price changes, so the number of entries isn't the number of orders; code that counts
 * orders has to leave out those with `isLater`.
 */
interface Counted {
  order: Order
  time: number
  progress: Progress
  engineerId: string
  amount: number
  /** A price change after the invoice, which is settled separately. */
  isLater?: boolean
}

/** The orders that the provider got in these months, each in one of four stages. */
function countedIn(supplierId: string, { holds }: Span): Counted[] {
  const settled = allSettled()
  // Void work orders are skipped, so a cancelled assignment doesn't name the engineer. If several
  // others exist for an order, the last one in the collection wins.
  const engineers = new Map(
    workOrders
      .filter(({ workStatus }) => workStatus !== WORK.void)
      .map(({ orderCode, operatorId }) => [orderCode, operatorId]),
  )
  // An order that has ended without a settlement, as projects do, counts as not settled.
  const progressOf = ({ orderStatus, orderCode }: Order): Progress =>
    RUNNING.includes(orderStatus)
      ? 'executing'
      : !settled.has(orderCode)
        ? 'completed'
        : orderStatus === ORDER.done
          ? 'settled'
          : 'settling'
  const later = dues.filter((one) => one.supplierId === supplierId)
  // A price change has its own stage, independent of its order's. The `!` relies on a settlement
  // record existing for any number that a due carries.
  const progressOfDue = ({ settlementNo }: Due): Progress =>
    !settlementNo ? 'completed' : isPaid(settlements.get(settlementNo)!) ? 'settled' : 'settling'
  return orders
    .filter((one) => one.supplierId === supplierId && one.orderStatus !== ORDER.void)
    .flatMap((order): Counted[] => {
      const own = later.filter(({ orderCode }) => orderCode === order.orderCode)
      // The later changes are taken out of the order's amount because they get their own entries.
      // A `dispatchCost` of 500 with a change of 80 gives entries of 420 and 80, so the total
      // remains 500 and nothing is counted twice.
      const counted = {
        order,
        time: since(order, ORDER.offered) ?? order.createTime,
        progress: progressOf(order),
        engineerId: engineers.get(order.orderCode) ?? '',
        amount: own.reduce((rest, { amount }) => plus(rest, -amount), order.dispatchCost),
      }
      // The copy keeps the order's time, so a price change counts in the month in which the order
      // was offered, not in the month of the change. Spreading first lets the three values below
      // replace the order's.
      const apart = (due: Due) => ({
        ...counted,
        progress: progressOfDue(due),
        amount: due.amount,
        isLater: true,
      })
      return [counted, ...own.map(apart)]
    })
    .filter(({ time }) => holds(time))
}

/**
 * The fallback gives a plain 0 when `sum` has no result.
 */
const amountOf = (all: Counted[]) => sum(all.map(({ amount }) => amount)) ?? 0
/** Colleagues with the same name are distinguished by the last digits of their phone numbers. */
function nameOf(engineerId: string): string {
  // Orders without a work order have the id '' and are shown as not assigned, as are ids that no
  // user has.
  const one = users.get(engineerId)
  if (!one) return '未派工'
  const hasTwin = users.find(
    (other) => other.id !== one.id && other.name === one.name && employerOf(other) === employerOf(one),
  )
  return hasTwin ? `${one.name} ${one.phone.slice(-4)}` : one.name
}

/** The share of orders with a positive result, as "96.5%". Orders without a result aren't counted. */
function rate(all: Order[], judge: (order: Order) => boolean | undefined): string {
  // `false` has to stay in the list and only `undefined` may go: of five orders with three good,
  // one bad and one open result, four are judged, which gives "75.0%". Without any result the text
  // is empty rather than "0.0%".
  const judged = all.map(judge).filter((one) => one !== undefined)
  return judged.length ? `${((judged.filter(Boolean).length / judged.length) * 100).toFixed(1)}%` : ''
}

/**
 * The given keys come first, with empty groups, so a month without orders still appears and the
 * months keep their order, since a Map remembers the order of insertion. Without keys, groups come
 * in the order in which they are first met.
 */
const grouped = (all: Counted[], keyOf: (one: Counted) => string, keys: string[] = []) => {
  const groups = new Map<string, Counted[]>(keys.map((key) => [key, []]))
  for (const one of all) groups.set(keyOf(one), [...(groups.get(keyOf(one)) ?? []), one])
  return [...groups]
}

/**
 * Fines are chosen by their order, not by their own date: a fine imposed later still belongs to
 * the months in which its order was offered.
 */
const finesIn = (all: Counted[]) => {
  const codes = new Set(all.map(({ order }) => order.orderCode))
  return fines.filter(({ orderCode }) => codes.has(orderCode))
}

/**
 * Policies, in contrast to fines, are chosen by their own time.
 */
const insuredIn = (supplierId: string, { holds }: Span) =>
  policies.filter((one) => one.supplierId === supplierId && holds(one.time))

/**
 * Sums up one set of entries in several ways: by month or engineer for the list, by stage for the
 * amounts, and by order for the rates. The four stage amounts add up to `allAssignAmount`, because
 * an entry has exactly one stage. Access isn't checked here, so callers have to do that first.
 */
export function boardOf(user: User, asked: BoardQuery & { groupType: unknown }): Board {
  const span = spanOf(asked)
  const all = countedIn(user.supplierId, span)
  const byPerson = Number(asked.groupType) === 2
  // Engineers are sorted by their number of entries, the largest first, and price changes count in
  // that. Months keep the order of the span.
  const groups = byPerson
    ? grouped(all, ({ engineerId }) => engineerId).sort((a, b) => b[1].length - a[1].length)
    : grouped(all, ({ time }) => date(time, 'yyyy-MM'), span.months)
  const amountAt = (progress: Progress) => amountOf(all.filter((one) => one.progress === progress))
  const taken = finesIn(all)
  const takenFor = (kind: keyof typeof FINES) =>
    taken.filter((one) => one.kind === kind).reduce((whole, { amount }) => plus(whole, amount), 0)
  // Without the later price changes, since otherwise an order with one would be judged twice in
  // the rates.
  const given = all.filter(({ isLater }) => !isLater).map(({ order }) => order)
  return {
    workOrderVOList: groups.map(([key, of]) => {
      // The numbers count orders, while the cost sums up the whole group including price changes:
      // the order of 420 with its change of 80 shows as one order costing 500. Everything that is
      // no longer running counts as done.
      const each = of.filter(({ isLater }) => !isLater)
      const doing = each.filter(({ progress }) => progress === 'executing').length
      return {
        dateTime: byPerson ? '' : `${Number(key.slice(5))}月/${key.slice(0, 4)}`,
        operatorName: byPerson ? nameOf(key) : '',
        doingNum: doing,
        doneNum: each.length - doing,
        dispatchCost: amountOf(of),
      }
    }),
    allAssignAmount: amountOf(all),
    executingAmount: amountAt('executing'),
    completedAmount: amountAt('completed'),
    settlementAmount: amountAt('settling'),
    settledAmount: amountAt('settled'),
    processDeductMoney: takenFor('rules'),
    exceptionDeductMoney: takenFor('order'),
    complaintDeductionMoney: takenFor('complaint'),
    policyMoney: sum(insuredIn(user.supplierId, span).map(priceOf)) ?? 0,
    timelyAppointmentRate: rate(given, ({ confirmVisitTime, needVisitTime }) =>
      confirmVisitTime && needVisitTime ? confirmVisitTime <= needVisitTime + 24 * HOUR : undefined,
    ),
    timelyVisitRate: rate(given, ({ confirmVisitTime, road }) => {
      // The first arrival decides. It is in time up to half an hour after the confirmed visit;
      // orders without an arrival or a confirmed time aren't judged.
      const there = road.find(({ state }) => state === ORDER.working)?.time
      return there && confirmVisitTime ? there <= confirmVisitTime + HOUR / 2 : undefined
    }),
    qualityPassRate: rate(given, ({ road }) => {
      // Work passes if it reached this state exactly once and was never sent back for rectifying.
      // Orders that haven't reached it are left out of the rate.
      const handedIn = road.filter(({ state }) => state === ORDER.branchAccepts).length
      return handedIn ? handedIn === 1 && !road.some(({ state }) => state === ORDER.rectifying) : undefined
    }),
  }
}

on(getDataBoardDetail, ({ data, user, role }) => {
  if (!mayRead(user, role)) refuse('仅服务商管理员可以查看财经数据')
  return boardOf(user, data)
})

// ---- Exported files ----

interface Exported {
  id: string
  userId: string
  supplierId: string
  time: number
  fileName: string
  attachCode: string
}
const exported = collection<Exported>('exports')

/**
 * The first row holds the headings. Amounts stay numbers.
 */
type Table = (string | number)[][]

/**
 * A price change has its own row, marked 变更款 instead of the order's state, so the rows of an order
 * add up to its full cost.
 */
const ordersTable = (all: Counted[]): Table => [
  ['派单时间', '服务单号', '项目名称', '网点名称', '任务类型', '执行人', '状态', '金额（元）'],
  ...all.map(({ order, time, engineerId, amount, isLater }) => [
    date(time),
    order.orderCode,
    projectOf(order).projectName,
    siteOf(order).networkName,
    order.taskName,
    nameOf(engineerId),
    isLater ? '变更款' : stateName(order),
    amount,
  ]),
]

/**
 * The `!` holds because `finesIn` returns just fines whose orders are among the entries, and these
 * were built from `orders`.
 */
const finesTable = (all: Counted[], kind: keyof typeof FINES): Table => [
  ['扣款时间', '服务单号', '项目名称', '扣款原因', '扣款金额（元）'],
  ...finesIn(all)
    .filter((one) => one.kind === kind)
    .map(({ time, orderCode, reason, amount }) => [
      date(time),
      orderCode,
      projectOf(orders.get(orderCode)!).projectName,
      reason,
      amount,
    ]),
]

/**
 * Uses the same selection as `policyMoney` on the board, so the fees listed here add up to that
 * figure.
 */
const insuredTable = (supplierId: string, span: Span): Table => [
  ['投保时间', '被保人', '保障开始', '保障结束', '工单号', '保险费（元）'],
  ...insuredIn(supplierId, span).map((one) => [
    date(one.time),
    nameOf(one.engineerId),
    date(one.start, 'yyyy-MM-dd'),
    date(one.end, 'yyyy-MM-dd'),
    one.workOrderCode,
    priceOf(one),
  ]),
]

function tableOf(type: keyof typeof EXPORTS, all: Counted[], supplierId: string, span: Span): Table {
  // Price changes are sorted by their own stage, so an order and its change may land in different
  // files.
  const at = (progress: Progress) => ordersTable(all.filter((one) => one.progress === progress))
  // The tables are functions, so that only the requested one is built. Mind that 30 is the
  // settling stage and 40 the completed one, which isn't the order of the stages.
  return {
    10: () => ordersTable(all),
    20: () => at('executing'),
    30: () => at('settling'),
    40: () => at('completed'),
    50: () => at('settled'),
    60: () => finesTable(all, 'rules'),
    70: () => finesTable(all, 'order'),
    80: () => finesTable(all, 'complaint'),
    90: () => insuredTable(supplierId, span),
  }[type]()
}

on(exportExcel, ({ data, user, role }) => {
  if (!mayRead(user, role)) refuse('仅服务商管理员可以导出财经数据')
  // Filtering the known types, not the request, drops unknown numbers and duplicates and fixes the
  // order: a request for 50, 10 and 10 gives 10 and then 50.
  const types = (Object.keys(EXPORTS).map(Number) as (keyof typeof EXPORTS)[]).filter((type) =>
    data.excelTypeList.map(Number).includes(type),
  )
  if (!types.length) refuse('请选择导出数据!')
  const span = spanOf(data)
  // Computed once before the loop, so that the files of one export rest on the same entries.
  const all = countedIn(user.supplierId, span)
  for (const type of types) {
    const fileName = `${EXPORTS[type]}（${data.createTimeStart}至${data.createTimeEnd}）.xlsx`
    // The file can be opened without a login by anybody with the link, whose code can't be guessed.
    const { attachCode } = madeFile(fileName, { excel: tableOf(type, all, user.supplierId, span) })
    const { id: userId, supplierId } = user
    exported.add({ userId, supplierId, time: now(), fileName, attachCode } as Exported)
  }
})

/**
 * The log shows a user's own exports for the provider he belongs to now, the latest first. Without
 * the right to read, the list is empty instead of the request being refused.
 */
const exportedBy = (user: User, role: Role) =>
  mayRead(user, role)
    ? exported.filter((one) => one.userId === user.id && one.supplierId === user.supplierId).reverse()
    : []

// `downloadAddress` gives a path without a host, so the origin of the request is put in front to
// make a full link.
on(exportExcelLog, ({ data, user, role, origin }) => {
  const { list, total } = page(exportedBy(user, role), data)
  return {
    total,
    list: list.map(({ time, fileName, attachCode }) => ({
      createTime: date(time),
      fileName,
      fileUrl: origin + downloadAddress(attachCode),
    })),
  }
})
