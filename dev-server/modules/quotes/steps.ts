/** The actions of the maker's staff for quotations, on the page `/dev`. */
import { BUSINESS } from '../../../src/api/records/order'
import { makerSteps } from '../../scenarios'
import { users } from '../../who'
import { isOpen, orders, siteOf, type Order } from '../orders/model'
import { bossesOf } from '../orders/announced'
import { tellOf } from '../notices/messages'
import { rowsOf, solutionsOf } from './catalogue'
import { ask, asked, save, type Lists, type QuotationAsked } from './quotations'

const step = makerSteps('报价')

/** A quotation with very many rows, for testing. */
function saveLong(order: Order, count: number): void {
  // The first solution takes all the rows in its list 1. The others still get an entry with three
  // empty lists, so that no solution lacks its key.
  const [first, ...others] = solutionsOf('CJ2601')
  const some = rowsOf('1', '', 10)
  // Repeats ten sample rows up to `count`: the row at index 23 is a copy of sample 3. The id is
  // overwritten with the index, because the copies would otherwise share theirs.
  const long = Array.from({ length: count }, (_, index) => ({ ...some[index % 10]!, id: `${index}` }))
  const lists: Record<string, Lists> = { [first!.projectSolutionId]: { 1: long, 2: [], 3: [] } }
  for (const { projectSolutionId } of others) lists[projectSolutionId] = { 1: [], 2: [], 3: [] }
  save(order, users.get(bossesOf(order)[0]!)!, { remark: '', version: 0, lists })
}

step('askQuotation', {
  title: '要求服务报价',
  // An order leaves this list as soon as a quotation was asked for, so it can't be asked for twice
  // from here.
  records: () =>
    orders
      .filter(
        (order) =>
          isOpen(order) && order.businessCategoryCode === BUSINESS.project && !asked.get(order.orderCode),
      )
      .map((order) => ({ id: order.orderCode, title: `${order.orderCode} ${siteOf(order).networkName}` }))
      .reverse(),
  ways: [
    { title: '新版，三个方案', more: {} },
    { title: '新版，空白', more: { projectQuotationMode: '1', projectQuoted: true } },
    { title: '新版，只用标准项目', more: { projectSceneId: 'CJ2602' } },
    { title: '旧版', more: { version: '1' } },
  ],
  // `rows` is split off so that `ask` receives just the fields of the request. The request is made
  // before `saveLong` writes a quotation for it.
  run: (orderCode, { rows = 0, ...how }: Partial<QuotationAsked> & { rows?: number }) => {
    const order = orders.get(orderCode)!
    ask(order, how)
    if (rows) saveLong(order, rows)
    const wish = `请为${siteOf(order).networkName}的服务单报价`
    tellOf(bossesOf(order), 'quotation', orderCode, '服务报价', wish)
    return orderCode
  },
})
