/*
 * Answers the phone's requests about video devices and turns stored bindings and reports into what
 * the app shows. Which order a device is on is not kept on the device; it follows from the one
 * binding that hasn't ended, which the model looks up. Access to an order goes through `orderFor`,
 * while device lists are limited to the user's provider. Orders that are finished, cancelled or
 * rejected free their device by themselves, and a scenario step settles the reports of failed
 * bindings.
 */
import type { VideoDevice } from '../../../src/api/records/device'
import {
  bindOrUnBindDevice,
  checkDeviceBind,
  createBindAbnormal,
  getAppAbnormalList,
  getAppBindDeviceList,
  getAppDeviceList,
  getAppDeviceRecordList,
  getLastBindByTaskNo,
} from '../../../src/api/devices'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { labels } from '../../labels'
import { on, page, refuse } from '../../on'
import { makerSteps } from '../../scenarios'
import { who, type Role, type User } from '../../who'
import { tellOf } from '../notices/messages'
import { isNobodys, orders, stateName } from '../orders/model'
import { whenMoved } from '../orders/moves'
import { STAFF } from '../people'
import { orderFor } from '../workorders/model'
import {
  bind,
  bindingOf,
  bindingReports,
  bindings,
  devices,
  orderOfDevice,
  unbind,
  type BindingReport,
  type Device,
} from './model'
import './seed'

const step = makerSteps('设备')

// When the work is over, its device is unbound.
whenMoved(['feedback', 'cancel', 'reject'], ({ order: { orderCode } }) => {
  // Orders without a device have no current binding, and then there is nothing to end.
  const binding = bindingOf(orderCode)
  if (binding) unbind(binding.deviceId, orderCode)
})

labels('视频设备', () =>
  devices.all().map(({ deviceNo, deviceName }) => ({ text: deviceNo, title: deviceName })),
)

function shown(device: Device): VideoDevice {
  // An unbound device yields an empty number here, and so an empty state below.
  const taskNo = orderOfDevice(device.deviceId)
  const order = orders.get(taskNo)
  return {
    deviceId: device.deviceId,
    deviceNo: device.deviceNo,
    deviceName: device.deviceName,
    taskNo,
    taskState: order ? stateName(order) : '',
  }
}

/** The devices of the user's provider, filtered by name or number. */
const devicesOf = (user: User, keyword: unknown) => {
  // A missing keyword becomes an empty text, which every name contains, so the list is then
  // unfiltered. The number is searched as well as the name.
  const text = String(keyword ?? '').trim()
  // The first condition keeps a user without a provider from matching devices that have none
  // either.
  return devices.filter(
    ({ supplierId, deviceName, deviceNo }) =>
      !!supplierId &&
      supplierId === user.supplierId &&
      (deviceName.includes(text) || deviceNo.includes(text)),
  )
}

on(getAppDeviceList, ({ data, user }) => {
  const { list, total } = page(devicesOf(user, data.keyword), data)
  return { list: list.map(shown), total }
})

/** Whether the user may bind and unbind the order's device: he works on the order, or administers it. */
function mayTurn(orderCode: string, user: User, role: Role): boolean {
  // `orderFor` throws when the user has no access. In a list that must only hide the unbind button
  // of one row, not fail the whole request, so the error becomes `false`.
  try {
    return !!orderFor(user, orderCode, role)
  } catch {
    return false
  }
}

/** All bindings of an order or of a device, the newest first. */
on(getAppDeviceRecordList, ({ data, user, role }) => {
  const { taskNo, deviceId } = data
  // With a task number, `orderFor` has already checked the access; without one, `order` stays
  // empty and the next line compares the device's provider instead.
  const order = taskNo && orderFor(user, taskNo, role).orderCode
  if (!order && devices.get(deviceId)?.supplierId !== user.supplierId) refuse('设备不存在')
  // Each condition applies only if its value was given, so an order together with a device finds
  // just the bindings between these two.
  const found = bindings
    .filter((one) => (!order || one.orderCode === order) && (!deviceId || one.deviceId === deviceId))
    .sort((a, b) => b.time - a.time)
  const { list, total } = page(found, data)
  // `shown` reports the order that the device is on now, so the number and state are overwritten
  // afterwards with those of the binding. A device that moved from order A to B still shows A in
  // its older row. Only a binding that hasn't ended can be undone.
  return {
    total,
    list: list.map(({ id, orderCode, userId, time, ended, ...one }) => ({
      id,
      ...shown(devices.get(one.deviceId)!),
      taskNo: orderCode,
      taskState: stateName(orders.get(orderCode)!),
      bindTime: date(time, 'yyyy-MM-dd hh:mm'),
      mayUnbind: !ended && mayTurn(orderCode, user, role),
      unBindTime: ended ? date(ended, 'yyyy-MM-dd hh:mm') : '',
      bindUser: who(userId)?.name ?? '',
      bindUserNotes: who(userId)?.domainAccount ?? '',
    })),
  }
})

