/*
 * Checks the order list as two users see it: a provider who filters, opens a card and returns, and
 * someone who works alone and switches between the orders on offer and his own. `cards` and
 * `heights` read the page as it is at that moment without waiting, so changes are awaited with
 * `expect.poll`.
 */
import { expect } from 'vitest'
import { journey } from './journey'
import type { Phone } from './phone'

const DETAIL = 'pages/page/suborder/serviceManagement/serviceManagementDetails'
const TAB = 'pages/page/suborder/serviceManagement/serviceManagement'

/** The cards on the screen, each with all that stands on it. */
const cards = (phone: Phone) => phone.page.locator(`[data-page="${TAB}"] .order`).allInnerTexts()
/** In an open filter, whose words stand on the cards behind it too. */
const choose = (phone: Phone, name: string) =>
  phone.page.locator('.panel').getByRole('button', { name, exact: true }).tap()
const heights = (phone: Phone) =>
  phone.page.locator(`[data-page="${TAB}"]`).evaluate((page) => {
    // Whichever element scrolls, the page or something within it, is found by being scrolled
    // already; if none is, the answer is 0.
    const scrolls = [page, ...page.querySelectorAll('*')].find((one) => one.scrollTop > 0)
    return scrolls?.scrollTop ?? 0
  })

journey('a provider narrows his orders, and comes back to where he was', async ({ phone }) => {
  await phone.logIn('00')
  await phone.tap('服务单')
  await phone.tap('所有状态')
  await choose(phone, '已完成')
  await choose(phone, '待派工')
  await choose(phone, '确定')
  await phone.sees('+1')
  // Projects tell how far they are themselves.
  const orders = async () => (await cards(phone)).filter((card) => !card.startsWith('项目'))
  // A card with neither word puts `undefined` into the set, so the comparison fails for a foreign
  // state as well as for a missing one.
  const states = async () => new Set((await orders()).map((card) => /已完成|待派工/.exec(card)?.[0]))
  await expect.poll(states).toEqual(new Set(['待派工', '已完成']))

  const last = phone.page.locator(`[data-page="${TAB}"] .order`).nth(7)
  await last.scrollIntoViewIfNeeded()
  const place = await heights(phone)
  // Without a real distance the check after the return would compare 0 with 0 and prove nothing.
  expect(place).toBeGreaterThan(500)
  await last.tap()
  await phone.isAt(DETAIL)
  await phone.back()
  await phone.isAt(TAB)
  // Read once and without polling: the old place must be there as soon as the list is back.
  expect(await heights(phone)).toBe(place)

  // Whoever comes by the tab bar begins at the top, with what he had chosen.
  await phone.tap('工作台')
  await phone.tap('服务单')
  await expect.poll(() => heights(phone)).toBe(0)
  await phone.sees('+1')
})

journey('who works alone sees first what he can take, then what he has earned', async ({ phone, server }) => {
  await phone.logIn('05')
  await phone.tap('服务单')
  await phone.sees(/专属 0\d:\d\d/)
  await phone.tap('全部地区')
  await choose(phone, '相城区')
  await choose(phone, '确定')
  await expect.poll(async () => (await cards(phone)).every((card) => card.includes('相城区'))).toBe(true)
  // More than one call shows that the list was fetched again and not just loaded once.
  expect((await server.heard('orderPage')).length).toBeGreaterThan(1)

  await phone.tap('我的服务单')
  await phone.tap('所有状态')
  await choose(phone, '可提现')
  await choose(phone, '确定')
  const states = async () => new Set((await cards(phone)).map((card) => /待\S+/.exec(card)?.[0]))
  await expect.poll(states).toEqual(new Set(['待结算']))
  await phone.tap('搜索')
  await phone.type('搜索订单', '石路')
  await phone.page.keyboard.press('Enter')
  await phone.sees('锦澜便利石路步行街店')
  await phone.back()
  await phone.tap('工作台')
  await phone.tap('服务单')
  await phone.sees('智能排序')
})
