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
  children: children?.filter((one) => !isTwice(one, text, children)).map(name),
})

/** The data has some districts of a city twice, as "苏州工业园区" and "工业园区". */
function isTwice({ text }: Area, city: string, districts: Area[]): boolean {
  const whole = [city + text, city.replace(/市$/, '') + text]
  return districts.some((other) => whole.includes(other.text))
}
