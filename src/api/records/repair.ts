/** Spare parts used in a repair, and devices sent in for repair. */

export interface PartsUsed {
  /** The service order's code. */
  taskNo: string
  demandNo?: string
  itemList: UsedPart[]
  /** Photos of the repair's effect. */
  repairAttachCodeList: string[]
  /** "0": nothing was replaced. */
  useReplacementFlag: '0' | '1'
}

/** Files by their codes; the lists with "Img" hold their addresses in the same order. */
interface UsedPart {
  id: number
  itemRemark: string
  itemNum: number
  /** Photos of the damaged part. */
  origAttachCodeList: string[]
  origAttachCodeImgList: string[]
  /** Photos of the replacement. */
  spareAttachCodeList: string[]
  spareAttachCodeImgList: string[]
}

/** A repair centre. */
export interface ServicePoint {
  /** The province; missing for some. */
  provn: string
  name3: string
  address: string
  contact: string
  phone: string
  /** The company code. */
  bukrs: string
}

/** The sales data of a serial number. */
export interface SoldProduct {
  /** "QJ": a product of the consumer brand. */
  CPTYP: string
  /** The model. */
  maktx: string
  matnr: string
}

export interface NewRepairDevice {
  serialNo: string
  productModel: string
  matnr: string
  maintenanceDescription: string
}

interface RepairAddress {
  sendContactor: string
  sendPhone: string
  /** Where the devices come back to; only of those sent in by parcel. */
  provinceName?: string
  cityName?: string
  districtName?: string
  sendAddressDetail?: string
  maintenanceName: string
  maintenanceAddress: string
  maintenanceContactor: string
  maintenancePhone: string
  /** 1 sent in by parcel, 2 brought in. */
  maintenanceType: 1 | 2
}

export interface NewRepair extends RepairAddress {
  productMaintenanceDetails: NewRepairDevice[]
  /** The service order's code. */
  serviceNo: string
  bukrs: string
  updateUser: string
  createUser: string
  roleId: string
}

export interface RepairQuery {
  current: number
  pageSize: number
  roleId: string
  facilitatorName: string
  userAccount: string
  createUser: string
}

export interface RepairDevice extends NewRepairDevice {
  /** "维修中" while it is in repair. */
  maintenanceStatus: string
  actualProblem?: string
  fixDate?: string
  resultDescription?: string
  /** The parcel in which it comes back: carrier and number. */
  express?: string
  expressNo?: string
}

export interface Repair extends RepairAddress {
  id: string
  maintenanceNo: string
  projectName: string
  productMaintenanceDetails: RepairDevice[]
}

/** A step of a returned parcel's tracking. */
export interface ReturnEvent {
  OPREMARK: string
  OPTIME: string
}
