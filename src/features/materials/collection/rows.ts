import type { CollectedProduct, ProductGroup } from '@/api/records/material'

export type Model = ProductGroup['modelList'][number]

export const isDevice = ({ productSerialNum }: CollectedProduct) => !!productSerialNum
export const keyOf = ({ productSerialNum, materialNo }: CollectedProduct) => productSerialNum || materialNo

export const countOf = (rows: CollectedProduct[]) => rows.reduce((sum, { thisCount }) => sum + thisCount, 0)

/**
 * The rows after models were ticked: those that are new come last, those no longer ticked go, and nothing else
 * changes. Devices stay.
 */
export function withModels(rows: CollectedProduct[], ticked: string[], models: Model[]): CollectedProduct[] {
  const known = new Set(rows.filter((row) => !isDevice(row)).map(({ materialNo }) => materialNo))
  const added = ticked
    .filter((materialNo) => !known.has(materialNo))
    .flatMap((materialNo) => models.find((model) => model.materialNo === materialNo) ?? [])
    .map((model) => ({ ...model, thisCount: 0 }))
  const kept = rows.filter((row) => isDevice(row) || ticked.includes(row.materialNo))
  return [...kept.filter((row) => !isDevice(row)), ...added, ...kept.filter(isDevice)]
}

/** How many of a row's model can be taken: its listed and its scanned rows share what there is. */
export function mostOf(row: CollectedProduct, rows: CollectedProduct[], free: number): number {
  if (isDevice(row)) return 1
  const scanned = rows.filter((one) => isDevice(one) && one.materialNo === row.materialNo)
  return Math.max(0, free - countOf(scanned))
}
