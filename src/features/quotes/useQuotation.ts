import { computed, ref, toRaw, watch } from 'vue'
import type { CallOptions, Reply } from '@/api/endpoint'
import { CHANGED, type QuotationRow, type QuotationSaved, type QuotedKind } from '@/api/records/quote'
import { newRequestId, noNetwork } from '@/api/request'
import { messageOf } from '@/lib/load'
import { REMARK, quotedSum } from '@/lib/quoted'
import { showOnlyText } from '@/platform/feedback'
import { keepCached, cached, useLoadOrCached } from '@/session/cache'
import { isNewest, LOOK_FIRST, useShared } from '@/session/shared'
import { addRow, changeRow, identify, ROWS, rowsOf, type Lists, type Quoted } from './rows'

/** A quotation as the server stores it, for both versions. */
export interface Stored {
  /** Empty for a new quotation. */
  quoteNo: string
  version: number
  remark: string
  canOperate?: boolean
  profitRate: number | string
  taxRate: number | string
  solutions: {
    id: string
    name: string
    lists: Lists
    /** The server's totals of the lists, which are shown until the user changes something. */
    totals?: Record<QuotedKind, number>
  }[]
}

/** The content of a new quotation, except its rows. */
export const NEW = { quoteNo: '', version: 0, remark: REMARK, canOperate: true, profitRate: '', taxRate: '' }

export type Solution = Stored['solutions'][0] & { totals: Record<QuotedKind, number> }

interface Ways {
  /** Loads the order's quotation, or the proposal for a new one. */
  read: () => Promise<Reply<Stored>>
  /** An empty quotation, if the server makes no proposal. */
  blank?: Stored
  /** Sends the quotation as the user sees it. */
  send: (quoteNo: string, options: CallOptions) => Promise<Reply<QuotationSaved>>
}

const quotedOf = ({ remark, profitRate, taxRate, solutions }: Stored): Quoted => ({
  remark,
  profitRate,
  taxRate,
  solutions: solutions.map(({ id, lists }) => ({ id, lists })),
})

/**
 * The quotation of an order, on which several people may work. An order has only one. Only the server knows whether it
 * exists, since the query of the page may be outdated.
 */
export function useQuotation(
  { taskNo, quoteNo: given, canOperate }: { taskNo: string; quoteNo?: string; canOperate?: string },
  { read, blank, send }: Ways,
) {
  const seenAs = `quotation ${taskNo}`
  const isNew = !given || given === 'null'
  const info = useLoadOrCached(
    () => seenAs,
    async () => {
      try {
        const reply = await read()
        if (reply.ok) identify(reply.data)
        return reply
      } catch (error) {
        // A new quotation can be started without a network.
        if (isNew && blank && !cached(seenAs)) info.data ??= blank
        throw error
      }
    },
  )
  const canEdit = computed(() => canOperate !== 'false' && !!info.data && info.data.canOperate !== false)
  const form = useShared<Quoted>('quoted', taskNo, () => info.data && quotedOf(toRaw(info.data)), ROWS)
  /** If the quotation is read-only, the user's draft isn't shown. */
  const quoted = computed(() => (canEdit.value ? form.content : info.data && quotedOf(info.data)))

  /** The page contains unsaved changes of an earlier visit. */
  const goesOn = ref(false)
  watch(
    () => !!info.data,
    () => (goesOn.value = form.isChanged),
    { immediate: true },
  )
  /** The user has changed something, so the totals are computed here. */
  const isTouched = ref(false)
  function giveUp() {
    form.giveUp()
    goesOn.value = isTouched.value = false
  }

  const solutions = computed<Solution[]>(() =>
    (info.data?.solutions ?? []).map(({ id, name, totals, lists: stored }) => {
      const lists = quoted.value?.solutions.find((one) => one.id === id)?.lists ?? stored
      const isOwn = canEdit.value && (isTouched.value || form.isChanged)
      const sums = () => ({ 1: quotedSum(lists[1]), 2: quotedSum(lists[2]), 3: quotedSum(lists[3]) })
      return { id, name, lists, totals: (!isOwn && totals) || sums() }
    }),
  )
  const remark = computed({
    get: () => quoted.value?.remark ?? '',
    set: (text) => void (form.content.remark = text),
  })

  function listOf(solution: string, kind: QuotedKind) {
    isTouched.value = true
    return form.content.solutions.find(({ id }) => id === solution)!.lists[kind]
  }
  const add = (solution: string, kind: QuotedKind, row: QuotationRow) =>
    addRow(listOf(solution, kind), { ...row, id: newRequestId() })
  const change = (solution: string, kind: QuotedKind, before: QuotationRow, row: QuotationRow) =>
    changeRow(listOf(solution, kind), before, row)
  function remove(solution: string, kind: QuotedKind, row: QuotationRow) {
    const list = listOf(solution, kind)
    const index = list.findIndex(({ id }) => id === row.id)
    if (index >= 0) list.splice(index, 1)
  }

  /** Saves the quotation. Answers whether that worked; if not, the user has read why. */
  async function save(): Promise<boolean> {
    const known = new Set([...rowsOf(info.data), ...rowsOf(form.content)].map(({ id }) => id))
    const isFirst = !info.data!.quoteNo
    for (let tries = 0; tries < 5; tries++) {
      if (!(await isNewest(info))) return false
      // Two people may have started a quotation at the same time, so the user checks the merged rows before they are
      // saved.
      if (isFirst && !tries && info.data!.quoteNo && rowsOf(info.data).some(({ id }) => !known.has(id))) {
        showOnlyText('同事已先保存了报价单，您填的内容已并入，请核对后再保存', 4)
        return false
      }
      const before = info.data!
      const reply = await form
        .send((_, options) => send(before.quoteNo, { ...options, quiet: true }))
        .catch((error: unknown) => messageOf(error, noNetwork))
      if (typeof reply !== 'string' && reply.ok) {
        // Updates the cache.
        const { quoteNo } = reply.data
        const saved = { ...quotedOf(before), ...form.content, solutions: solutions.value }
        keepCached(seenAs, { ...before, ...saved, quoteNo, version: before.version + 1 } satisfies Stored)
        return true
      }
      if (typeof reply !== 'string' && reply.code === LOOK_FIRST) return false
      // A colleague has saved in the meantime, so the changes are merged and sent again.
      if (typeof reply !== 'string' && Number(reply.status) === CHANGED) continue
      showOnlyText(typeof reply === 'string' ? reply : reply.message || '保存失败')
      return false
    }
    showOnlyText('报价单正在被他人修改，请稍后重试')
    return false
  }

  return { info, form, canEdit, goesOn, giveUp, solutions, remark, add, change, remove, save }
}
