import { piecesOf } from '@/lib/label'

/** The kinds of products. Each has its own list of problems. */
export const PRODUCTS = [
  { value: 10, label: 'LCD' },
  { value: 20, label: 'LED' },
  { value: 30, label: '其他' },
]
export const LCD = 10
export const productKind = (productType: number): string =>
  PRODUCTS.find(({ value }) => value === Number(productType))?.label ?? '其他'

/** The serial number is the fourth part of a product's label. */
export const serialOnLabel = (label: string): string => piecesOf(label)[3] ?? ''

export interface FoundSerial {
  itemSerial: string
  /** Both are empty if the maker's library doesn't know the product. */
  productName: string
  productModel: string
  /** There was no network to look it up, so that happens when the report is sent. */
  later?: boolean
}
