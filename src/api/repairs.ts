import { endpoint } from './endpoint'
import { MOBILE_URL, ONSITE_URL } from './env'
import type { Rows } from './records/page'
import type {
  NewRepair,
  PartsUsed,
  Repair,
  RepairQuery,
  ReturnEvent,
  ServicePoint,
  SoldProduct,
} from './records/repair'

/** Product of a serial number, for a repair request */
export const searchNum = endpoint<SoldProduct, { serialNum: string }>(
  'GET',
  ONSITE_URL + '/thirdpart/productMaintenance/getSerialNumInfo',
  'code',
)
/** Create a repair request */
export const createRepair = endpoint<unknown, NewRepair>(
  'POST',
  ONSITE_URL + '/thirdpart/productMaintenance/createProductMaintenance',
  'code',
)
/** Service points that take repairs */
export const getServivePoint = endpoint<ServicePoint[] | null, object>(
  'GET',
  ONSITE_URL + '/thirdpart/productMaintenance/getServivePoint',
  'any',
)
/** List of repair requests */
export const searchProductMaintenance = endpoint<Rows<Repair>, RepairQuery>(
  'POST',
  ONSITE_URL + '/thirdpart/productMaintenance/app/searchProductMaintenance',
  'code',
)
/** Repair-request detail */
export const getProductMaintenanceDetail = endpoint<Repair, { id: string }>(
  'POST',
  ONSITE_URL + '/thirdpart/productMaintenance/getProductMaintenanceDetail',
  'code',
)
/** Logistics of a repair (`logisticNo`) */
export const getLogisticInfosb = endpoint<ReturnEvent[] | null, { logisticNo: string; rpentInfo: 2 }>(
  'POST',
  ONSITE_URL + '/thirdpart/equipmentLogistic/getLogisticInfo',
  'code',
)
/** Save the spare-part registration form */
export const saveReplace = endpoint<unknown, PartsUsed>('POST', MOBILE_URL + '/zk/saveReplace', 'status')
