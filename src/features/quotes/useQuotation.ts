import { computed, ref, toRaw } from 'vue'
import type { CallOptions, Reply } from '@/api/endpoint'
import { CHANGED, type QuotationRow, type QuotationSaved, type QuotedKind } from '@/api/records/quote'
import { newRequestId, noNetwork } from '@/api/request'
import { messageOf } from '@/lib/load'
import { totalOf } from '@/lib/quoted'
import { useDraft } from '@/session'
import { useLoadOrSeen } from '@/session/lastSeen'
import {
  addRow,
  changeRow,
  KINDS,
  laidOver,
  listKey,
  noChanges,
  removeRow,
  type Changes,
  type Lists,
} from './rows'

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

export type Solution = Stored['solutions'][0] & { totals: Record<QuotedKind, number> }

interface Ways {
  /** Reads the quotation of a number, or what a new one begins with. */
  read: (quoteNo: string) => Promise<Reply<Stored>>
  /** Sends what the user sees. */
  send: (quoteNo: string, options: CallOptions) => Promise<Reply<QuotationSaved>>
}

/** An order's one quotation, on which several people may work: each keeps his own changes until he saves them. */
export function useQuotation(
  { taskNo, quoteNo: given, canOperate }: { taskNo: string; quoteNo?: string; canOperate?: string },
  { read, send }: Ways,
) {
  const quoteNo = ref(given && given !== 'null' ? given : '')
  const info = useLoadOrSeen(
    () => `quotation ${taskNo}`,
    () => read(quoteNo.value),
  )
  const draft = useDraft<Changes>('quotation', taskNo, noChanges(), { stands: 'last' })
  const mine = draft.content

  const canEdit = computed(() => canOperate !== 'false' && !!info.data?.canOperate)
  const shownChanges = computed(() => (canEdit.value ? mine : noChanges()))
  const isTouched = computed(
    () =>
      shownChanges.value.removed.length > 0 ||
      [shownChanges.value.added, shownChanges.value.changed].some((some) => Object.keys(some).length > 0),
  )

  const solutions = computed<Solution[]>(() =>
    // The rows come new or not at all, so nothing has to be watched in them.
    (toRaw(info.data)?.solutions ?? []).map((one) => {
      const lists = Object.fromEntries(
        KINDS.map((kind) => [kind, laidOver(one.lists[kind], listKey(one.id, kind), shownChanges.value)]),
      ) as Lists
      const sums = () => ({ 1: totalOf(lists[1]), 2: totalOf(lists[2]), 3: totalOf(lists[3]) })
      return { ...one, lists, totals: (!isTouched.value && one.totals) || sums() }
    }),
  )
  const remark = computed({
    get: () => shownChanges.value.remark ?? info.data?.remark ?? '',
    set: (text) => void (mine.remark = text),
  })

  const add = (solution: string, kind: QuotedKind, row: QuotationRow) =>
    addRow(mine, listKey(solution, kind), { ...row, id: newRequestId() })
  const change = (solution: string, kind: QuotedKind, before: QuotationRow, row: QuotationRow) =>
    changeRow(mine, listKey(solution, kind), before, row)
  const remove = (solution: string, kind: QuotedKind, row: QuotationRow) =>
    removeRow(mine, listKey(solution, kind), row)

  /** Answers why it failed. */
  async function save(): Promise<string> {
    for (let tries = 0; tries < 5; tries++) {
      const reply = await draft
        .send((options) => send(quoteNo.value, { ...options, quiet: true }))
        .catch((error: unknown) => messageOf(error, noNetwork))
      if (typeof reply === 'string') return reply
      if (reply.data?.quoteNo) quoteNo.value = reply.data.quoteNo
      if (reply.ok) {
        // What others see now is also what this phone shows next time without a network.
        await info.load()
        draft.done()
        return ''
      }
      // Somebody was quicker: his changes come first, then these lie over them.
      await info.load()
      if (Number(reply.status) !== CHANGED) return reply.message || '保存失败'
      if (info.error) return info.error
    }
    return '报价单正在被他人修改，请稍后重试'
  }

  return { info, mine, quoteNo, canEdit, isTouched, solutions, remark, add, change, remove, save }
}
