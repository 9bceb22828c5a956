/** The actions of the maker's staff for settlements on the page `/dev`, and sample PDFs of invoices. */
import { ORDER } from '../../../src/api/records/states'
import { date } from '../../../src/lib/date'
import { control } from '../../controls'
import { refuse } from '../../on'
import { panel } from '../../page'
import { makerSteps } from '../../scenarios'
import { web } from '../../web'
import { downloadAddress, madeFile } from '../files'
import { orders, projects, type Order } from '../orders/model'
import { canMove, type Move } from '../orders/moves'
import { aloneAt } from '../people/record'
import {
  allSettled,
  amountsOf,
  approve,
  audit,
  bills,
  deskOf,
  enterMailed,
  groupOf,
  join,
  ordersOf,
  pay,
  sendBack,
  settlements,
  waits,
  type Settlement,
} from './model'
import { escaped } from '../../html'

const step = makerSteps('结算与合同')

/**
 * Takes orders as well as settlements, since it reads only the project code. The project must
 * exist.
 */
const nameOf = ({ projectCode }: Pick<Settlement, 'projectCode'>) => projects.get(projectCode)!.projectName

/** Accepted orders without a settlement, grouped by what can be combined. */
function accepted(): [group: string, of: Order[]][] {
  // An order can be waiting for settlement by its status and already belong to one, so the status
  // alone isn't enough. The set is fetched once for the whole loop.
  const settled = allSettled()
  const groups = new Map<string, Order[]>()
  for (const order of orders.filter((one) => one.orderStatus === ORDER.toSettle))
    if (!settled.has(order.orderCode) && !aloneAt(order.supplierId))
      groups.set(groupOf(order), [...(groups.get(groupOf(order)) ?? []), order])
  // A group is created together with its first order, so it's never empty and callers may read
  // `of[0]`.
  return [...groups]
}

step('settle', {
  title: '汇总结算单',
  records: () => accepted().map(([id, of]) => ({ id, title: `${nameOf(of[0]!)} ${of.length} 个服务单` })),
  // The groups are built again when the step runs, so orders accepted since the list was shown are
  // joined too. The key must still exist by then.
  run: (id) => join(accepted().find(([group]) => group === id)![1]).settlementNo,
})

/**
 * `move` decides when a step is offered and `run` carries it out. The order of the rows matters to
 * `next`, which takes the first one possible.
 */
const STEPS: [name: string, move: Move, title: string, run: (one: Settlement, reason: string) => void][] = [
  ['audit', 'audit', '结算审核通过', audit],
  ['invoice', 'invoice', '登记邮寄的发票', enterMailed],
  ['refuseInvoice', 'refuseInvoice', '退回发票', sendBack],
  ['approveInvoice', 'approveInvoice', '开票审核通过', approve],
  ['pay', 'pay', '付款', pay],
]

for (const [name, move, title, run] of STEPS)
  step(name, {
    title,
    // The first order stands for the whole settlement when asking whether a move is possible.
    // Reversing puts the settlements stored last at the top.
    records: () =>
      settlements
        .filter((one) => canMove(ordersOf(one)[0]!, move))
        .map((one) => ({
          id: one.settlementNo,
          title: `${one.settlementNo} ${nameOf(one)} ${amountsOf(one).amount} 元`,
        }))
        .reverse(),
    // The default reason applies only if none was sent; an empty text is passed on as it is.
    run: (id, { reason = '发票备注栏缺少项目地址，请重新开具。' }: { reason?: string }) =>
      run(settlements.get(id)!, reason),
  })

/** Moves a settlement to the next desk, with whatever that needs. */
function next(one: Settlement): void {
  // Returning an invoice is left out, because its row comes before the approval and would send the
  // settlement back instead of on. If no move is possible this throws, which also ends the loop of
  // the control below.
  const [, , , run] = STEPS.find(
    ([name, move]) => name !== 'refuseInvoice' && canMove(ordersOf(one)[0]!, move),
  )!
  run(one, '')
}

