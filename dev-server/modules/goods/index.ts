/** Products at a site, their faults, and the quantities of work. */
import { BUSINESS } from '../../../src/api/records/order'
import {
  newserialnum,
  orderserialnumber,
  serialNumPro,
  bindPhotos,
  checkSerialNum,
  getInventory,
  getInventoryNew,
  getLogisticInfo,
  getManualList,
  getProductDetail,
  manualCreate,
  serialNumberAdd,
  verScanWriteOff,
} from '../../../src/api/goods'
import type { InventoryProduct, NewOrderSerial } from '../../../src/api/records/product'
import { KIND } from '../../../src/api/records/sop'
import { on, refuse, whole, type Call } from '../../on'
import { downloadAddress, storedFiles } from '../files'
import { isOpen, orders, stateName } from '../orders/model'
import { kind } from '../orders/work'
import { orderFor } from '../workorders/model'
import { isOurs, library } from './library'
import './problems'
import './quantities'
import './seed'
import {
  areOpen,
  counted,
  deliveredTo,
  orderAt,
  register,
  registrations,
  scan,
  siteToSee,
  type Delivery,
} from './site'
import './steps'

kind(KIND.scan, {
  card({ networkNo, demandNo, orderCode, businessCategoryCode }) {
    // Orders of this business are counted by their own registrations. The others are measured
    // against what was delivered to the site.
    if (businessCategoryCode === BUSINESS.product) {
      const taskDes = `已登记${registrations.filter(({ ofOrder }) => ofOrder === orderCode).length}件`
      return { taskName: '扫码收货', taskTitle: '产品登记', taskDes }
    }
    const some = deliveredTo(networkNo, demandNo)
    // Without deliveries there is nothing to scan, so no card is shown.
    if (!some.length) return undefined
    const counts = counted()
    const arrived = some.reduce((sum, one) => sum + one.arrived, 0)
    // `counts` has an entry only for deliveries with registrations, hence the 0. Five arrived and
    // three scanned gives 到货5件，已登记3件.
    const scanned = some.reduce((sum, { id }) => sum + (counts.get(id) ?? 0), 0)
    const taskDes = `到货${arrived}件，已登记${scanned}件`
    return { taskName: '扫码收货', taskTitle: '产品登记', taskDes }
  },
  required: ({ networkNo, demandNo }) => deliveredTo(networkNo, demandNo).flatMap((one) => one.required),
  // For product orders one registration is enough, as there is no delivery to compare with.
  // Elsewhere each delivery of the demand has to be complete.
  done: ({ networkNo, demandNo, orderCode, businessCategoryCode }) =>
    businessCategoryCode === BUSINESS.product
      ? !!registrations.find(({ ofOrder }) => ofOrder === orderCode)
      : !areOpen(deliveredTo(networkNo, demandNo)),
})

/**
 * Ignores case and outer spaces, so " lt-c" finds "LT-C420". An empty text is part of any word and
 * lets all rows through.
 */
const has = (text: string, ...words: string[]) => {
  const wanted = text.trim().toLowerCase()
  return words.some((word) => word.toLowerCase().includes(wanted))
}

// ---- The site's product list ----

/** One row for each model, even if it came in several deliveries. */
function rowsOf(some: Delivery[]): InventoryProduct[] {
  const counts = counted()
  const rows = new Map<string, InventoryProduct>()
  for (const { id, productName, productModel, sapCode, sent, arrived } of some) {
    // Name, model and code together identify a row. Deliveries of 3 and 2 pieces of one model
    // become a single row with 5, at the place of the first.
    const key = [sapCode, productModel, productName].join()
    const before = rows.get(key)
    rows.set(key, {
      productName,
      productModel,
      productSapCode: sapCode,
      deliveryQuantity: (before?.deliveryQuantity ?? 0) + sent,
      serviceQuantity: (before?.serviceQuantity ?? 0) + arrived,
      scanQuantity: (before?.scanQuantity ?? 0) + (counts.get(id) ?? 0),
    })
  }
  return [...rows.values()]
}

on(getInventory, (call) => ({ list: rowsOf(deliveredTo(siteToSee(call, call.data.networkNo))) }))

on(getInventoryNew, (call) => {
  const { networkNo, demandNo, keyword = '' } = call.data
  // The keyword is applied after the rows are added up, so it can't change their quantities.
  const rows = rowsOf(deliveredTo(siteToSee(call, networkNo), demandNo))
  return rows.filter((row) => has(keyword, row.productName, row.productSapCode, row.productModel))
})

