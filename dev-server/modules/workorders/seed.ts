/*
 * Fills the development server with work orders by replaying the operations of real use at chosen
 * times, each wrapped in `at`. An order passes through `sendOut`, which creates, assigns, signs,
 * optionally appoints and dispatches it, and then through `workDay`, which joins `beginDay` and
 * `endDay`. `install` supplies a fully equipped order, and `atShop` strips it down to one of many
 * similar ones. The seed runs `paging` for the history first, then adds a few special orders for
 * today and binds devices to some of them.
 */
import { HOUR } from '../../../src/lib/time'
import { DISPOSE } from '../../../src/api/records/states'
import { TASK } from '../../../src/api/records/order'
import type { SignIn } from '../../../src/api/records/attendance'
import type { WatermarkItem } from '../../../src/api/records/camera'
import { at, now } from '../../clock'
import { scenario, seed } from '../../scenarios'
import { who, type User } from '../../who'
import { writeLog } from '../attendance/logs'
import { signIn, signOut } from '../attendance/sign'
import { bind } from '../devices/model'
import { madeOnce } from '../files'
import { appoint, createOrder, siteOf, type NewOrder, type Order } from '../orders/model'
import { dispatcher, shopSites } from '../orders/seed'
import { addResult, stepsOf } from '../sop/model'
import { briefing, photo } from '../sop/samples'
import { assign, complete, dispatch, signFor } from './life'
import { disposeState, orderOf, workOrders, type WorkOrder } from './model'

/** A time, given by the number of days from today, the hour and the minute. */
export function day(days: number, hour: number, minute = 0): number {
  // Counts calendar days in local time, not blocks of 24 hours, so the hour stays right when the
  // clocks change. `setDate` carries over month ends, and `setHours` returns the timestamp itself.
  // For example, `day(2, 18)` is 18:00 on the day after tomorrow.
  const date = new Date(now())
  date.setDate(date.getDate() + days)
  return date.setHours(hour, minute, 0, 0)
}

const filled = (itemName: string, dataType = 8): WatermarkItem => ({
  dataType,
  itemType: '2',
  itemName,
  itemContent: '',
  disable: false,
  canDisable: true,
})

/**
 * In the last line the overrides come after the spread, so `itemType` '1' replaces the '2' that
 * `filled` sets.
 */
export const watermark = (markTitle: string) => ({
  markTitle,
  itemList: [
    filled('项目名称'),
    filled('网点名称'),
    filled('工序名称'),
    filled('执行人', 9),
    filled('施工时间', 7),
    filled('服务地址', 3),
    // The engineer fills in this line himself.
    { ...filled('施工部位'), itemType: '1' as const, canUpdate: 0 },
  ],
})

/** Creates an order and brings it into the engineer's list. */
export function sendOut(
  given: NewOrder,
  engineer: User,
  helpers: string[] = [],
  confirmVisitTime?: number,
): WorkOrder {
  // Each step builds on the one before: the order must belong to the engineer's provider before he
  // signs for it, and the work order comes last. Without a `confirmVisitTime` the order is
  // dispatched with no appointment. The engineer needs at least one role, because the first is
  // used for signing.
  const order = createOrder(given)
  assign(order, engineer.supplierId)
  signFor(order, engineer, engineer.roleList[0]!)
  if (confirmVisitTime) appoint(order, confirmVisitTime)
  return dispatch(order, { operatorId: engineer.id, attendIds: helpers })
}

/**
 * The remainder `r % 8` picks the colour of a ring: 20 and 12 leave 4 and get the darker blue, 16
 * leaves 0 and gets the lighter one.
 */
const CABLE = `<svg xmlns="http://www.w3.org/2000/svg" width="520" height="520" viewBox="0 0 52 52">
  <rect width="52" height="52" fill="#f4f6f9"/>
  ${[20, 16, 12].map((r) => `<circle cx="26" cy="26" r="${r}" fill="none" stroke="${r % 8 ? '#1f6fd6' : '#4a92ea'}" stroke-width="4.4"/>`).join('')}
  <circle cx="26" cy="26" r="7" fill="#c9d3e0"/><path d="M42 38l7 7" stroke="#1f6fd6" stroke-width="3"/></svg>`

