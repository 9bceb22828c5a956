/*
 * Fills the store with sites and orders for trying out products, quantities and problems, and
 * offers serial numbers as labels to scan. Each new site gets an order that was sent out a day ago
 * and begun four hours ago. Products must be delivered before they are scanned, because delivering
 * creates both the serial numbers and the list entries against which a scan is counted.
 */
import { HOUR } from '../../../src/lib/time'
import { TASK, BUSINESS } from '../../../src/api/records/order'
import { at, now } from '../../clock'
import { labels } from '../../labels'
import { seed } from '../../scenarios'
import { who } from '../../who'
import { addSiteNear, sites, type NewOrder } from '../orders/model'
import { photo } from '../sop/samples'
import { orderOf, workOrders } from '../workorders/model'
import { atShop, beginDay, sendOut } from '../workorders/seed'
import { library, OTHERS, USUAL, type Material } from './library'
import { problems } from './problems'
import { quantities } from './quantities'
import { largeSite, quantitiesOf } from './samples'
import { deliver, deliveries, register, scan } from './site'

/** A product of the maker that isn't on any site's list, and an unknown number. */
const BESIDE = 'LT2651037'
const UNKNOWN = '6900000427715'

labels('现场产品：在清单上', () => {
  const delivered = new Set(deliveries.all().map(({ sapCode }) => sapCode))
  const seen = new Set<string>()
  // The prefix leaves out the library's own samples, which begin with LT26. Adding to the set
  // answers the set itself, which is truthy, so the first device of each product passes and later
  // ones don't. At most twelve remain.
  return library
    .filter(({ serialNo, sapCode }) => serialNo.startsWith('LT20') && delivered.has(sapCode))
    .filter(({ sapCode }) => !seen.has(sapCode) && seen.add(sapCode))
    .slice(0, 12)
    .map(({ serialNo, productModel, productName }) => ({
      text: serialNo,
      title: `${productModel} ${productName}`,
    }))
})
// The first number is device 1 of the fifth usual product, which isn't delivered below. The
// products of other makers are found by their factory.
labels('现场产品：清单之外、其他厂家、查不到', () => [
  ...library
    .filter(({ serialNo, factory }) => serialNo === BESIDE || OTHERS.some((one) => one.factory === factory))
    .map(({ serialNo, productModel, productName }) => ({
      text: serialNo,
      title: `${productModel} ${productName}`,
    })),
  { text: UNKNOWN, title: '没有登记过的产品' },
])
/** The code on a device's type plate, which contains more than the serial number. */
labels('产品铭牌', () =>
  USUAL.slice(0, 2).map(({ productName, productModel }, kind) => ({
    text: [productName, productModel, '2026-11', `LT26${kind + 1}1037`].join('\r\n'),
    title: `${productModel} ${productName}`,
    kind: 'QRCode',
  })),
)

/** Products that arrived damaged: name, model, reason, description. */
const BROKEN = [
  ['枪式摄像机', 'LT-C420', '1003', '通电后画面偏紫，换线、换端口后一样，镜头外观完好。'],
  ['网络录像机', 'LT-N32', '1001', '外箱一角压扁，开箱后前面板开裂，第二个硬盘位卡不住硬盘，无法安装。'],
] as const

