/*
 * Lets the maker's side switch settings of a single order, by a control that scripts can call and
 * a form that sends the same three fields. Both read the same table, so a new entry there appears
 * in the form without further code. The last three switches share `openItem`: setting one replaces
 * another, and turning any of them off empties the field.
 */
import { control } from '../../controls'
import { refuse } from '../../on'
import { choice, panel } from '../../page'
import { isOpen, orders, siteOf, type Order } from './model'

/** Settings of single orders that the maker changes, by the name of their switch. */
const FLAGS: Record<string, { title: string; set: (order: Order, on: boolean) => void }> = {
  locked: { title: '暂勿进场', set: (order, on) => (order.locked = on) },
  noAppointment: { title: '无需预约', set: (order, on) => (order.fixedVisit = on) },
  acceptOnline: { title: '须在线验收', set: (order, on) => (order.acceptOnline = on) },
  onComputer: {
    title: '成果须在电脑端上传',
    // Both fields are written together, so setting the switch again also asks for the upload
    // again.
    set: (order, on) => Object.assign(order, { outcomeDue: on, outcomeDone: false }),
  },
  products: { title: '产品未登记', set: (order, on) => (order.openItem = on ? 'ITEM_SCAN' : '') },
  quantities: { title: '工量未反馈', set: (order, on) => (order.openItem = on ? 'ITEM_WORK' : '') },
  acceptance: { title: '验收资料未完成', set: (order, on) => (order.openItem = on ? 'ITEM_CHECK' : '') },
}

/** `{ order, name, value }`: `value` false turns it off again. */
control(
  'flag',
  ({ order, name, value = true }: { order: string; name: string; value?: boolean | string }) => {
    const flag = FLAGS[name] ?? refuse(`没有名为 ${name} 的标记，有：${Object.keys(FLAGS).join('、')}`)
    // The form sends texts and scripts may send booleans. Converting to text first keeps "false"
    // from counting as true, as any non-empty text would.
    flag.set(orders.get(order) ?? refuse(`没有订单 ${order}`), String(value) === 'true')
  },
)

panel(
  '订单标记',
  () => {
    // Offers only open orders that have a provider, those added last first.
    const open = orders.filter((order) => isOpen(order) && !!order.supplierId).reverse()
    const sites = open.map((one) => [one.orderCode, `${one.orderCode} ${siteOf(one).networkName}`] as const)
    const flags = Object.entries(FLAGS).map(([name, { title }]) => [name, title] as const)
    return `<form data-name="flag">${choice('订单', 'order', sites)}${choice('标记', 'name', flags)}
      ${choice('改为', 'value', [
        ['true', '设置'],
        ['false', '取消'],
      ])}<button class="strong">执行</button></form>`
  },
  '由厂家设置，服务商的页面随之变化。',
)
