import { HOUR } from '../../../src/lib/time'
import { now } from '../../clock'
import { control } from '../../controls'
import { refuse } from '../../on'
import { who } from '../../who'
import { workLogs } from '../attendance/logs'
import { visitsOf } from '../attendance/records'
import { storedFiles } from '../files'
import { orders, sites, stateName, type NewOrder } from '../orders/model'
import { stepsOf } from '../sop/model'
import { orderOf, workOrders } from './model'
import { beginDay, install, sendOut } from './seed'

/** The server's data about a work order, for tests: `{ work }` is its code or id. */
control('work', ({ work: name }: { work: string }) => {
  const work =
    workOrders.find((one) => one.workOrderCode === name || one.id === name) ?? refuse(`没有工单 ${name}`)
  const first = orders.get(orderOf(work).parentOrderCode)
  return {
    workStatus: work.workStatus,
    order: stateName(orderOf(work)),
    demandNo: orderOf(work).demandNo,
    /** The state of the order that it corrects. */
    mended: first && stateName(first),
    steps: stepsOf(work.orderCode).flatMap((task) =>
      task.items.map((item) => ({
        task: task.name,
        item: item.name,
        photos: item.results.map(({ attachCode, userId }) => ({
          attachCode,
          size: storedFiles.get(attachCode)?.size,
          by: who(userId)?.userAccount,
        })),
      })),
    ),
    visits: visitsOf(work.workOrderCode).map((visit) => ({ ...visit, by: who(visit.userId)?.userAccount })),
    logs: workLogs.filter((log) => log.workOrderCode === work.workOrderCode),
  }
})

interface OwnOrder extends Partial<NewOrder> {
  /** The name of its site, which must be unique. */
  site: string
  /** The leading engineer; his assistants follow. */
  engineer?: string
  helpers?: string[]
  /** The engineer has signed in this morning, and all photos are on the server. */
  proven?: boolean
  /** False: the visit isn't agreed with the customer yet. */
  appointed?: boolean
}

/**
 * Creates an order for a single test, to be worked on today. The test finds it by the name of its site, whatever other
 * records there are.
 */
control(
  'order',
  ({
    site,
    engineer = '13900000001',
    helpers = ['13900000011', '13900000009'],
    proven,
    appointed = true,
    ...more
  }: OwnOrder) => {
    const [first, ...others] = [engineer, ...helpers].map(
      (one) => who(one) ?? refuse(`没有名为 ${one} 的账号`),
    )
    const networkNo = `WD9${sites.size}`
    sites.add({ ...sites.get('WD0001')!, networkNo, networkName: site })
    const given = { ...install(first!), networkNo, ...(proven && { checksPhotos: false }), ...more }
    const work = sendOut(
      given,
      first!,
      others.map(({ id }) => id),
      appointed ? now() : undefined,
    )
    if (proven) beginDay(work, first!, now() - 3 * HOUR)
    const { orderCode, workOrderCode } = work
    return { orderCode, workOrderCode }
  },
)