/**
 * This is a function so that `day` is evaluated at each call and the times stay relative to the
 * current day. The type leaves out `networkNo`, which forces callers to name a site. The number
 * between the # marks in `orderDes` is also the `trackingNum` of the parcel, so change both
 * together.
 */
export const install = (engineer: User): Omit<NewOrder, 'networkNo'> => ({
  taskType: TASK.install,
  taskName: '安装',
  taskSubcategory: '摄像机安装调试',
  supplierId: engineer.supplierId,
  projectCode: 'XM260018',
  creator: dispatcher,
  orderDes:
    '安装枪式摄像机 6 台、半球摄像机 2 台，接入一层弱电间交换机。设备由快递 #SF1390000260018# 送达物业服务台，请先核对外箱再拆封。',
  needVisitTime: day(0, 9),
  needCompletionTime: day(3, 18),
  signInRange: 1,
  height: '2米至5米',
  safeFactor: '安全帽,安全绳,反光背心',
  importantExplain: {
    title: '开工前请确认',
    text: '<p>1. 登高作业必须<strong>两人在场</strong>，一人扶梯。</p><p>2. 断电后先验电、再接线。</p><p>3. 广场营业时间为 10:00 至 22:00，冲击钻作业请在开门前完成。</p>',
  },
  briefing: briefing(),
  checksPhotos: true,
  watermark: watermark('云栖里安防改造'),
  dispatchCost: 1680,
  materials: [
    {
      thirdLevel: '超五类网线',
      brand: '澜图',
      specifications: 'CAT5e 305米/箱',
      amount: '2',
      unit: '箱',
      attachCode: madeOnce('超五类网线.png', { svg: CABLE }),
    },
    { thirdLevel: 'PVC 线管', brand: '', specifications: 'φ20', amount: '60', unit: '米', attachCode: '' },
    {
      thirdLevel: '膨胀螺栓',
      brand: '',
      specifications: 'M8×60 不锈钢，含平垫和弹垫',
      amount: '40',
      unit: '套',
      attachCode: '',
    },
  ],
  parcels: [
    {
      trackingNum: 'SF1390000260018',
      events: [
        { ftime: '昨天 16:42', context: '【苏州市】已签收，签收人：物业服务台' },
        { ftime: '昨天 09:15', context: '【苏州市】快件派送中' },
        { ftime: '前天 21:08', context: '【杭州市】快件已发出，下一站：苏州集散中心' },
      ],
    },
  ],
})

/**
 * The orders of an engineer's day: one at the first site that can be finished, and further ones, each with something
 * special.
 */
seed('workorders', ['accounts', 'projects', 'insured', 'devices'], () => {
  // These accounts come from the seeds named as dependencies, and a missing one would make the `!`
  // fail here.
  const engineer = who('13900000001')!
  const helpers = [who('13900000011')!.id, who('13900000009')!.id]
  paging(engineer, 40)
  // Has to follow `paging`, which supplies orders under way: with 40 orders and 20 entries in
  // `LIVES`, indexes 21 and 1 are 'executing'.
  const busy = workOrders.find((work) => disposeState(work) === DISPOSE.working)!
  bind('70001', busy.orderCode, engineer.id)
  // The newest come first, as in the list.
  const catches: [more: Partial<NewOrder> & { networkNo: string }][] = [
    [{ networkNo: 'WD0002', mustBindDevice: true, taskSubcategory: '车位摄像机安装' }],
    [
      {
        networkNo: 'WD0002',
        mustInsure: true,
        tags: [{ itemName: '保险类型', items: [{ value: '3元(30万保额)' }] }],
      },
    ],
    [
      {
        networkNo: 'WD0003',
        projectCode: 'XM260031',
        watermark: watermark('鹿城体育中心'),
        tags: [{ itemName: '身份信息要求', items: [{ value: '其他身份' }], customValue: '场馆设备维护员' }],
      },
    ],
    [{ networkNo: 'WD0001' }],
  ]
  // The orders are created 10, 9, 8 and 7 minutes ago, with visits today at 15, 13, 11 and 9
  // o'clock. The one created last therefore has the earliest visit. `more` is spread after
  // `install`, so its fields win.
  catches.forEach(([more], index) =>
    at(now() - (10 - index) * 60_000, () =>
      sendOut({ ...install(engineer), ...more }, engineer, helpers, day(0, 9 + 2 * (3 - index))),
    ),
  )
  // The devices are bound by a colleague, with whom the engineer can then chat.
  const [swimming, newest] = workOrders.all().slice(-2)
  // Relies on the last two special orders being the last two entries of `workOrders.all()`, so
  // nothing else may be sent out between the loop and this point.
  bind('70002', newest!.orderCode, who('13900000000')!.id)
  bind('70003', swimming!.orderCode, who('13900000011')!.id)
})

