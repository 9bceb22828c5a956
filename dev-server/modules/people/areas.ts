/*
 * Converts between the flat list of district ids kept with a person and the tree of regions that
 * is shown. Reading goes through treeOf, which walks all regions and keeps the wanted branches.
 * Changes go through districts, which refuses unknown ids before anything is stored.
 */
import { getEngineeerServiceArea, modifyServiceArea } from '../../../src/api/people'
import type { Area } from '../../../src/api/records/person'
import { regions, type Region } from '../../../src/lib/regions'
import { on, refuse } from '../../on'
import { detailOf, personFor } from './record'

/** The provinces and cities that contain these districts, in the order of the official codes. */
export async function treeOf(ids: string[]): Promise<Area[]> {
  const wanted = new Set(ids)
  const branch = ({ value: id, label: value, children }: Region, level: number): Area[] => {
    if (level === 3) return wanted.has(id) ? [{ id, areaId: id, value, label: level }] : []
    const below = (children ?? []).flatMap((one) => branch(one, level + 1))
    // A province or city without a wanted district is dropped. One wanted district therefore gives
    // one province with one city and that district in it.
    return below.length ? [{ id, value, label: level, children: below }] : []
  }
  return (await regions()).flatMap((province) => branch(province, 1))
}

/** The districts with these ids, without duplicates. */
export async function districts(ids: string[]): Promise<string[]> {
  const known = new Set(
    (await regions()).flatMap(({ children = [] }) =>
      children.flatMap((city) => (city.children ?? []).map(({ value }) => value)),
    ),
  )
  return [...new Set(ids)].map((id) => (known.has(id) ? id : refuse('服务区域有误，请重新选择')))
}

on(getEngineeerServiceArea, async ({ data, user }) => ({
  areaInfoVOList: await treeOf(detailOf(personFor(user, data.userAccount).id).areaIds),
}))

on(modifyServiceArea, async ({ data, user }) => {
  const chosen = await districts(data.areaIdList)
  if (!chosen.length) refuse('请至少选择1个服务区域')
  // Replaces the whole list, so districts that weren't sent are removed.
  detailOf(user.id).areaIds = chosen
})
