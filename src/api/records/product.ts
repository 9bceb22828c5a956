/** The maker's products at a site, and the registration of their serial numbers. */

/** A kind of product on a site's list. */
export interface InventoryProduct {
  productName: string
  productModel: string
  /** The maker's number of the material. */
  productSapCode: string
  /** Sent, arrived, and registered. */
  deliveryQuantity: number
  serviceQuantity: number
  scanQuantity: number
}

interface ProductPhoto {
  fileUrl: string
  attachCode: string
}

/** A product that isn't on the site's list, or isn't the maker's. */
export interface RegisteredProduct {
  id: string
  productName: string
  productModel: string
  productFactory: string
  productSerialNum: string
  fileInfoList: ProductPhoto[] | null
}

/** `id` is empty for a new one. */
export interface ManualProduct extends Omit<RegisteredProduct, 'fileInfoList'> {
  /** The photo's code. */
  productPhotos: string
  networkNo: string
  orderCode: string
  workOrderCode: string
  /** The name of the person who enters it. */
  scanUser: string
}

/** A serial number that was registered for an order. */
export interface OrderSerial {
  itemSerial: string
  productName: string
  productModel: string
}

export interface NewOrderSerial extends OrderSerial {
  orderCode: string
  itemType: '1'
}

/** The scanner's result for a serial number. */
export interface ScannedProduct {
  productSerialNum: string
  productName?: string
  productModel?: string
  /** "1": one of the maker's. */
  qvxFlag?: string
  /** "01": on the site's list, "02": beside it. */
  scanState?: string
  /** "成功", where it is registered with an order and not with a site. */
  writeOffState?: string
  /** The number that can still be drawn from a warehouse. */
  canCollectionCount?: number
}

export interface SiteSerial {
  productSerialNum: string
  networkNo: string
  scanUser: string
}

export interface PhotoOfProduct {
  productSerialNum: string
  attachCode: string
  orderCode: string
  workOrderCode: string
}

/** The product data of a serial number. `valided` is false for an unknown one. */
export interface KnownSerial {
  valided: boolean
  productName: string
  productModel: string
}

/** A material of a site, with its registered products and its parcels. */
export interface MaterialDetail {
  fileInfoList: { productSerialNum: string; fileInfoList: Pick<ProductPhoto, 'fileUrl'>[] }[] | null
  logisticsList: { oiShnum: string; phone: string; expressUrl: string }[] | null
  /** 0: the maker's server knows the parcels' ways; else the carrier's page does. */
  haBizBranch: number
}

/** A fault of a product, reported from a service order or a work order. */
export interface NewProductProblem {
  orderCode: string
  /** Empty when it was reported from the service order. */
  workOrderCode: string
  /** 10 LCD, 20 LED, 30 others. */
  productType: number
  productName: string
  productModel: string
  itemSerial: string
  /** "1": name and model are the library's; "2": the user's own words. */
  itemSerialType: '1' | '2'
  reasonId: string
  description: string
  /** Codes. */
  pictureList: string[]
}

export interface ProductProblem extends Omit<
  NewProductProblem,
  'pictureList' | 'orderCode' | 'workOrderCode' | 'itemSerialType'
> {
  id: string
  reasonName: string
  createdBy: string
  /** When it was reported. */
  time?: number | null
  pictureList: { url: string }[] | null
}

/** The tracking of a delivery note's parcels. */
export interface DeliveryNote {
  /** The carrier's. */
  name: string
  logisticOrder: string
  phone: string
  logisticFollowVOList: { stateName: string; logisticTimeStr: string }[] | null
}