// ---- Orders with a history ----

const KINDS: Partial<NewOrder>[] = [
  { taskType: TASK.install, taskName: '安装', taskSubcategory: '门店摄像机更新', projectCode: 'XM260023' },
  { taskType: TASK.maintain, taskName: '维护', taskSubcategory: '画面丢失', projectCode: 'XM260023' },
  {
    taskType: TASK.maintain,
    taskName: '维护',
    taskSubcategory: '录像机硬盘报警，需更换并核对近三十天录像是否完整',
    projectCode: 'XM260023',
  },
]

/** One of many similar orders. */
export const atShop = (engineer: User, index: number): NewOrder => ({
  ...install(engineer),
  ...KINDS[index % KINDS.length]!,
  networkNo: shopSites[index % shopSites.length]!,
  orderDes: '按点位表更新设备，旧设备贴标签后交店长保管。',
  signInRange: index % 3 ? null : 2,
  height: '',
  safeFactor: '',
  importantExplain: null,
  briefing: null,
  checksPhotos: false,
  watermark: watermark('锦澜便利设备更新'),
  materials: [],
  parcels: [],
})

/** The progress of such an order. */
type Life = 'done' | 'executing' | 'appointed' | 'new' | 'late'
/** The progress by index. Nearly all are finished, so that the few others are easy to find. */
const LIVES: Life[] = ['appointed', 'executing', 'new', 'late', ...Array<Life>(16).fill('done')]

/**
 * Creates `count` orders for one engineer, giving them the entries of `lives` in turn. `lives`
 * must not be empty.
 */
function paging(engineer: User, count: number, lives = LIVES) {
  // Counts down so that the oldest order is created first and the order of creation agrees with
  // the dates.
  for (let index = count; index >= 1; index--) {
    const life = lives[index % lives.length]!
    // Two orders share a day: indexes 1 and 2 are sent two days ago at 8:07 and 8:14, index 40 is
    // sent 21 days ago. The smallest offset is two days, which keeps the whole working day in the
    // past.
    const sent = day(-Math.ceil(index / 2) - 1, 8, (index * 7) % 60)
    // A late order is due 24 or 4.8 hours after it was sent, which has passed by now even for
    // index 1. The others are due at 18:00, two to six days from today.
    const due = life === 'late' ? sent + (index % 16 < 8 ? 1 : 0.2) * 24 * HOUR : day(2 + (index % 5), 18)
    const given: NewOrder = {
      ...atShop(engineer, index),
      needVisitTime: sent + 24 * HOUR,
      needCompletionTime: due,
      urgent: index % 9 === 0,
    }
    // A new order gets no appointment and an appointed one a visit one to four days ahead. For the
    // rest the visit lies two hours after sending, the moment at which `workDay` starts below. A
    // late order keeps that past visit without any sign-in.
    const visit =
      life === 'new' ? undefined : life === 'appointed' ? day(1 + (index % 4), 10) : sent + 2 * HOUR
    const work = at(sent, () => sendOut(given, engineer, [], visit))
    // Only these two kinds get sign-ins, photos and logs. The 'many-orders' scenario passes
    // neither, so its 1200 orders do without them.
    if (life === 'executing' || life === 'done') workDay(work, engineer, sent + 2 * HOUR, life === 'done')
  }
}

