import { now } from '../../clock'
import { refuse } from '../../on'
import { collection } from '../../store'

/** A video device of a provider. */
export interface Device {
  /** The device's id. */
  deviceId: string
  deviceNo: string
  deviceName: string
  supplierId: string
}

/** The binding of a device to an order. A device watches one order at a time; earlier bindings are kept as history. */
export interface Binding {
  id: string
  deviceId: string
  orderCode: string
  userId: string
  time: number
  ended: number | null
}

export interface BindingReport {
  id: string
  orderCode: string
  workOrderId: string
  deviceId: string
  userId: string
  abnormalDes: string
  abnormalState: '0' | '1' | '2'
  time: number
  reviewed?: { time: number; by: string; remark: string }
}

export const devices = collection<Device>('devices', 'deviceId')
export const bindings = collection<Binding>('bindings')
export const bindingReports = collection<BindingReport>('bindingReports')

export const bindingOf = (orderCode: string) =>
  bindings.find((one) => one.orderCode === orderCode && !one.ended)
export const orderOfDevice = (deviceId: string) =>
  bindings.find((one) => one.deviceId === deviceId && !one.ended)?.orderCode ?? ''

/** Binds a device to an order. The order's previous device becomes free. */
export function bind(deviceId: string, orderCode: string, userId: string): void {
  if (!devices.get(deviceId)) refuse('设备不存在')
  if (orderOfDevice(deviceId) === orderCode) return
  release((one) => one.deviceId === deviceId || one.orderCode === orderCode)
  bindings.add({ deviceId, orderCode, userId, time: now(), ended: null } as Binding)
}

export const unbind = (deviceId: string, orderCode: string) =>
  release((one) => one.deviceId === deviceId && one.orderCode === orderCode)

function release(which: (one: Binding) => boolean) {
  for (const one of bindings.filter((binding) => !binding.ended && which(binding))) one.ended = now()
}