seed('goods', ['workorders', 'provider', 'library', 'acceptance'], () => {
  const engineer = who('13900000001')!
  const since = now() - 4 * HOUR
  const send = (networkName: string, more: Partial<NewOrder>, helpers = ['200001']) => {
    // The number follows from the count of sites: with 12 sites it is WD8012.
    const networkNo = `WD8${String(sites.size).padStart(3, '0')}`
    addSiteNear('WD0001', networkNo, networkName)
    // The caller's fields come last, so they can replace the project defaults, as the last order
    // here does with its category and task type.
    const given = { ...atShop(engineer, 0), networkNo, projectCode: 'XM260018', signInRange: 2, ...more }
    // Sent out 20 hours before the day begins, which is 24 hours before now.
    const work = at(since - 20 * HOUR, () => sendOut(given, engineer, helpers, since))
    at(since, () => beginDay(work, engineer, since))
    return orderOf(work)
  }

  // An order with forty kinds of products, some registered and some not yet delivered, and a long list of quantities.
  const large = send('云栖里商业广场北区综合楼（含裙楼、连廊及地下二层车库）', {
    taskSubcategory: '综合安防安装',
    orderDes: '设备已分批到场，请先核对外箱并扫码登记，再按点位表安装。',
  })
  const serials = largeSite.map((material, index) => {
    // Gives 1, 6, 5, 4, 3, 2 and then the same again. At indexes 4, 13, 22 and 31 one device is
    // still missing: index 4 has 3 sent and 2 arrived. These kinds have at least 3 sent, so
    // something has arrived of every kind.
    const sent = 1 + ((index * 5) % 6)
    const arrived = index % 9 === 4 ? sent - 1 : sent
    // Only the first kind must be registered before feedback. It has a single device, which the
    // scans below register.
    return deliver(large, material, { sent, arrived, required: index ? [] : ['feedback'] })
  })
  // One device of each of the first nine kinds, so kinds with several devices are only partly
  // registered.
  for (const [serialNo] of serials.slice(0, 9)) scan(large.networkNo, serialNo!, engineer)
  // Registered directly, without a delivery: the owner's device isn't on the site's list, and so
  // it counts for none.
  register({
    networkNo: large.networkNo,
    serialNo: 'HJ2206-00871',
    productName: '既有门磁（业主自购，利旧）',
    productModel: 'MC-38',
    factory: '业主提供',
    userId: engineer.id,
    photos: [photo(engineer.id, '既有门磁', '北区综合楼')],
  })
  // 150 rows are the 15 services in each of the ten places. 21 of them are fixed.
  quantities.add(quantitiesOf(large.orderCode, 150))
  // With an empty work order code, these problems appear in the list of the whole order, not in
  // that of a work order.
  const reported = { orderCode: large.orderCode, workOrderCode: '', itemSerialType: '', userId: engineer.id }
  // The times are three and two hours before now, so the second problem is listed first.
  BROKEN.forEach(([productName, productModel, reasonId, description], index) =>
    problems.add({
      ...reported,
      productType: 0,
      productName,
      productModel,
      itemSerial: serials[index]?.[0] ?? '',
      reasonId,
      description,
      pictureList: [photo(engineer.id, productName, '北区综合楼')],
      time: since + (index + 1) * HOUR,
    } as never),
  )

  // The first order of an engineer's day: everything can be done, but nothing is required.
  const road = orderOf(workOrders.all().findLast((work) => orderOf(work).networkNo === 'WD0001')!)
  // The gap skips the third usual product, the recorder, which isn't delivered here.
  const [gun, dome, , hub] = USUAL as [Material, Material, Material, Material]
  // Without further options all devices count as arrived, and nobody has to wait for their
  // registration.
  deliver(road, gun, { sent: 6 })
  deliver(road, dome, { sent: 2 })
  deliver(road, hub, { sent: 1 })
  quantities.add(quantitiesOf(road.orderCode, 15, { required: [] }))

  // The quantities are fixed, so only remarks can be entered.
  const fixed = send('云栖里商业广场西区餐饮街', { taskSubcategory: '后厨监控安装' })
  // Of the 15 rows only the fourth and the eleventh have a quantity, and submitting the list
  // doesn't change that.
  quantities.add(quantitiesOf(fixed.orderCode, 15, { isNewQuota: true, required: [] }))

  // Outside of projects, serial numbers belong to the order.
  send('星湖街沿街商铺十二号', {
    businessCategoryCode: BUSINESS.product,
    taskType: TASK.install,
    taskName: '安装',
    taskSubcategory: '家用监控安装',
    orderDes: '上门安装用户自购的摄像机，安装后扫描机身序列号。',
  })
})
