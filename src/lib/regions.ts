/** A province, city or district with its official number. */
export interface Region {
  value: string
  label: string
  children?: Region[]
}

let read: Promise<Region[]> | undefined

/** All provinces with their cities and districts; three levels everywhere. The data is loaded when first asked for. */
export function regions(): Promise<Region[]> {
  read ??= import('@vant/area-data').then(
    ({ useCascaderAreaData }) => useCascaderAreaData().map(name),
    (error: unknown) => {
      read = undefined
      throw error
    },
  )
  return read
}

type Area = ReturnType<typeof import('@vant/area-data').useCascaderAreaData>[number]
const name = ({ text, value, children }: Area): Region => ({
  value,
  label: text,
  children: children?.map(name),
})
