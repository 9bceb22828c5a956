import { step } from '../../scenarios'
import { isOpen, orders, siteOf } from '../orders/model'
import { bossesOf } from '../orders/announced'
import { tell } from '../notices'
import { ask, asked, type QuotationAsked } from './quotations'

step('askQuotation', {
  title: '要求服务报价',
  records: () =>
    orders
      .filter((order) => isOpen(order) && order.businessCategoryCode === 20 && !asked.get(order.orderCode))
      .map((order) => ({ id: order.orderCode, title: `${order.orderCode} ${siteOf(order).networkName}` }))
      .reverse(),
  ways: [
    { title: '新版，三个方案', more: {} },
    { title: '新版，空白', more: { projectQuotationMode: '1', projectQuoted: true } },
    { title: '新版，只用标准项目', more: { projectSceneId: 'CJ2602' } },
    { title: '旧版', more: { version: '1' } },
  ],
  run: (orderCode, how: Partial<QuotationAsked>) => {
    const order = orders.get(orderCode)!
    ask(order, how)
    const { businessCategoryCode } = order
    tell(bossesOf(order), {
      title: '服务报价',
      content: `请为${siteOf(order).networkName}的服务单报价`,
      push: { noticeType: 10, orderCode, businessCategoryCode },
    })
    return orderCode
  },
})
