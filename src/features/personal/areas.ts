import type { Area } from '@/api/records/person'
import type { Region } from '@/lib/regions'

/** How many provinces and cities a person's service area may cover. */
export interface Limits {
  provinces: number
  cities: number
}

/** The chosen districts as a tree, without provinces and cities in which none is chosen. */
export const chosenOf = (all: Region[], chosen: ReadonlySet<string>): Area[] =>
  all.flatMap(({ value: id, label: value, children: cities = [] }) => {
    const children = cities.flatMap((city) => {
      const districts = (city.children ?? [])
        .filter((district) => chosen.has(district.value))
        .map((district) => ({ id: district.value, areaId: district.value, value: district.label, label: 3 }))
      return districts.length ? { id: city.value, value: city.label, label: 2, children: districts } : []
    })
    return children.length ? { id, value, label: 1, children } : []
  })

/** Why these districts exceed the limits; undefined if they don't. */
export function refusal(areas: Area[], { provinces, cities }: Limits): string | undefined {
  if (areas.length > provinces) return `最多支持配置${provinces}个省份区域`
  const chosen = areas.reduce((sum, { children }) => sum + children!.length, 0)
  return chosen > cities ? '仅可保留一个城市！' : undefined
}
