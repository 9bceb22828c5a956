/*
 * Gives an order a device setup task and shows its progress on a card, in a reply to the app and
 * through a maker step. All of them share one record per order in `debugged`, kept under the order
 * code. addDebugging must create that record first; the maker step then appends runs to it, and
 * the card and the reply read them.
 */
import { KIND } from '../../../src/api/records/sop'
import { debugRecord } from '../../../src/api/sop'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on } from '../../on'
import { makerSteps } from '../../scenarios'
import { collection, newCode } from '../../store'
import { who } from '../../who'
import { tellOrder } from '../orders/announced'
import { orders, siteOf, type Order } from '../orders/model'
import { kind } from '../orders/work'
import { orderFor, workOrdersOf } from '../workorders/model'

const step = makerSteps('SOP')

/**
 * The devices of some orders are set up with the maker's tool on a computer, by these codes. The tool reports each run.
 */
interface Debugged {
  id: string
  /**
   * A code is twelve characters in capitals, in groups of four: "ab12cd34ef56" becomes
   * "AB12-CD34-EF56". The lookahead in addDebugging prevents a hyphen at the end.
   */
  codes: string[]
  runs: { status: string; time: number; name: string }[]
}

const debugged = collection<Debugged>('debugged')

/** Adds the task for setting up devices to an order. */
export const addDebugging = ({ orderCode: id }: Order, count = 1) =>
  debugged.add({
    id,
    codes: Array.from({ length: count }, () =>
      newCode()
        .slice(0, 12)
        .toUpperCase()
        .replace(/.{4}(?=.)/g, '$&-'),
    ),
    runs: [],
  })

kind(KIND.debug, {
  card(order) {
    // Without a record this is undefined and the order gets no card. An empty list still gives
    // one, which says that nothing was set up yet.
    const runs = debugged.get(order.orderCode)?.runs
    return (
      runs && {
        taskName: '设备调试',
        taskTitle: '调试记录',
        taskDes: runs.length ? `已调试${runs.length}次` : '尚未调试',
      }
    )
  },
  required: () => ['list'],
  // One successful run is enough, and a later failure doesn't undo it. The text must match the
  // status that the maker step writes.
  done: (order) => !!debugged.get(order.orderCode)?.runs.some(({ status }) => status === '调试成功'),
})

on(debugRecord, ({ data, user, role }) => {
  const { codes, runs } = debugged.get(orderFor(user, data.orderCode, role).orderCode) ?? {
    codes: [],
    runs: [],
  }
  // Runs are stored oldest first and sent newest first. toReversed copies the list, so the record
  // keeps its order.
  return {
    authCodeList: codes,
    recordLst: runs.toReversed().map(({ status, time, name }) => ({ status, time: date(time), name })),
  }
})

step('debugged', {
  title: '衡测通调试结束',
  records: () =>
    debugged.all().map(({ id }) => ({ id, title: `${id} ${siteOf(orders.get(id)!).networkName}` })),
  ways: [
    { title: '成功', more: { status: '调试成功' } },
    { title: '失败', more: { status: '调试失败' } },
  ],
  run: (id, { status = '调试成功' }: { status?: string }) => {
    // Without a work order the run is still recorded, with an empty name, and nobody is told.
    const [work] = workOrdersOf(id)
    debugged.get(id)!.runs.push({ status, time: now(), name: who(work?.operatorId)?.name ?? '' })
    if (work)
      tellOrder(orders.get(id)!, { title: '衡测通调试结束', what: `衡测通${status}`, work, to: 'team' })
  },
})