/** Creates a settlement for an accepted order and moves it to the desk with this name: "服务商开票", "付款完成". */
control('settle', ({ order, to }: { order: string; to: string }) => {
  // An order that is already in a settlement keeps it. Otherwise a new one is made from this order
  // alone.
  const known = settlements.find(({ orderCodes }) => orderCodes.includes(order))
  const one = known ?? join([orders.get(order) ?? refuse(`没有服务单 ${order}`)])
  // Goes only forward, so `to` has to be the current desk or one still ahead.
  while (deskOf(one).name !== to) next(one)
  return one.settlementNo
})

// ---- Sample PDFs ----

const KINDS = { fitting: '金额相符', wrong: '金额有误', unreadable: '无法识别' } as const

web.get('/dev/invoice/:settlement/:kind/:place', async (context) => {
  const { settlement, kind, place } = context.req.param()
  const one = settlements.get(settlement)
  // "2of3" is the second of three invoices, and a plain "1" the only one. Text that isn't a number
  // becomes NaN, which the negated comparison below turns into a 404.
  const [number = 1, count = 1] = place.split('of').map(Number)
  if (!one || !(kind in KINDS) || !(number <= count)) return context.text('没有这张发票', 404)
  // Whole cents avoid rounding errors when the amount is divided.
  const cents = Math.round(amountsOf(one).amount * 100)
  const part = Math.floor(cents / count)
  // The last invoice takes what is left over: 100.00 in three parts is 33.33, 33.33 and 33.34.
  const own = number === count ? cents - part * (count - 1) : part
  // A wrong invoice is 10 yuan too high.
  const amount = ((kind === 'wrong' ? own + 1000 : own) / 100).toFixed(2)
  // After a returned invoice, the next one has another number.
  const round = bills.filter(({ settlementNos }) => settlementNos.includes(settlement)).length
  // The part's number fills the last four digits, so invoices of one set differ, while downloading
  // the same one again repeats its number until another bill is recorded.
  const invoiceNo = `26332${settlement.slice(-10)}${round}${String(number).padStart(4, '0')}`
  const lines = [
    `发票号码|${invoiceNo}`,
    `开票日期|${date(one.createTime, 'yyyy年MM月dd日')}`,
    `购买方|${one.companyName}`,
    `项目名称|*现代服务*${nameOf(one)}`,
    `价税合计|¥${amount}`,
    `备注|结算单 ${settlement}`,
  ]
  // An unreadable invoice still shows its lines on the page; only the keywords are left out.
  const { attachCode } = madeFile(`发票${invoiceNo.slice(-8)}.pdf`, {
    pdf: [{ title: '电子发票（增值税专用发票）', text: lines }],
    keywords: kind === 'unreadable' ? [] : [`发票号码=${invoiceNo}`, `价税合计=${amount}`],
  })
  return context.redirect(downloadAddress(attachCode))
})

panel(
  '发票文件',
  () => {
    const link = (one: Settlement, kind: string, place: string, title: string) =>
      `<a class="strong" download href="/dev/invoice/${one.settlementNo}/${kind}/${place}">${title}</a>`
    const rows = settlements.filter(waits).map((one) => {
      // Nine files that together make up the full amount, for trying out many invoices at once.
      const nine = Array.from({ length: 9 }, (_, at) => link(one, 'fitting', `${at + 1}of9`, String(at + 1)))
      return `<details data-key="${one.settlementNo}"><summary>${one.settlementNo} ${escaped(nameOf(one))}<em>${amountsOf(one).amount} 元</em></summary>
        <p>${Object.entries(KINDS)
          .map(([kind, title]) => link(one, kind, '1of1', title))
          .join('')}</p><p>分九张 ${nine.join('')}</p></details>`
    })
    return rows.join('')
  },
  '下载后在应用中选择。号码和金额写在文件的关键字里。',
)
