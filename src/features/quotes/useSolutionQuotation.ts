/*
 * Loads, totals and sends a quotation that is split by the solutions of a scene. The page's query
 * fixes the solutions; `read` takes a stored quotation first and asks for proposed rows only if
 * there is none and the project isn't priced yet. Either answer goes through `solutionsOf`, which
 * gives it the shape that `useQuotation` works on. `send` turns the solutions back into records
 * with `savedAs` and adds the types that `read` has left in `saved`.
 */
import { computed } from 'vue'
import type { Reply } from '@/api/endpoint'
import { createAuotaOrderV2, quotaOrderDetailV2, sceneSolutionQuote, updateQuotaOrderV2 } from '@/api/quotes'
import type { SolutionQuote } from '@/api/records/quote'
import { plus, round } from '@/lib/decimal'
import type { QueryOf } from '@/platform/pages'
import { session } from '@/session'
import { KINDS, noLists, type Lists } from './rows'
import { NEW, useQuotation, type Solution, type Stored } from './useQuotation'

/**
 * The numbers tie reading to sending: `savedAs` writes 1 back as material, 2 as labour and 3 as
 * other rows, so both must change together.
 */
const listsOf = (one: SolutionQuote): Lists => ({
  1: one.materialQuotes,
  2: one.laborQuotes,
  3: one.otherQuotes,
})

/** The second version: a quotation for each solution of the project's scene. */
export function useSolutionQuotation(
  query: QueryOf<'pages/page/suborder/projectQuotation/projectQuotationNew'>,
) {
  const { taskNo, projectName = '', projectNo = '', projectQuotationMode = '', projectQuoted = '' } = query
  const scenes = query.supplierQuoteSolutions ?? []
  const projectSceneId = scenes[0]?.projectSceneId ?? ''

  // Starts as for a new quotation, without a `quoteType`; `read` replaces it by the stored types,
  // which `send` passes on unchanged.
  let saved = { adjustType: '1', projectName, taskNo } as { quoteType?: string; adjustType: string }

  // Follows `scenes`, not `quotes`: a solution without a quote still appears, with empty lists,
  // and a quote for a solution outside the scenes is dropped.
  const solutionsOf = (quotes: SolutionQuote[], isNew: boolean): Stored['solutions'] =>
    scenes.map(({ projectSolutionId: id, projectSolutionName }) => {
      const one = quotes.find(({ projectSolutionId }) => projectSolutionId === id)
      const name = one?.projectSolutionName || projectSolutionName
      if (!one) return { id, name, lists: noLists() }
      const totals = { 1: one.materialAmount, 2: one.laborAmount, 3: one.otherAmount }
      // Only a proposal brings its totals along; for a stored quotation the key is absent, since
      // spreading `false` adds nothing.
      return { id, name, lists: listsOf(one), ...(isNew && { totals }) }
    })

  // If the project has a price already, no rows are proposed.
  const isPriced = projectQuoted === 'true' && projectQuotationMode !== '0'
  const blank: Stored = { ...NEW, solutions: solutionsOf([], true) }

  async function read(): Promise<Reply<Stored>> {
    const reply = await quotaOrderDetailV2({ taskNo, quoteNo: query.quoteNo, from: 'app' })
    if (!reply.ok) return reply as never
    if (reply.data) {
      const { solutionQuotes, quoteNo, version, remark, canOperate, quoteType, adjustType } = reply.data
      saved = { quoteType, adjustType }
      const stands = { ...NEW, quoteNo, version, remark, canOperate }
      return { ...reply, data: { ...stands, solutions: solutionsOf(solutionQuotes, false) } }
    }
    // A failed request has returned above, so it can't pass for a quotation that doesn't exist
    // yet.
    if (isPriced) return { ...reply, data: blank }
    const projectSolutionIds = scenes.map(({ projectSolutionId }) => projectSolutionId).join()
    const proposed = await sceneSolutionQuote({ projectSceneId, projectSolutionIds })
    if (!proposed.ok) return proposed as never
    return { ...proposed, data: { ...NEW, solutions: solutionsOf(proposed.data, true) } }
  }

  // The `!` relies on the ids having come from `scenes` by way of `solutionsOf`.
  const savedAs = ({ id, lists, totals }: Solution) => ({
    ...scenes.find(({ projectSolutionId }) => projectSolutionId === id)!,
    materialQuoteList: lists[1],
    manualQuoteList: lists[2],
    otherQuoteList: lists[3],
    materialAmount: totals[1],
    laborAmount: totals[2],
    otherAmount: totals[3],
    quoteList: KINDS.flatMap((kind) => lists[kind]),
  })

  const quotation = useQuotation(query, {
    read,
    blank: isPriced ? blank : undefined,
    // Reads `quotation`, which is assigned only when `useQuotation` returns, so it mustn't be
    // called before that.
    send(quoteNo, options) {
      const solutionQuoteList = quotation.solutions.value.map(savedAs)
      const none = { costAmount: 0, profitAmount: 0, taxAmount: 0, totalAmount: 0 }
      const whole = {
        ...saved,
        ...none,
        materialAmount: 0,
        laborAmount: 0,
        otherAmount: 0,
        profitRate: '',
        taxRate: '',
        quoteNo,
        version: quotation.info.data!.version,
        remark: quotation.remark.value,
        createUser: session.user.name,
        projectName,
        projectNo,
        taskNo,
        projectQuotationMode,
        projectQuoted,
        canOperate: query.canOperate ?? 'true',
        projectSceneId,
        supplierQuoteSolutions: solutionQuoteList,
        solutionQuoteList,
      }
      return (quoteNo ? updateQuotaOrderV2 : createAuotaOrderV2)(whole, options)
    },
  })

  // Rounds the sum of each solution before adding it, which can differ from rounding the grand
  // total once.
  const total = computed(() =>
    quotation.solutions.value.reduce(
      (sum, { totals }) => plus(sum, round(plus(plus(totals[1], totals[2]), totals[3]))),
      0,
    ),
  )

  return { ...quotation, total }
}
