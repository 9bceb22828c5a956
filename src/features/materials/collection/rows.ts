import type { CollectedProduct, ProductGroup } from '@/api/records/material'

export type Model = ProductGroup['modelList'][number]

export const isDevice = ({ productSerialNum }: CollectedProduct) => !!productSerialNum
export const keyOf = ({ productSerialNum, materialNo }: CollectedProduct) => productSerialNum || materialNo

export const countOf = (rows: CollectedProduct[]) => rows.reduce((sum, { thisCount }) => sum + thisCount, 0)

/**
 * Updates the rows after a change of the selected models: new models are added at the end, deselected ones are removed,
 * and the other rows stay as they are. Scanned devices always stay.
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

/** The maximum number for a row. Scanned devices of the same model reduce it. */
export function mostOf(row: CollectedProduct, rows: CollectedProduct[], free: number): number {
  if (isDevice(row)) return 1
  const scanned = rows.filter((one) => isDevice(one) && one.materialNo === row.materialNo)
  return Math.max(0, free - countOf(scanned))
}
