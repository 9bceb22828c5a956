import type { OrderSerial } from '@/api/records/product'

/** In px: as wide as its longest word needs, but no more than half of the table. */
export function nameWidth(names: string[], room: number): number {
  const wanted = Math.max(70, 15 * Math.max(0, ...names.map((name) => name.length)))
  return wanted >= 150 ? room / 2 : wanted
}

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