/** Signs in and adds photos to the first steps, or to all. */
export function beginDay(work: WorkOrder, engineer: User, start: number, most = Infinity): void {
  const order = orderOf(work)
  // The sign-in comes before the photos, which belong to the visit it opens.
  at(start, () => signIn(work, engineer, hereFor(order, engineer)))
  // Optional items stay empty; required ones are taken in the order of their tasks, so `most` cuts
  // off the later steps.
  const steps = stepsOf(order.orderCode).flatMap((task) => task.items.filter((item) => item.required))
  // Photos follow the sign-in at intervals of 12 minutes, the first at minute 12. The fifteenth
  // would fall at three hours, when `workDay` writes the log and signs out.
  steps.slice(0, most).forEach((item, index) =>
    at(start + (index + 1) * 12 * 60_000, () =>
      addResult(item.id, photo(engineer.id, item.name, siteOf(order).networkName), engineer.id, () => {
        // Throws if `addResult` ever calls it. The orders that the seeds work through come from
        // `atShop`, which sets `checksPhotos` to false.
        throw new Error('Nobody checks the photos of the past')
      }),
    ),
  )
}

/** A whole day at the site: sign-in, photos, log, sign-out, and with `finish` the end of the order. */
export function workDay(work: WorkOrder, engineer: User, start: number, finish: boolean): void {
  // An order to be finished gets a photo for each required item, one that goes on gets only the
  // first two.
  beginDay(work, engineer, start, finish ? Infinity : 2)
  at(start + 3 * HOUR, () => endDay(work, engineer, finish))
}

/** Log and sign-out, and with `finish` the end of the order. */
export function endDay(work: WorkOrder, engineer: User, finish: boolean): void {
  const { area, address } = siteOf(orderOf(work))
  // The parts of the area are joined without a separator, as in a Chinese address;
  // `simplifyAddress` below omits the first part.
  const detailAddress = area.join('') + address
  const words = finish ? '设备已全部更新，画面正常。' : '已完成一半点位，明天继续。'
  // The log has to be written before the sign-out, which carries its id. The key `field2` in
  // `feedbackInfoNew` must equal the `uniqueValue` in `templateInfo`, since it links the text to
  // its title.
  const log = writeLog(work, engineer, {
    workOrderCode: work.workOrderCode,
    feedbackInfo: '[]',
    feedbackInfoNew: JSON.stringify({ field2: words }),
    templateInfo: JSON.stringify([
      { type: '01', title: '今日施工内容', uniqueValue: 'field2', feedback: '' },
    ]),
    detailAddress,
    simplifyAddress: area.slice(1).join('') + address,
    workLogStatus: '0',
    isTriggerOnlineQuality: false,
  })
  // The cast turns off type checking for this argument, so the compiler won't report a field that
  // is missing or renamed.
  signOut(work, engineer, { detailAddressOut: detailAddress, logId: log.id } as never)
  // Completion comes after the sign-out, so no visit is still open when the order ends.
  if (finish) complete(work)
}

/**
 * Builds a sign-in at the coordinates of the site itself. A site without coordinates gives
 * undefined instead of null, while a coordinate of 0 is kept.
 */
export function hereFor(order: Order, engineer: User): SignIn {
  const { gpsX, gpsY, area, address } = siteOf(order)
  return {
    orderCode: order.orderCode,
    workOrderCode: '',
    userId: engineer.id,
    longitudeIn: gpsX ?? undefined,
    latitudeIn: gpsY ?? undefined,
    addressIdIn: '',
    addressIn: area.join(''),
    detailAddressIn: area.join('') + address,
    policyCreate: { engineerIds: [], workOrderCode: '', orderCode: '', engineers: [] },
    ascentState: 0,
    safetyPicture: '',
    isOverage: 0,
    dataVersion: 1,
  }
}

/** For testing long lists. */
scenario('many-orders', () => paging(who('13900000001')!, 1200, ['appointed', 'new', 'late']))