// Looks at the whole site and not at a single demand, so an open delivery of another demand counts
// as well.
on(verScanWriteOff, (call) =>
  areOpen(deliveredTo(siteToSee(call, call.data.networkNo))) ? '未全部核销' : '已全部核销',
)

on(checkSerialNum, (call) => {
  const { networkNo, productSerialNum } = call.data
  // Called for its check alone: whoever doesn't work at the site is refused before anything is
  // registered.
  orderAt(call, networkNo)
  return scan(networkNo, productSerialNum.trim() || refuse('请输入序列号'), call.user)
})

on(getProductDetail, (call) => {
  const { networkNo, materialCode } = call.data
  const there = deliveredTo(siteToSee(call, networkNo)).filter(({ sapCode }) => sapCode === materialCode)
  // Registrations know their delivery but not the material, so the photos are found through the
  // ids of the deliveries.
  const ids = new Set(there.map(({ id }) => id))
  // Covers all orders at the site, not just this material. The set lists a parcel shared by
  // several orders once.
  const numbers = new Set(
    orders
      .filter((order) => order.networkNo === networkNo)
      .flatMap((order) => order.parcels.map(({ trackingNum }) => trackingNum)),
  )
  // The parcels of other carriers are tracked on their own web pages.
  const isKnown = [...numbers].every((number) => /^(SF|JD)/.test(number))
  // A single parcel of another carrier sets `haBizBranch` to 1 for the whole answer; without
  // parcels it's 0.
  return {
    fileInfoList: registrations
      .filter(({ delivery }) => ids.has(delivery))
      .map(({ serialNo, photos }) => ({
        productSerialNum: serialNo,
        fileInfoList: photos.map((code) => ({ fileUrl: call.origin + downloadAddress(code) })),
      })),
    logisticsList: [...numbers].map((oiShnum) => ({
      oiShnum,
      phone: '',
      expressUrl: `${call.origin}/partner/parcel`,
    })),
    haBizBranch: isKnown ? 0 : 1,
  }
})

/** The parcel's number is the one of its delivery note. Everybody who may see the site can track it. */
on(getLogisticInfo, (call) => {
  const number = String(call.data.searchId).trim()
  // The site to check is known only through the order, so an unknown number is refused first and
  // the right to see it is checked after that.
  const order = orders.find(({ parcels }) => parcels.some((one) => one.trackingNum === number))
  if (!order) refuse('未查询到该交货单')
  siteToSee(call, order.networkNo)
  const { events } = order.parcels.find((one) => one.trackingNum === number)!
  // `map` makes a new array, so reversing it leaves the stored events in their order.
  return {
    name: '澜图备件物流',
    logisticOrder: number,
    phone: '400-000-0001',
    logisticFollowVOList: events
      .map(({ context, ftime, time }) => ({ stateName: context, logisticTimeStr: ftime || time || '' }))
      .reverse(),
  }
})

// ---- Manuals and photos ----

on(getManualList, (call) => {
  const { networkNo, demandNo = '', keyword = '' } = call.data
  siteToSee(call, networkNo)
  // Keeps only products registered beside the deliveries. One without a demand number belongs to
  // the site as a whole and appears under each demand.
  return registrations
    .filter((one) => one.networkNo === networkNo && !one.delivery && !one.ofOrder)
    .filter((one) => !demandNo || !one.demandNo || one.demandNo === demandNo)
    .filter((one) => has(keyword, one.productName, one.productModel, one.serialNo))
    .sort((a, b) => b.time - a.time)
    .map(({ id, productName, productModel, factory, serialNo, photos }) => ({
      id,
      productName,
      productModel,
      productFactory: factory,
      productSerialNum: serialNo,
      fileInfoList: photos.map((code) => ({
        attachCode: code,
        fileUrl: call.origin + downloadAddress(code),
      })),
    }))
})