on(getAppBindDeviceList, ({ data, user }) => devicesOf(user, data.keyword).map(shown))

on(getLastBindByTaskNo, ({ data, user, role }) => {
  // Looks at the current binding only; once it has ended, the answer is null although the history
  // still has it.
  const binding = bindingOf(orderFor(user, data.taskNo, role).orderCode)
  const device = binding && devices.get(binding.deviceId)
  if (!device) return null
  const binder = who(binding.userId)
  return {
    ...shown(device),
    bindTime: date(binding.time, 'yyyy-MM-dd hh:mm'),
    bindUser: binder?.name ?? '',
    bindUserNotes: binder?.domainAccount ?? '',
  }
})

on(checkDeviceBind, ({ data, user, role }) => orderFor(user, data.taskNo, role).mustBindDevice)

on(bindOrUnBindDevice, ({ data, user, role }) => {
  const order = orderFor(user, data.taskNo, role)
  // The id wins over the number; the number is tried only if no device has that id.
  const named = devices.get(data.deviceId) ?? devices.find((one) => one.deviceNo === data.deviceNo)
  // The device may belong to the user's provider or to the order's. An unknown device and one of
  // another provider get the same message.
  if (!named || ![user.supplierId, order.supplierId].includes(named.supplierId)) refuse('设备不存在')
  // Checked for binding only, so a device can still be taken off an order that was voided or
  // reassigned.
  if (data.bindState && isNobodys(order)) refuse('订单已作废或改派，无需绑定设备')
  // Binding also ends the device's binding to another order and the order's binding to another
  // device. Repeating an existing binding changes nothing.
  if (data.bindState) bind(named.deviceId, order.orderCode, user.id)
  else unbind(named.deviceId, order.orderCode)
})

on(createBindAbnormal, ({ data, user, role }) => {
  const order = orderFor(user, data.taskNo, role)
  // Trimmed first, so that a reason of mere spaces is refused below.
  const abnormalDes = String(data.abnormalDes ?? '').trim()
  if (!devices.get(data.deviceId)) refuse('请选择设备')
  if (!abnormalDes) refuse('请输入无法绑定的原因')
  // Reports start in state '0', which the scenario step looks for. The reason is cut to 200
  // characters rather than refused.
  bindingReports.add({
    orderCode: order.orderCode,
    workOrderId: String(data.workOrderId ?? ''),
    deviceId: data.deviceId,
    userId: user.id,
    abnormalDes: abnormalDes.slice(0, 200),
    abnormalState: '0',
    time: now(),
  } as BindingReport)
})

on(getAppAbnormalList, ({ data, user }) =>
  bindingReports
    .filter((one) => one.userId === user.id && (!data.taskNo || one.orderCode === data.taskNo))
    .filter((one) => !data.abnormalState || one.abnormalState === String(data.abnormalState))
    .sort((a, b) => b.time - a.time)
    .map((one) => {
      // Missing devices are tolerated: the report is still listed, with an empty number and name.
      const device = devices.get(one.deviceId)
      return {
        id: one.id,
        engineerId: one.userId,
        taskNo: one.orderCode,
        workOrderId: one.workOrderId,
        abnormalDes: one.abnormalDes,
        abnormalState: one.abnormalState,
        deviceId: one.deviceId,
        deviceNo: device?.deviceNo ?? '',
        deviceName: device?.deviceName ?? '',
        createUser: who(one.userId)?.name ?? '',
        createTime: date(one.time),
        businessCategoryCode: orders.get(one.orderCode)?.businessCategoryCode,
        ...(one.reviewed && {
          approvalUser: one.reviewed.by,
          updateTime: date(one.reviewed.time),
          rejectRemark: one.reviewed.remark,
        }),
      }
    }),
)

step('bindingReport', {
  title: '处理绑定异常反馈',
  // Only undecided reports are offered; a decision changes the state, so the same report isn't
  // offered again.
  records: () =>
    bindingReports
      .filter((one) => one.abnormalState === '0')
      .map((one) => ({ id: one.id, title: `${who(one.userId)?.name} ${one.abnormalDes}` })),
  ways: [
    { title: '通过', more: { accept: true } },
    { title: '驳回', more: { accept: false } },
  ],
  run: (
    id,
    {
      accept = true,
      remark = '设备已在其他订单解绑，请重新扫码绑定。',
    }: { accept?: boolean; remark?: string },
  ) => {
    // The default remark explains a refusal, so it is dropped when the report is accepted.
    const reviewed = { time: now(), by: STAFF.assistant.name, remark: accept ? '' : remark }
    const report = bindingReports.get(id)!
    Object.assign(report, { abnormalState: accept ? '1' : '2', reviewed })
    const title = `绑定异常反馈${accept ? '已通过' : '被驳回'}`
    // An accepted report has an empty remark, so the message repeats the engineer's own reason
    // instead.
    tellOf(report.userId, 'binding', report.orderCode, title, reviewed.remark || report.abnormalDes)
  },
})
