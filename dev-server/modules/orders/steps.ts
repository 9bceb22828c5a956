/** The actions of the maker's staff for orders, on the page `/dev`. */
import { UserRole } from '../../../src/lib/roles'
import { DAY } from '../../../src/lib/time'
import { TASK, type TaskType } from '../../../src/api/records/order'
import { now } from '../../clock'
import { makerSteps } from '../../scenarios'
import { kindsOf, users } from '../../who'
import { assign, cancel, feedBack, orderRectification, returnAcceptance } from '../workorders/life'
import { createOrder, dropMissedVisit, orders, siteOf, sites, stateName, type Order } from './model'
import { canMove, move, type Move } from './moves'
import { grab, missedDate, offerToPool } from './pool'

/**
 * Each call of `step` registers one action: `records` lists what it can be applied to, `ways` its
 * variants, and `run` gets the chosen id together with the `more` of the chosen variant.
 */
const step = makerSteps('订单')

const line = (order: Order) => ({
  id: order.orderCode,
  title: `${order.orderCode} ${stateName(order)} ${siteOf(order).networkName}`,
})

const WORK: [taskType: TaskType, name: string][] = [
  [TASK.install, '安装'],
  [TASK.maintain, '维护'],
  [TASK.survey, '勘测'],
  [TASK.support, '支持'],
]

/**
 * Returns a function, so the orders are filtered when the list is asked for and not when the
 * module loads. `reverse` turns the new array made by `map`, not the store, and puts the latest
 * additions first.
 */
const waiting = (which: (order: Order) => boolean) => () => orders.filter(which).map(line).reverse()

step('newOrder', {
  title: '下达新订单',
  // The records are sites here, not orders, so `run` receives a site number.
  records: () =>
    sites.all().map(({ networkNo, networkName, area }) => ({
      id: networkNo,
      title: `${area.at(-1)} ${networkName}`,
    })),
  get ways() {
    return WORK.map(([taskType, title]) => ({ title, more: { taskType } }))
  },
  run: (networkNo, { taskType }: { taskType: TaskType }) => {
    // The latest order of the same site lends its project, author and watermark. A site without
    // orders borrows them from the first order of all, so at least one order must exist.
    const last = orders.all().findLast((order) => order.networkNo === networkNo) ?? orders.all()[0]!
    const taskName = WORK.find(([type]) => type === taskType)![1]
    return createOrder({
      taskType,
      taskName,
      networkNo,
      supplierId: '',
      orderDes: `${taskName}设备，具体要求请联系项目经理。`,
      projectCode: last.projectCode,
      creator: last.creator,
      watermark: last.watermark,
      needVisitTime: now() + DAY,
      needCompletionTime: now() + 4 * DAY,
      dispatchCost: 860,
      individualPrice: 620,
    }).orderCode
  },
})

step('offerToPool', {
  title: '放入抢单池',
  records: waiting((order) => canMove(order, 'assign') && !order.pool),
  // As a getter this is worked out at each access, so it follows the users present at that time.
  get ways() {
    // Only artisans with a password can get an exclusive offer; the step "grabbed" takes one
    // without a password as the rival.
    const alone = users.filter((one) => !!one.password && kindsOf(one).includes(UserRole.WT_ARTISAN))
    return [
      { title: '所有途匠', more: {} },
      ...alone.map(({ id: exclusiveTo, name }) => ({ title: `专属 ${name}`, more: { exclusiveTo } })),
    ]
  },
  // For the choice of all artisans `exclusiveTo` is undefined.
  run: (id, { exclusiveTo }: { exclusiveTo?: string }) => offerToPool(orders.get(id)!, exclusiveTo),
})

step('newDate', {
  title: '抢单池：重新约定已过期的时间',
  records: waiting(missedDate),
  run: (id) => {
    const order = orders.get(id)!
    // The deadline moves along with the visit, so that it can't lie before the new date. The time
    // in the pool starts again as well.
    Object.assign(order, { needVisitTime: now() + 2 * DAY, needCompletionTime: now() + 4 * DAY })
    order.pool!.since = now()
  },
})

step('grabbed', {
  title: '被其他途匠抢走',
  records: waiting((order) => !!order.pool && !missedDate(order)),
  run: (id) => {
    const order = orders.get(id)!
    // The offer may be reserved for somebody else than the artisan who takes it now, so the
    // reservation goes first.
    order.pool!.exclusiveTo = ''
    grab(
      order,
      users.find((one) => !one.password && kindsOf(one).includes(UserRole.WT_ARTISAN))!,
    )
  },
})