// Creates an entry without an id and changes the existing one with it. All checks come before the
// first change, so a refusal leaves the registrations as they were.
on(manualCreate, (call) => {
  const { id, networkNo, productSerialNum, productName, productModel, productFactory, productPhotos } =
    call.data
  const order = orderAt(call, networkNo, call.data.orderCode)
  const serialNo = productSerialNum.trim()
  if (!serialNo && !productName.trim()) refuse('请填写序列号或产品名称')
  const isHere = (one: { networkNo: string; ofOrder: string }) => one.networkNo === networkNo && !one.ofOrder
  // An empty serial number gives no twin, so several products known only by name can stand side by
  // side.
  const twin = serialNo && registrations.find((one) => isHere(one) && one.serialNo === serialNo)
  // When an entry is edited it finds itself as its twin, which is allowed.
  if (twin && twin.id !== id) refuse(`序列号${serialNo}已登记`)
  if (productPhotos && !storedFiles.get(productPhotos)) refuse('照片文件不存在，请重新上传')
  const told = { serialNo, productName, productModel, factory: productFactory }
  if (!id)
    return void register({
      ...told,
      networkNo,
      demandNo: order.demandNo,
      userId: call.user.id,
      photos: productPhotos ? [productPhotos] : [],
    })
  const there = registrations.get(id)
  // Entries from a delivery or of a single order can't be changed here, as their product data
  // comes from elsewhere.
  if (!there || !isHere(there) || there.delivery) refuse('登记记录不存在')
  // The sent photo replaces the first one and the rest stay. With photos a and b, sending c gives
  // c and b, while sending b gives b alone. Sending none clears them all.
  const others = there.photos.slice(1).filter((code) => code !== productPhotos)
  Object.assign(there, told, { photos: productPhotos ? [productPhotos, ...others] : [] })
})

/** The newest photo comes first, because lists show the first one. */
on(bindPhotos, (call) => {
  const { productSerialNum, attachCode, orderCode } = call.data
  const order = orderFor(call.user, orderCode, call.role)
  if (!storedFiles.get(attachCode)) refuse('照片文件不存在，请重新上传')
  // A number registered for an order must match that order. Any other is looked up by site, so
  // each order there can add photos to it.
  const there = registrations.find(
    ({ serialNo, ofOrder, networkNo }) =>
      serialNo === productSerialNum && (ofOrder ? ofOrder === orderCode : networkNo === order.networkNo),
  )
  if (!there) refuse('该序列号尚未登记')
  // Binding the same photo again changes nothing, not even its place.
  if (!there.photos.includes(attachCode)) there.photos.unshift(attachCode)
})

// ---- Serial numbers of orders outside of projects ----

/** This endpoint has three addresses. An unknown number isn't an error. */
on(serialNumPro, ({ data }) => {
  // An unknown number, or a product that isn't ours, ends up with empty texts and so counts as not
  // valid.
  const sold = library.get(data.serialNumber)
  const { productName = '', productModel = '' } = sold && isOurs(sold) ? sold : {}
  return { valided: !!productModel, productName, productModel }
})

on(newserialnum, ({ data, user, role }) => {
  // Only checks that the user may see the order; the answer depends on the serial number alone.
  orderFor(user, data.orderCode, role)
  const sold = library.get(data.serialNumber)
  const { productName = '', productModel = '' } = sold && isOurs(sold) ? sold : {}
  return { isValid: !!productModel, productName, productModel }
})

on(orderserialnumber, ({ data, user, role }) => {
  const { orderCode } = orderFor(user, data.orderCode, role)
  return registrations
    .filter(({ ofOrder }) => ofOrder === orderCode)
    .map(({ serialNo: itemSerial, productName, productModel }) => ({ itemSerial, productName, productModel }))
})

/** Both endpoints for adding a serial number answer a text that the scanner shows. */
function addSerial({ data, user, role }: Call<NewOrderSerial>) {
  const { itemSerial, orderCode } = data
  const order = orderFor(user, orderCode, role)
  if (!isOpen(order)) refuse(`订单${stateName(order)}，不能再登记产品`)
  // Here an unknown number is refused. Products that aren't ours are accepted, since `isOurs`
  // isn't asked.
  const sold = library.get(itemSerial) ?? refuse('序列号不存在')
  const { productName, productModel, factory } = sold
  const told = (message: string) => whole({ status: 0, message, data: null })
  // A repeated scan answers with status 0 and its own message, so the scanner shows a hint instead
  // of a failure.
  if (registrations.find((one) => one.ofOrder === orderCode && one.serialNo === itemSerial))
    return told('该序列号已添加，无需重复扫描')
  // The product data comes from the library and not from the request. `ofOrder` ties the entry to
  // the order and keeps it out of the site's manual list.
  register({
    networkNo: order.networkNo,
    ofOrder: orderCode,
    serialNo: itemSerial,
    productName,
    productModel,
    factory,
    userId: user.id,
  })
  return told('序列号添加成功')
}
on(serialNumberAdd, addSerial)
// This address both lists and adds. A request with `itemSerial` comes here and the others go to
// the list above; the cast is needed because the two take and return different types.
on(orderserialnumber, addSerial as never, {
  when: (data) => 'itemSerial' in data,
})
