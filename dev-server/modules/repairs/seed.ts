/*
 * Creates one repair order that is already being worked on, then a history of repair requests for
 * the same engineer and one request by another person. The requests go through `sendIn` and
 * `sendBack` under a shifted clock, so they pass the same checks as real ones and carry past
 * times. `request` builds their content from a turn number, which picks point, devices, faults and
 * way of sending.
 */
import { DAY, HOUR } from '../../../src/lib/time'
import { TASK } from '../../../src/api/records/order'
import type { NewRepair } from '../../../src/api/records/repair'
import { at, now } from '../../clock'
import { seed } from '../../scenarios'
import { who, type User } from '../../who'
import { library, soldAs } from '../goods/library'
import { addSiteNear, orders } from '../orders/model'
import { orderOf, workOrdersOf } from '../workorders/model'
import { atShop, beginDay, sendOut } from '../workorders/seed'
import { sendBack, sendIn } from './model'
import { POINTS } from './points'

/** A partner's repair that only needs to be ended, and repair requests in every state. */
seed('repairs', ['workorders', 'persons', 'library'], () => {
  const engineer = who('13900000001')!
  const networkNo = 'WD7100'
  addSiteNear('WD0001', networkNo, '斜塘老街消防控制室')
  const sent = now() - 28 * HOUR
  const repair = {
    ...({ taskType: TASK.maintain, taskName: '维护', taskSubcategory: '录像机频繁重启' } as const),
    networkNo,
    signInRange: null,
    needCompletionTime: now() + 2 * DAY,
    forPartner: true,
    orderDes: '录像机每隔数小时重启一次，携带备用电源和硬盘上门，更换下来的部件请拍照登记。',
  }
  // `repair` is spread last so that its site and task replace those of `atShop`. The order was
  // sent 28 hours ago for a visit one hour later.
  const work = at(sent, () => sendOut({ ...atShop(engineer, 1), ...repair }, engineer, [], sent + HOUR))
  beginDay(work, engineer, now() - 3 * HOUR)

  const mine = orders.filter((order) =>
    workOrdersOf(order.orderCode).some(({ operatorId }) => operatorId === engineer.id),
  )
  // Runs from the oldest request, 42 days ago, to the newest, three days ago.
  for (let back = 14; back >= 1; back--) {
    const time = now() - back * 3 * DAY
    const one = at(time, () => sendIn(mine[back % mine.length]!, engineer, request(engineer, back)))
    // Requests 14 to 4 are returned after two days; the last three stay in repair. The next
    // request follows after three days, so a device that appears in two neighbouring requests is
    // free again by then. Otherwise `sendIn` would refuse it.
    if (back > 3) at(time + 2 * DAY, () => sendBack(one, ['顺丰速运', '中通快递', ''][back % 3]!))
  }
  at(now() - DAY, () => sendIn(orderOf(work), who('13900000011')!, request(engineer, 15)))
})

const FAULTS = ['通电后反复重启', '夜间画面发白，红外灯不亮', '网口指示灯不亮，无法搜索到设备']

function request({ name }: User, turn: number): NewRepair {
  const { name3, address, contact, phone, bukrs } = POINTS[turn % POINTS.length]!
  const devices = library.filter((one) => one.serialNo.startsWith('LT26') && soldAs(one).CPTYP === 'LT')
  // Each fourth turn sends two devices: turn 8 takes devices 8 and 9. Missing ones are dropped,
  // but a request left without devices is refused by `sendIn`, so turn 15 needs at least 16
  // matching devices in the library.
  const chosen = [devices[turn], ...(turn % 4 ? [] : [devices[turn + 1]])].flatMap((one) => one ?? [])
  return {
    productMaintenanceDetails: chosen.map((device, index) => ({
      serialNo: device.serialNo,
      matnr: device.sapCode,
      productModel: soldAs(device).maktx,
      maintenanceDescription: FAULTS[(turn + index) % FAULTS.length]!,
    })),
    serviceNo: '',
    maintenanceName: name3,
    maintenanceAddress: address,
    maintenanceContactor: contact,
    maintenancePhone: phone,
    bukrs,
    maintenanceType: turn % 5 ? 1 : 2,
    sendContactor: name,
    sendPhone: '13900000001',
    updateUser: name,
    createUser: name,
    roleId: '1',
    ...(turn % 5 && {
      provinceName: '江苏省',
      cityName: '苏州市',
      districtName: '吴中区',
      sendAddressDetail: '金鸡湖大道99号西北区7幢澄远机电备件仓（请走3号货梯）',
    }),
  }
}