step('assign', {
  title: '指派服务商',
  records: waiting((order) => canMove(order, 'assign')),
  get ways() {
    // Colleagues share a `supplierId`, so the map leaves one entry for each provider.
    const providers = new Map(users.all().map((one) => [one.supplierId, one.supplierName]))
    // Users without a provider would otherwise add a choice with an empty id.
    providers.delete('')
    return [...providers].map(([supplierId, supplierName]) => ({
      title: supplierName.slice(0, 6),
      more: { supplierId },
    }))
  },
  run: (id, { supplierId }: { supplierId: string }) => assign(orders.get(id)!, supplierId),
})

/** Changes a setting that stops or frees an order, and tells everybody concerned. */
const change = (id: string, name: Move, how: Partial<Order>) =>
  move(Object.assign(orders.get(id)!, how), name)

/** The work can go on. */
function resume(id: string, name: Move, how: Partial<Order>): void {
  // Done before `change`, while the order still has the settings that stopped it.
  dropMissedVisit(orders.get(id)!)
  change(id, name, how)
}

step('lock', {
  title: '通知暂勿进场',
  records: waiting((order) => !order.locked && canMove(order, 'dispatch')),
  // `change` writes the setting into the stored order before it calls `move`, so the move already
  // finds the order locked.
  run: (id) => change(id, 'lock', { locked: true }),
})

step('unlock', {
  title: '通知可以进场',
  records: waiting((order) => order.locked),
  run: (id) => resume(id, 'unlock', { locked: false }),
})

// Only marks the order. It then waits in both of the next two steps, where it is either voided or
// goes on.
step('customerCancels', {
  title: '用户取消订单',
  records: waiting(
    (order) => !order.customerCancelled && (canMove(order, 'signin') || canMove(order, 'dispatch')),
  ),
  run: (id) => change(id, 'customerCancels', { customerCancelled: true }),
})

step('customerVoids', {
  title: '作废用户取消的订单',
  records: waiting((order) => order.customerCancelled && canMove(order, 'cancel')),
  // Code 1 is the entry 用户原因 in the list of cancel scenes.
  run: (id) => cancel(orders.get(id)!, '1', '用户取消订单'),
})

step('customerAgrees', {
  title: '用户同意继续',
  records: waiting((order) => order.customerCancelled && canMove(order, 'cancel')),
  run: (id) => resume(id, 'customerAgrees', { customerCancelled: false }),
})

step('acceptOnline', {
  title: '在线验收通过',
  records: waiting((order) => order.acceptOnline && canMove(order, 'cancel')),
  run: (id) => change(id, 'acceptOnline', { acceptOnline: false }),
})

step('orderRectification', {
  title: '下达整改订单',
  records: waiting((order) => canMove(order, 'rectify')),
  // The default text applies only if no reason is given at all; an empty one is kept. The result
  // is the code of the rectification order.
  run: (id, { reason = '现场线缆未按要求穿管并贴标签，请整改后重新拍照。' }: { reason?: string }) =>
    orderRectification(orders.get(id)!, reason).order.orderCode,
})

step('uploadOutcome', {
  title: '在电脑端上传成果物',
  records: waiting((order) => order.outcomeDue && !order.outcomeDone),
  // Sets the flag without a move, so the state of the order stays. `void` keeps the assigned
  // `true` from becoming the result of the step.
  run: (id) => void (orders.get(id)!.outcomeDone = true),
})

step('feedback', {
  title: '代服务商反馈完工',
  records: waiting((order) => canMove(order, 'feedback')),
  // Goes straight to `feedBack`, without the checks of time and late explanation that the
  // provider's own request has to pass.
  run: (id) => feedBack(orders.get(id)!),
})

step('returnAcceptance', {
  title: '退回验收',
  records: waiting((order) => canMove(order, 'returnAcceptance')),
  run: (id, { reason = '有照片不清晰，请在“整改项”中补拍后重新提交。' }: { reason?: string }) =>
    returnAcceptance(orders.get(id)!, reason),
})

/** Moves that only change the state. */
const PLAIN: [move: Move, title: string][] = [
  ['branchAccept', '分公司验收通过'],
  ['officeAccept', '总部验收通过'],
]

for (const [name, title] of PLAIN)
  step(name, {
    title,
    records: waiting((order) => canMove(order, name)),
    // The same name serves as step, as condition in `canMove` and as move, so an entry in `PLAIN`
    // has to be a valid move.
    run: (id) => move(orders.get(id)!, name),
  })
