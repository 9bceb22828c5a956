import type { OrderSerial } from '@/api/records/product'

/** Some endpoints return an object with numbered keys in place of a list. */
export const serialsIn = (data: OrderSerial[] | Record<string, OrderSerial> | null): OrderSerial[] =>
  Object.values(data ?? {})

/** Filters the products by a keyword, with the same rules as the server's search. */
export function matching(rows: OrderSerial[], keyword: string): OrderSerial[] {
  const wanted = keyword.trim().toLowerCase()
  return rows.filter(({ itemSerial, productName, productModel }) =>
    [itemSerial, productName, productModel].some((text) => text?.toLowerCase().includes(wanted)),
  )
}
