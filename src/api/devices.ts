import { endpoint } from './endpoint'
import { EVENT_URL } from './env'
import type {
  BindDevice,
  BindProblem,
  BindProblemItem,
  DeviceBinding,
  DeviceRecord,
  VideoDevice,
} from './records/device'

/** The user's cloud devices */
export const getAppDeviceList = endpoint<
  { list: VideoDevice[]; total: number },
  { pageNum: number; pageSize: number; keyword: string }
>('POST', EVENT_URL + '/mobile/bindDevice/app/getAppDeviceList', 'code')
/** Devices bound to an order */
export const getAppBindDeviceList = endpoint<VideoDevice[], { supplierName: string; keyword: string }>(
  'GET',
  EVENT_URL + '/mobile/bindDevice/app/getAppBindDeviceList',
  'code',
)
/** Bind or unbind a device */
export const bindOrUnBindDevice = endpoint<unknown, BindDevice>(
  'POST',
  EVENT_URL + '/mobile/bindDevice/bindOrUnBindDevice',
  'code',
)
/** Last binding of a task */
export const getLastBindByTaskNo = endpoint<DeviceBinding | null, { taskNo: string }>(
  'GET',
  EVENT_URL + '/mobile/bindDevice/app/getLastBindByTaskNo',
  'code',
)
/** Binding history */
export const getAppDeviceRecordList = endpoint<
  { list: DeviceRecord[]; total: number },
  { pageNum: number; pageSize: number; taskNo?: string; deviceId?: string }
>('POST', EVENT_URL + '/mobile/bindDevice/app/getAppDeviceRecordList', 'code')
/** Binding check of an order */
export const checkDeviceBind = endpoint<boolean, { engineerId: string; taskNo: string }>(
  'GET',
  EVENT_URL + '/mobile/bindDevice/checkBind',
  'code',
)
/** Report a binding problem */
export const createBindAbnormal = endpoint<unknown, BindProblem>(
  'POST',
  EVENT_URL + '/mobile/bindDevice/createAbnormal',
  'code',
)
/** Reported binding problems */
export const getAppAbnormalList = endpoint<
  BindProblemItem[] | { list?: BindProblemItem[] | null } | null,
  { engineerId: string; taskNo: string; abnormalState?: string }
>('GET', EVENT_URL + '/mobile/bindDevice/getAppAbnormalList', 'code')
