import { piecesOf } from '@/lib/label'

/** Kinds of product that have faults of their own. */
export const PRODUCTS = [
  { value: 10, label: 'LCD' },
  { value: 20, label: 'LED' },
  { value: 30, label: '其他' },
]
export const LCD = 10
export const productKind = (productType: number): string =>
  PRODUCTS.find(({ value }) => value === Number(productType))?.label ?? '其他'

/** The fourth piece on a product's label is its serial number. */
export const serialOnLabel = (label: string): string => piecesOf(label)[3] ?? ''

export interface FoundSerial {
  itemSerial: string
  /** Both empty where the maker's library doesn't know them. */
  productName: string
  productModel: string
}
