import { expect, test } from 'vitest'
import { subOrderSignIn } from '../src/api/attendance'
import { ask, phoneOf, playServer, turn } from './testing'

await playServer()

test('all whom a change concerns hear which records it was, but who did it, and nobody of what failed', async () => {
  const order = { site: '松涛图书馆新馆', helpers: ['13900000011'] }
  const codes = (await turn('order', order)) as { orderCode: string; workOrderCode: string }
  const phones = await Promise.all(['00', '01', '02', '11', '05'].map(phoneOf))
  const told = () =>
    phones.map(({ heard }) => {
      const all = heard.splice(0).filter(({ event }) => event === 'changed')
      return all.some(({ data }) => (data as string[]).includes(codes.orderCode))
    })
  told()
  const there = {
    ...codes,
    longitudeIn: 120.73859,
    latitudeIn: 31.27428,
    detailAddressIn: '江苏省苏州市吴中区星湖街',
    safetyPicture: 'a'.repeat(32),
    policyCreate: { engineerIds: [], engineers: [], ...codes },
  }
  const { token } = phones[1]!
  expect((await ask(subOrderSignIn, { ...there, longitudeIn: 0 } as never, { token })).message).toContain(
    '公里',
  )
  expect(told()).toEqual([false, false, false, false, false])
  await ask(subOrderSignIn, there as never, { token })
  expect(told()).toEqual([true, false, true, true, false])
})
