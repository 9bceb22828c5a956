/*
 * Keeps the repair requests and takes their devices from being repaired to repaired. `sendIn`
 * checks and stores a request, `sendBack` later changes its devices in place and adds the tracking
 * of the parcel, and `shown` turns a stored record into the form for clients. The request has no
 * state of its own: `isHere` derives it from the status of the devices, which `sendIn` also reads
 * to refuse a device that is still in repair.
 */
import { HOUR } from '../../../src/lib/time'
import type { NewRepair, Repair, RepairDevice } from '../../../src/api/records/repair'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { refuse } from '../../on'
import { collection } from '../../store'
import type { User } from '../../who'
import { library, soldAs } from '../goods/library'
import { nextCode, orders, projectOf, type Order } from '../orders/model'

interface Device extends RepairDevice {
  /** The tracking entries of the parcel, the first one first. */
  events: { time: number; text: string }[]
}

/** A repair request, which may contain several devices. */
export interface SentIn extends Omit<
  NewRepair,
  'productMaintenanceDetails' | 'updateUser' | 'createUser' | 'roleId'
> {
  id: string
  maintenanceNo: string
  userId: string
  supplierId: string
  time: number
  devices: Device[]
}

export const repairs = collection<SentIn>('repairs')

const HERE = '维修中'
const DONE = '已修复'
export const isHere = ({ devices }: SentIn) => devices.some((one) => one.maintenanceStatus === HERE)

/**
 * All devices are checked before anything is stored, so a refused request leaves no trace. A
 * repaired device may be sent in again, because the search matches the status as well as the
 * serial number.
 */
export function sendIn(order: Order, user: User, given: NewRepair): SentIn {
  const { productMaintenanceDetails } = given
  if (!productMaintenanceDetails.length) refuse('请填写产品信息')
  for (const { serialNo, maintenanceDescription } of productMaintenanceDetails) {
    if (!library.get(serialNo)) refuse(`序列号${serialNo}不存在`)
    if (!maintenanceDescription.trim()) refuse('请填写完整产品信息')
    const there = repairs.find(({ devices }) =>
      devices.some((one) => one.serialNo === serialNo && one.maintenanceStatus === HERE),
    )
    if (there) refuse(`设备${serialNo}已在返修中，申请单号${there.maintenanceNo}`)
  }
  const { provinceName, cityName, districtName, sendAddressDetail, sendContactor, sendPhone, bukrs } = given
  const { maintenanceName, maintenanceAddress, maintenanceContactor, maintenancePhone } = given
  // The type may arrive as a number or a string; 2 and '2' both mean that there is no parcel.
  // Anything else counts as a parcel and is stored as 1, and just then the sender's address is
  // kept.
  const byParcel = Number(given.maintenanceType) !== 2
  // The record is built without an `id`, which the cast hides from the type checker. The supplier
  // is taken from the order, not from the user.
  return repairs.add({
    maintenanceName,
    maintenanceAddress,
    maintenanceContactor,
    maintenancePhone,
    bukrs,
    sendContactor,
    sendPhone,
    maintenanceType: byParcel ? 1 : 2,
    ...(byParcel && { provinceName, cityName, districtName, sendAddressDetail }),
    serviceNo: order.orderCode,
    maintenanceNo: nextCode('FX'),
    userId: user.id,
    supplierId: order.supplierId,
    time: now(),
    devices: productMaintenanceDetails.map(({ serialNo, maintenanceDescription }) => {
      // `productModel` and `matnr` are read from the library; what the request says about them is
      // ignored.
      const { maktx: productModel, matnr } = soldAs(library.get(serialNo)!)
      return { serialNo, productModel, matnr, maintenanceDescription, maintenanceStatus: HERE, events: [] }
    }),
  } as unknown as SentIn)
}

let parcels = 0

/** All devices are repaired, and are sent back in one parcel or picked up. */
export function sendBack(repair: SentIn, express: string): void {
  // The last digit comes from a running counter, so parcels sent at the same clock time differ, up
  // to ten of them: with the counter at 12 the number ends in 2. Without an express service no
  // number is made and the counter stays.
  const number = express && `${express.startsWith('顺丰') ? 'SF' : 'ZT'}${now()}${parcels++ % 10}`
  // All tracking entries are written at once, with times up to 14 hours ahead. Whoever reads them
  // must leave out those later than `now()`.
  for (const device of repair.devices)
    Object.assign(device, {
      maintenanceStatus: DONE,
      actualProblem: '电源模块电容鼓包，供电不稳导致反复重启',
      fixDate: date(now(), 'yyyy-MM-dd'),
      resultDescription: '已更换电源模块，连续通电测试 24 小时正常',
      ...(express && { express, expressNo: number }),
      events: express
        ? [
            { time: now(), text: '【苏州市】维修服务站已寄出，快递员已揽收' },
            { time: now() + 5 * HOUR, text: '快件到达【无锡集散中心】' },
            { time: now() + 14 * HOUR, text: '快件已发往目的地，预计次日送达' },
          ]
        : [],
    })
}

/**
 * Owner, supplier, time, `bukrs` and the tracking entries stay out of the reply. `serviceNo` is
 * taken out too and serves to find the project name, so the order must still exist.
 */
export function shown(repair: SentIn): Repair {
  const {
    devices,
    userId: _user,
    supplierId: _supplier,
    time: _time,
    serviceNo,
    bukrs: _code,
    ...rest
  } = repair
  return {
    ...rest,
    projectName: projectOf(orders.get(serviceNo)!).projectName,
    productMaintenanceDetails: devices.map(({ events: _events, ...device }) => device),
  }
}
