/*
 * Builds area trees from district ids with chosenOf and checks each against a strict and a wider
 * set of limits.
 */
import { expect, it } from 'vitest'
import { regions } from '@/lib/regions'
import { chosenOf, refusal } from './areas'

const ALONE = { provinces: 1, cities: 1 }
const OF_PROVIDER = { provinces: 3, cities: Infinity }

// Provinces are checked before cities: two provinces also mean two cities, yet only the province
// message appears.
it.each([
  ['two districts of a city', ['320506', '320507'], undefined, undefined],
  ['two cities', ['320506', '320102'], '仅可保留一个城市！', undefined],
  ['two provinces', ['320506', '330102'], '最多支持配置1个省份区域', undefined],
  ['four', ['320506', '330102', '110101', '310101'], '最多支持配置1个省份区域', '最多支持配置3个省份区域'],
])('%s', async (_, ids, alone, ofProvider) => {
  const areas = chosenOf(await regions(), new Set(ids))
  expect(refusal(areas, ALONE)).toBe(alone)
  expect(refusal(areas, OF_PROVIDER)).toBe(ofProvider)
})
