/**
 * Holds the styles and browser scripts of the two shop pages. In the mall, `go` pushes a path and
 * a code onto `way`, and `show` reports the path and draws the last entry with the matching
 * function in `PAGES`. `goBack` removes an entry and puts '/' back when none is left, because
 * `show` needs one. A start at an order puts '/' beneath it, so that going back leads to the
 * goods. `ask` sends the token with each request and returns undefined on failure, which the pages
 * turn into a message. Both scripts call `tell` without defining it, so the page around them has
 * to.
 */
export const STYLE = `
.goods{display:flex;gap:12px;align-items:center}.goods div{flex:1}.goods p{margin:0;font-size:14px}.goods b,.price{color:#cf2930}
nav{margin-bottom:12px}.price{font-size:26px}`

/** The page has a navigation of its own. It reports its path to the app, which then asks it to go back. */
export const MALL = `
const query = new URLSearchParams(location.hash.split('?')[1])
const token = query.get('token') ?? ''
const place = document.querySelector('main')
const way = []
const element = (tag, text, more = {}) => Object.assign(document.createElement(tag), { textContent: text ?? '' }, more)
const card = (...parts) => { const section = element('section'); section.append(...parts); return section }
const ask = async (path, options) => {
  const reply = await fetch('/appmall/' + path, { headers: { token }, ...options }).catch(() => undefined)
  if (reply?.status === 401) tell({ type: 'tokenInvalid' })
  return reply?.ok ? reply.json() : undefined
}
const failed = () => [card(element('p', '没有打开，请检查网络后重试'), element('button', '重试', { onclick: () => show() }))]

const PAGES = {
  async '/'() {
    const goods = await ask('goods')
    if (!goods) return failed()
    const tabs = element('nav')
    tabs.append(element('button', '我的订单', { onclick: () => go('/orders') }), element('button', '问题反馈', { onclick: () => tell({ action: 'goQuestion' }) }), element('button', '返回应用', { onclick: () => tell({ action: 'goWorkSpace' }) }))
    return [tabs, ...goods.map(({ name, price, about }, index) => {
      const words = element('div')
      words.append(element('h2', name), element('p', about), element('b', '￥' + price))
      const one = card(words, element('button', '购买', { onclick: async ({ target }) => {
        target.disabled = true
        const order = await ask('orders', { method: 'POST', body: String(index) })
        target.disabled = false
        if (order) go('/orderDetail', order.id)
      } }))
      one.className = 'goods'
      return one
    })]
  },
  async '/orders'() {
    const orders = await ask('orders')
    if (!orders) return failed()
    return orders.length ? orders.map(({ id, name, time, paid }) => {
      const one = card(element('h2', name), element('small', time + (paid ? ' 已支付' : ' 待支付')))
      one.onclick = () => go('/orderDetail', id)
      return one
    }) : [card(element('p', '还没有订单'))]
  },
  async '/orderDetail'(code) {
    const [order] = (await ask('orders/' + encodeURIComponent(code))) ?? []
    if (!order) return [card(element('h2', '没有这个订单'), element('p', code))]
    const parts = [element('h2', order.name), element('b', '￥' + order.price, { className: 'price' }), element('p', '订单号 ' + order.id), element('p', order.paid ? '已支付，预计三天内送达' : '待支付')]
    if (query.get('callbackFlag') && order.paid) parts.unshift(element('h1', '支付成功'))
    if (!order.paid) parts.push(element('button', '支付', { className: 'wide', onclick: async () => {
      await ask('orders/' + order.id + '/pay', { method: 'POST' })
      tell({ action: 'goPay', orderCode: order.id })
    } }))
    else parts.push(element('button', '查看工单', { className: 'wide', onclick: () => tell({ action: 'goBack' }) }))
    return [card(...parts)]
  },
}
async function show() {
  const [path, code] = way.at(-1)
  tell({ action: 'pathChange', path })
  place.replaceChildren(...(await PAGES[path](code)))
}
const go = (path, code) => (way.push([path, code]), show())
window.goBack = () => (way.pop(), way.length || way.push(['/']), show())
if (location.hash.includes('orderDetail')) way.push(['/'])
location.hash.includes('orderDetail') ? go('/orderDetail', query.get('orderCode')) : go('/')`

/**
 * Needs a line before it that defines `visitor`, otherwise the greeting throws and no goods
 * appear. The cart exists only in `sum` and the text of `total`: nothing is sent to the server,
 * and a new page starts from 0. `sum += price` both stores and returns the new sum, so adding 620
 * and then 45 shows 620 and 665. There is a single view, hence the one fixed path that is
 * reported. Like the mall's script this is a template literal, so a backtick or a dollar sign with
 * a brace inside it would be handled when the module loads, not in the browser.
 */
export const SHOP = `
const GOODS = [['六类网线 305 米/箱', 620], ['超五类水晶头 100 个', 45], ['PVC 线槽 2 米', 9], ['膨胀螺栓 M8 50 套', 38], ['防水接线盒', 12]]
const place = document.querySelector('main')
const element = (tag, text, more = {}) => Object.assign(document.createElement(tag), { textContent: text ?? '' }, more)
let sum = 0
const total = element('p', '购物车是空的')
const head = element('section')
head.append(element('h2', visitor + '，您好'), total)
place.append(head)
for (const [name, price] of GOODS) {
  const one = element('section', '', { className: 'goods' })
  const words = element('div')
  words.append(element('h2', name), element('b', '￥' + price))
  one.append(words, element('button', '加入', { onclick: () => (total.textContent = '购物车合计 ￥' + (sum += price)) }))
  place.append(one)
}
tell({ action: 'pathChange', path: '/' })`
