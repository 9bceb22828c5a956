/*
 * Checks who hears of a change and who doesn't, by reading `heard`, the events that arrived on
 * each phone. The first test goes through endpoint calls with `ask`, so there is a caller to leave
 * out; the second changes stored records directly in a `transaction` with `tellNews`; the third
 * pushes notices. Earlier events have to be emptied out of `heard` before a checked change, or
 * they would count as its result.
 */
import { expect, test } from 'vitest'
import { subOrderSignIn } from '../src/api/attendance'
import { ORDER } from '../src/api/records/states'
import { addStoredComment } from './modules/content/comments'
import { posts } from './modules/content/posts'
import { settlements } from './modules/finance/model'
import { teams } from './modules/im/model'
import { publish } from './modules/im/teamDesk'
import { collections } from './modules/materials/collections'
import { warehouses, book } from './modules/materials/stock'
import { orders } from './modules/orders/model'
import { taskOrders } from './modules/projects/model'
import { reject } from './modules/workorders/life'
import { tellNews } from './news'
import { refuse } from './on'
import { push } from './push'
import { transaction } from './store'
import { ask, phoneOf, playServer, turn } from './testing'
import { users } from './who'

await playServer()

test('all whom a change concerns hear which records it was, but who did it, and nobody of what failed', async () => {
  const order = { site: '松涛图书馆新馆', helpers: ['13900000011'] }
  const codes = (await turn('order', order)) as { orderCode: string; workOrderCode: string }
  const phones = await Promise.all(['00', '01', '02', '11', '05'].map(phoneOf))
  // Takes the events out with `splice(0)`, so each call answers only for what came since the one
  // before. Only news that names the order's code counts.
  const told = () =>
    phones.map(({ heard }) => {
      const all = heard.splice(0).filter(({ event }) => event === 'changed')
      return all.some(({ data }) => (data as string[]).includes(codes.orderCode))
    })
  // Starts from nothing heard, so that leftovers of setting up the order can't pass for news of
  // the sign-in.
  told()
  const there = {
    ...codes,
    userId: '',
    longitudeIn: 120.73859,
    latitudeIn: 31.27428,
    addressIdIn: '',
    addressIn: '星湖街',
    detailAddressIn: '江苏省苏州市吴中区星湖街',
    ascentState: 0,
    isOverage: 0,
    dataVersion: 0,
    safetyPicture: 'a'.repeat(32),
    policyCreate: { engineerIds: [], engineers: [], ...codes },
  }
  const { token } = phones[1]!
  // Longitude 0 lies far from the site, so the sign-in is refused with the distance, and no phone
  // may hear of it.
  expect((await ask(subOrderSignIn, { ...there, longitudeIn: 0 } as never, { token })).message).toContain(
    '公里',
  )
  expect(told()).toEqual([false, false, false, false, false])
  await ask(subOrderSignIn, there as never, { token })
  // Index 1 made the call and so hears nothing; index 3 is the helper named in the order; the last
  // phone isn't concerned.
  expect(told()).toEqual([true, false, true, true, false])
})

test('what is written down of a record is news for all who have that one open', async () => {
  const [task, settlement, warehouse, post] = [
    taskOrders.all()[0]!,
    settlements.all().at(-1)!,
    warehouses.all()[0]!,
    posts.find(({ authors }) => authors[0] === users.find((one) => one.phone === '13900000001')!.id)!,
  ]
  const collection = collections.find(({ warehouseId }) => warehouseId === warehouse.warehouseId)!
  const admin = '13900000000'
  const engineer = users.find((one) => one.phone === '13900000001')!
  const team = teams.find(({ name }) => name.startsWith('云栖里'))!
  const offered = orders.find(
    ({ orderStatus, supplierId }) => orderStatus === ORDER.offered && supplierId === engineer.supplierId,
  )!
  const phoneNumber = (id: string) => users.get(id)!.phone
  // Each row holds the phone that listens, the key it must be told and the change. The settlement
  // and collection rows change only an order, so their key arrives only if `leadsTo` finds it.
  for (const [who, key, change] of [
    [admin, task.networkNo, () => (task.content += '。')],
    [admin, settlement.settlementNo, () => (orders.get(settlement.orderCodes[0])!.orderDes += '。')],
    [admin, offered.orderCode, () => reject(offered, '人员已排满')],
    [engineer.phone, team.teamId, () => publish(team.teamId, 'im900001', '周五停电', 0)],
    [admin, engineer.id, () => (engineer.shortName += '。')],
    [phoneNumber(warehouse.managerId), warehouse.warehouseId, () => book(warehouse.warehouseId, 'M1', 1)],
    [
      phoneNumber(warehouse.managerId),
      warehouse.warehouseId,
      () => (orders.get(collection.orderCode)!.orderDes += '。'),
    ],
    [phoneNumber(post.authors[0]!), post.id, () => addStoredComment(users.get('100000')!, post.id, '学习了')],
  ] as const) {
    const phone = await phoneOf(who)
    phone.heard.length = 0
    await transaction(() => void change(), tellNews)
    expect(JSON.stringify(phone.heard), key).toContain(key)
  }
})

test('nobody reads a notice of what failed', async () => {
  const phone = await phoneOf('13900000001')
  const { id, userAccount } = users.find((one) => one.phone === '13900000001')!
  const tell = (title: string) => push({ id, userAccount }, { title, content: '', noticeType: 24 })
  phone.heard.length = 0
  // The notice comes before the refusal, so this test breaks if `push` sends at once instead of
  // waiting for the transaction to succeed.
  const fails = transaction(() => {
    tell('失败')
    refuse('不行')
  })
  await expect(fails).rejects.toThrow('不行')
  await transaction(() => tell('成功'))
  expect(phone.heard.map(({ data }) => (data as { title: string }).title)).toEqual(['成功'])
})
