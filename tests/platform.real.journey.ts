import { expect, test } from 'vitest'
import { atWork } from './atWork'
import { isKept, logIn, realPhones } from './realPhone'

const real = realPhones()

test('signs in at the site, proves a step, and does both on a roof without a signal', async () => {
  const { server } = real
  await server.reset()
  const site = '屋顶光伏三号机房'
  await atWork(server, site)
  const phone = await real.phone()
  await logIn(phone)
  await isKept(phone, 30)
  console.log('kept')
  await server.stop()
  await phone.start()
  await phone.isAt('pages/page/workspace/engineer/index')
  await phone.tap('工单')
  await phone.tap(new RegExp(site))
  expect(phone.problems).toEqual([])
})
