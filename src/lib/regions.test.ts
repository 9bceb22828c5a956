/*
 * Runs `regions` on the package's real area data to check which districts it drops as doubles.
 */
import { expect, test } from 'vitest'
import { regions } from './regions'

test('a city has each of its districts once', async () => {
  const cities = (await regions()).flatMap(({ children }) => children!)
  const districtsOf = (city: string) =>
    cities.find(({ label }) => label === city)!.children!.map(({ label }) => label)
  expect(districtsOf('苏州市').filter((name) => name.endsWith('工业园区'))).toEqual(['苏州工业园区'])
  // "临澧县" ends in "澧县" but isn't the city's name plus "澧县", so both must stay.
  expect(districtsOf('常德市')).toEqual(expect.arrayContaining(['澧县', '临澧县']))
})
