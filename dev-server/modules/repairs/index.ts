/** Spare parts that were used for a partner's repair, and devices that were sent in for repair. */
import {
  createRepair,
  getLogisticInfosb,
  getProductMaintenanceDetail,
  getServivePoint,
  saveReplace,
  searchNum,
  searchProductMaintenance,
} from '../../../src/api/repairs'
import type { PartsUsed, Repair } from '../../../src/api/records/repair'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { labels } from '../../labels'
import { on, page, refuse } from '../../on'
import { makerSteps } from '../../scenarios'
import { collection } from '../../store'
import type { Role, User } from '../../who'
import { storedFiles } from '../files'
import { isOurs, library, soldAs } from '../goods/library'
import { facts } from '../orders/facts'
import { tellOf } from '../notices/messages'
import { orderToReport } from '../workorders/model'
import { isAdministrator } from '../../who'
import { isHere, repairs, sendBack, sendIn, shown, type SentIn } from './model'
import { POINTS } from './points'
import './parcels'
import './seed'

const step = makerSteps('返修')

// ---- Spare parts ----

/** The spare parts by order and person: each engineer registers what he has used. */
const used = collection<PartsUsed & { id: string; userId: string; time: number }>('partsUsed')

facts('repairs', (order) => ({
  lumengProject: order.forPartner,
  zkOrderType: order.forPartner ? '维修' : '',
}))

/** Registering again replaces the user's own list, not those of his colleagues. */
on(saveReplace, ({ data, user }) => {
  // The order's own code, not the `taskNo` as sent, goes into the record and its key.
  const { orderCode } = orderToReport(user, data.taskNo)
  const replaced = data.useReplacementFlag === '1'
  // The checks apply to flag '1'. A registration without replaced parts skips them and is stored
  // as well.
  if (replaced) {
    if (!data.itemList.length) refuse('请填写备件信息')
    const codes = data.itemList.flatMap((one) => [...one.origAttachCodeList, ...one.spareAttachCodeList])
    // The photos of old parts, new parts and the repair itself are checked together. One code
    // without a stored file refuses the whole registration before anything is written.
    if ([...codes, ...data.repairAttachCodeList].some((code) => !storedFiles.get(code)))
      refuse('照片文件不存在，请重新上传')
  }
  // The key joins order and person, so a second registration by the same engineer meets his first,
  // while a colleague's has another key. The fields after the spread win over those in the
  // request, so `userId` and `time` can't be set by the client.
  used.add({ ...data, id: `${orderCode} ${user.id}`, taskNo: orderCode, userId: user.id, time: now() })
})

// ---- Devices for repair ----

labels('返修设备', () =>
  library
    .filter(({ serialNo }) => serialNo.startsWith('LT26'))
    .map((one) => ({ text: one.serialNo, title: soldAs(one).maktx })),
)

on(getServivePoint, () => POINTS)

// The number is turned into a string because the library is keyed by strings. A device that isn't
// ours is refused in the same words as an unknown one.
on(searchNum, ({ data }) => {
  const sold = library.get(String(data.serialNum))
  return sold && isOurs(sold) ? soldAs(sold) : refuse('序列号不存在，请核对后重试')
})

// `void` keeps the stored record out of the reply.
on(createRepair, ({ data, user, role }) => void sendIn(orderToReport(user, data.serviceNo, role), user, data))

/** Administrators see the requests of all their people, others only their own. */
const mine = (user: User, role: Role) => (one: SentIn) =>
  one.userId === user.id || (isAdministrator(user, role) && one.supplierId === user.supplierId)

// Sorting comes before paging, so the first page holds the newest requests. `total` counts all the
// requests the user may see, while `shown` runs just for the rows of the page.
on(searchProductMaintenance, ({ data, user, role }) => {
  const rows = repairs.filter(mine(user, role)).sort((a, b) => b.time - a.time)
  const { list, total } = page(rows, data)
  return { list: list.map(shown), total }
})

// A request that the user may not see is refused in the same words as one that doesn't exist.
on(getProductMaintenanceDetail, ({ data, user, role }): Repair => {
  const repair = repairs.get(data.id)
  return repair && mine(user, role)(repair) ? shown(repair) : refuse('返修记录不存在')
})

// Devices of one parcel share number and entries, so the first match is enough. Entries with a
// time still to come are held back: six hours after dispatch, two of the three are returned.
// Without a match the result is undefined.
on(getLogisticInfosb, ({ data, user, role }) =>
  repairs
    .filter(mine(user, role))
    .flatMap(({ devices }) => devices)
    .find(({ expressNo }) => expressNo === data.logisticNo)
    ?.events.filter(({ time }) => time <= now())
    .map(({ time, text }) => ({ OPREMARK: text, OPTIME: date(time) })),
)

step('repaired', {
  title: '返修设备修好并寄回',
  records: () =>
    repairs.filter(isHere).map((one) => ({
      id: one.maintenanceNo,
      title: `${one.maintenanceNo} ${one.devices.map(({ productModel }) => productModel).join('、')}`,
    })),
  ways: [
    { title: '顺丰', more: { express: '顺丰速运' } },
    { title: '其他快递', more: { express: '中通快递' } },
    { title: '自取', more: { express: '' } },
  ],
  // The step identifies a request by its `maintenanceNo`, which isn't the key of the collection,
  // hence `find`. The notice below needs the record's `id` instead.
  run: (number, { express = '顺丰速运' }: { express?: string }) => {
    const repair = repairs.find(({ maintenanceNo }) => maintenanceNo === number)!
    sendBack(repair, express)
    const content = `返修单${number}的设备已修好，${express ? `由${express}寄回` : '请到服务站自取'}。`
    tellOf(repair.userId, 'repair', repair.id, '返修设备已修好', content)
  },
})
