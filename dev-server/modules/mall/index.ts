/*
 * Serves two shop pages and keeps their orders, tickets and visits in collections. The mall's page
 * loads without a login; its requests for orders then carry the token in a header, and an order
 * goes from unpaid to paid. The partner's shop works without that token: `getShopUrl` creates a
 * ticket, and opening the page uses it up. The `web` routes that change a collection call `save`
 * themselves.
 */
import { DAY } from '../../../src/lib/time'
import { getShopUrl, fyshopStatic } from '../../../src/api/mall'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on, whole } from '../../on'
import { seed } from '../../scenarios'
import { collection, newCode, newId, save } from '../../store'
import { web } from '../../web'
import { sessionOf, users, who, type User } from '../../who'
import { webPage } from '../webpages'
import { MALL, SHOP, STYLE } from './pages'

/** Two shops within the app: the maker's own mall, and a partner's shop for materials. */

interface MallOrder {
  id: string
  userId: string
  /**
   * Name and price are copied from the goods at the purchase, so a later change of `GOODS` leaves
   * existing orders as they were.
   */
  name: string
  price: number
  time: number
  paid: boolean
}
const mallOrders = collection<MallOrder>('mallOrders')

/**
 * The page orders an item by its position in this list, so the order here has to be the one that
 * the page was given.
 */
const GOODS = [
  { name: '双钩登高安全带', price: 268, about: '双大钩，带缓冲包，符合 GB 6095' },
  { name: '防滑绝缘手套（5 双）', price: 59, about: '掌面点胶，触屏可用' },
  { name: '充电式头灯', price: 89, about: '续航 10 小时，感应开关' },
  { name: '网线测试仪', price: 129, about: '支持寻线、测距' },
  { name: '工具腰包', price: 76, about: '防水面料，带防坠扣' },
]

// ---- The maker's mall, which uses the login of the app ----

/** The URL has the token behind the "#", which browsers don't send, so the page's script adds it to its requests. */
const userOf = (token: string | undefined): User | undefined => users.get(sessionOf(token)?.userId)

web.get('/appmall/index.html', (context) =>
  context.html(webPage({ title: '服务商城', body: `<style>${STYLE}</style><main></main>`, script: MALL })),
)
web.get('/appmall/goods', (context) => context.json(GOODS))

// One route for the list and for a single order, and the answer is an array in both cases. An id
// that is unknown or belongs to somebody else gives an empty array, not an error.
web.get('/appmall/orders/:id?', (context) => {
  const user = userOf(context.req.header('token'))
  if (!user) return context.json({}, 401)
  const id = context.req.param('id')
  const mine = mallOrders.filter((one) => one.userId === user.id && (!id || one.id === id)).reverse()
  return context.json(mine.map((one) => ({ ...one, time: date(one.time) })))
})

web.post('/appmall/orders', async (context) => {
  const user = userOf(context.req.header('token'))
  // The body is the bare position as text: "2" is the third item. Text such as "9" or "abc" finds
  // nothing, which is answered with 400, or with 401 if the user is unknown too.
  const item = GOODS[Number(await context.req.text())]
  if (!user || !item) return context.json({}, user ? 400 : 401)
  const { name, price } = item
  const id = `SC${newId()}`
  mallOrders.add({ id, userId: user.id, name, price, time: now(), paid: false })
  save()
  return context.json({ id })
})

web.post('/appmall/orders/:id/pay', (context) => {
  const order = mallOrders.get(context.req.param('id'))
  // A missing order and somebody else's get the same 404. Paying a second time changes nothing.
  if (!order || order.userId !== userOf(context.req.header('token'))?.id) return context.json({}, 404)
  order.paid = true
  save()
  return context.json({})
})

seed('mall', ['accounts'], () => {
  const [{ name, price }] = GOODS as [(typeof GOODS)[number]]
  const { id: userId } = who('13900000000')!
  mallOrders.add({ id: 'SC2027010001', userId, name, price, time: now() - 3 * DAY, paid: true })
})

// ---- The partner's shop, which gets the user by a ticket that can be used only once ----

const tickets = collection<{ id: string; userId: string }>('shopTickets')

on(getShopUrl, ({ user, origin }) => {
  // Removes the user's earlier tickets, so only the latest link works.
  for (const { id } of tickets.filter((one) => one.userId === user.id)) tickets.remove(id)
  const { id } = tickets.add({ id: newCode(), userId: user.id })
  return whole({ code: '00000', data: `${origin}/partner/shop?ticket=${id}` })
})

const visits = collection<{ id: string; userId: string; time: number }>('shopVisits')
// `void` drops the result of `add`, so the handler returns nothing.
on(fyshopStatic, ({ user }) => void visits.add({ id: newId(), userId: user.id, time: now() }))

web.get('/partner/shop', (context) => {
  const ticket = tickets.get(context.req.query('ticket'))
  const visitor = users.get(ticket?.userId)
  if (!ticket || !visitor)
    return context.html(
      webPage({
        title: '辅材商城',
        body: '<section><h1>链接已失效</h1><p>每个链接只能打开一次，请返回工作台后重新进入。</p></section>',
      }),
      410,
    )
  // Used up before the page is sent: loading the same address again finds no ticket and gets the
  // 410 above.
  tickets.remove(ticket.id)
  save()
  // The name becomes part of an inline script. JSON makes it a string literal, and replacing "<"
  // keeps a closing script tag within a name from ending the script.
  return context.html(
    webPage({
      title: '辅材商城',
      body: `<style>${STYLE}</style><main></main>`,
      script: `const visitor = ${JSON.stringify(visitor.name).replaceAll('<', '\\u003c')}\n${SHOP}`,
    }),
  )
})
