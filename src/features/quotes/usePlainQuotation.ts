/*
 * Adapts the API of the first version to `useQuotation`, which handles drafts, merging and saving
 * for both versions. `read` turns the flat reply into a single solution with an empty id, and
 * `send` turns that solution back into the flat body. Rates and amounts are computed from what is
 * shown, so the page and the saved body agree.
 */
import { computed } from 'vue'
import type { Reply } from '@/api/endpoint'
import { createAuotaOrder, quotaOrderDetail, updateQuotaOrder } from '@/api/quotes'
import type { PlainQuotation } from '@/api/records/quote'
import { plus, round } from '@/lib/decimal'
import { profitOf, taxOf } from '@/lib/quoted'
import type { QueryOf } from '@/platform/pages'
import { session } from '@/session'
import type { RateName } from './rates'
import { noLists } from './rows'
import { NEW, useQuotation, type Stored } from './useQuotation'

/** The first version: one quotation, with profit and tax. */
export function usePlainQuotation(query: QueryOf<'pages/page/suborder/projectQuotation/projectQuotation'>) {
  const { taskNo, projectName = '', projectNo = '' } = query

  // Fields that the form doesn't hold but that are sent back with each save; every load that finds
  // a quotation replaces them.
  let saved: Partial<PlainQuotation> = { adjustType: '1' }

  // The id must equal the one in `read`, because rows are added and found by the id of their
  // solution.
  const blank: Stored = { ...NEW, solutions: [{ id: '', name: '', lists: noLists() }] }

  async function read(): Promise<Reply<Stored>> {
    const reply = await quotaOrderDetail({ taskNo, quoteNo: query.quoteNo })
    if (!reply.ok) return reply as never
    const { data } = reply
    // A successful reply without data means that the order has no quotation yet.
    if (!data) return { ...reply, data: blank }
    const { quoteNo, adjustType, quoteType, version, remark, canOperate, profitRate, taxRate } = data
    saved = { adjustType, quoteType }
    const lists = { 1: data.materialQuoteList, 2: data.manualQuoteList, 3: data.otherQuoteList }
    const totals = { 1: data.materialAmount, 2: data.manualAmount, 3: data.otherAmount }
    const solutions = [{ id: '', name: '', lists, totals }]
    return { ...reply, data: { quoteNo, version, remark, canOperate, profitRate, taxRate, solutions } }
  }

  const quotation = useQuotation(query, {
    read,
    blank,
    // Uses values that are declared further down, which works because it runs only when the user
    // saves. The fallback for `adjustType` is needed since a loaded quotation may have replaced
    // the default with nothing.
    send(quoteNo, options) {
      const { lists, totals } = whole.value!
      const body = {
        ...saved,
        ...amounts.value,
        adjustType: saved.adjustType ?? '1',
        quoteNo,
        version: info.data!.version,
        remark: remark.value,
        createUser: session.user.name,
        projectName,
        projectNo,
        taskNo,
        ...rates.value,
        materialAmount: totals[1],
        manualAmount: totals[2],
        otherAmount: totals[3],
        materialQuoteList: lists[1],
        manualQuoteList: lists[2],
        otherQuoteList: lists[3],
      }
      return (quoteNo ? updateQuotaOrder : createAuotaOrder)(body, options)
    },
  })
  const { info, form, canEdit, solutions, remark } = quotation
  const whole = computed(() => solutions.value[0])

  /** Empty until the user has chosen it. */
  const rateOf = (name: RateName) => String((canEdit.value ? form.content : info.data)?.[name] ?? '')
  // An unset rate becomes an empty text, which differs from a chosen "0".
  const rates = computed(() => ({ profitRate: rateOf('profitRate'), taxRate: rateOf('taxRate') }))

  // Profit and tax are both based on the cost alone: lists of 100, 20 and 5 give 125 for both, so
  // no tax is added on the profit.
  const amounts = computed(() => {
    const { totals } = whole.value ?? { totals: { 1: 0, 2: 0, 3: 0 } }
    const costAmount = plus(plus(totals[1], totals[2]), totals[3])
    const profitAmount = profitOf(costAmount, rates.value.profitRate)
    const taxAmount = taxOf(costAmount, rates.value.taxRate)
    return { costAmount, profitAmount, taxAmount, totalAmount: round(costAmount + profitAmount + taxAmount) }
  })

  return { ...quotation, whole, rates, amounts }
}
