import { computed, ref, toRaw, watch } from 'vue'
import type { CallOptions, Reply } from '@/api/endpoint'
import { CHANGED, type QuotationRow, type QuotationSaved, type QuotedKind } from '@/api/records/quote'
import { newRequestId, noNetwork } from '@/api/request'
import { messageOf } from '@/lib/load'
import { REMARK, quotedSum } from '@/lib/quoted'
import { showOnlyText } from '@/platform/feedback'
import { keepSeen, lastSeen, useLoadOrSeen } from '@/session/lastSeen'
import { isNewest, LOOK_FIRST, takeDraft, useShared } from '@/session/shared'
import { addRow, changeRow, ROWS, rowsOf, withChanges, type Changes, type Lists, type Quoted } from './rows'

/** A quotation as the server has it, whichever version. */
export interface Stored {
  /** Empty: it is a new one. */
  quoteNo: string
  version: number
  remark: string
  canOperate: boolean
  profitRate: number | string
  taxRate: number | string
  solutions: {
    id: string
    name: string
    lists: Lists
    /** What the lists add up to, as long as nobody has changed them. */
    totals?: Record<QuotedKind, number>
  }[]
}

/** How a new one begins, beside its rows. */
export const NEW = { quoteNo: '', version: 0, remark: REMARK, canOperate: true, profitRate: '', taxRate: '' }

export type Solution = Stored['solutions'][0] & { totals: Record<QuotedKind, number> }

interface Ways {
  /** Reads the order's quotation, or what a new one begins with. */
  read: () => Promise<Reply<Stored>>
  /** What a new one begins with where nothing is proposed for it. */
  blank?: Stored
  /** Sends what the user sees. */
  send: (quoteNo: string, options: CallOptions) => Promise<Reply<QuotationSaved>>
}

const quotedOf = ({ remark, profitRate, taxRate, solutions }: Stored): Quoted => ({
  remark,
  profitRate,
  taxRate,
  solutions: solutions.map(({ id, lists }) => ({ id, lists })),
})

/**
 * An order's one quotation, on which several people may work. Whether there is one already only the server knows, since
 * the page that opened this may be from before.
 */
export function useQuotation(
  { taskNo, quoteNo: given, canOperate }: { taskNo: string; quoteNo?: string; canOperate?: string },
  { read, blank, send }: Ways,
) {
  const seenAs = `quotation ${taskNo}`
  const isNew = !given || given === 'null'
  const info = useLoadOrSeen(
    () => seenAs,
    async () => {
      try {
        return await read()
      } catch (error) {
        // It can be begun without a network.
        if (isNew && blank && !lastSeen(seenAs)) info.data ??= blank
        throw error
      }
    },
  )
  const canEdit = computed(() => canOperate !== 'false' && !!info.data?.canOperate)
  const form = useShared<Quoted>('quoted', taskNo, () => info.data && quotedOf(toRaw(info.data)), {
    ...ROWS,
    older(newest) {
      const former = takeDraft<Changes>('quotation', taskNo)
      return former && withChanges(newest, former)
    },
  })
  /** Where nothing can be changed any more, what the server has is all that counts. */
  const quoted = computed(() => (canEdit.value ? form.content : info.data && quotedOf(info.data)))

  /** He had changed something at an earlier visit, and hasn't saved it. */
  const goesOn = ref(false)
  watch(
    () => !!info.data,
    () => (goesOn.value = form.isChanged),
    { immediate: true },
  )
  /** Its sums are his own from now on. */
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

  /** Answers whether it was saved; if not, the user has read why. */
  async function save(): Promise<boolean> {
    const known = new Set([...rowsOf(info.data), ...rowsOf(form.content)].map(({ id }) => id))
    const isFirst = !info.data!.quoteNo
    for (let tries = 0; tries < 5; tries++) {
      if (!(await isNewest(info))) return false
      // Both may have priced the same from nothing.
      if (isFirst && !tries && info.data!.quoteNo && rowsOf(info.data).some(({ id }) => !known.has(id))) {
        showOnlyText('同事已先保存了报价单，您填的内容已并入，请核对后再保存', 4)
        return false
      }
      const before = info.data!
      const reply = await form
        .send((_, options) => send(before.quoteNo, { ...options, quiet: true }))
        .catch((error: unknown) => messageOf(error, noNetwork))
      if (typeof reply !== 'string' && reply.ok) {
        // This is what the phone shows next time without a network.
        const { quoteNo } = reply.data
        const saved = { ...quotedOf(before), ...form.content, solutions: solutions.value }
        keepSeen(seenAs, { ...before, ...saved, quoteNo, version: before.version + 1 } satisfies Stored)
        return true
      }
      if (typeof reply !== 'string' && reply.code === LOOK_FIRST) return false
      // Somebody was quicker: his changes come first, then these lie over them.
      if (typeof reply !== 'string' && Number(reply.status) === CHANGED) continue
      showOnlyText(typeof reply === 'string' ? reply : reply.message || '保存失败')
      return false
    }
    showOnlyText('报价单正在被他人修改，请稍后重试')
    return false
  }

  return { info, form, canEdit, goesOn, giveUp, solutions, remark, add, change, remove, save }
}
