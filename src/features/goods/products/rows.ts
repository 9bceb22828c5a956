import type { OrderSerial } from '@/api/records/product'

/** Some answers number their rows instead of listing them. */
export const serialsIn = (data: OrderSerial[] | Record<string, OrderSerial> | null): OrderSerial[] =>
  Object.values(data ?? {})

/** What the user looks for, as the server looks for it elsewhere. */
export function matching(rows: OrderSerial[], keyword: string): OrderSerial[] {
  const wanted = keyword.trim().toLowerCase()
  return rows.filter(({ itemSerial, productName, productModel }) =>
    [itemSerial, productName, productModel].some((text) => text?.toLowerCase().includes(wanted)),
  )
}
