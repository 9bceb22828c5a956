import { computed, toRaw } from 'vue'
import type { CallOptions, Reply } from '@/api/endpoint'
import { CHANGED, type QuotationRow, type QuotationSaved, type QuotedKind } from '@/api/records/quote'
import { newRequestId, noNetwork } from '@/api/request'
import { messageOf } from '@/lib/load'
import { REMARK, quotedSum } from '@/lib/quoted'
import { useDraft } from '@/session'
import { keepSeen, lastSeen, useLoadOrSeen } from '@/session/lastSeen'
import {
  addRow,
  changeRow,
  KINDS,
  isWantedBack,
  laidOver,
  listKey,
  noChanges,
  remarkOver,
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

/** How a new one begins, beside its rows. */
export const NEW = { quoteNo: '', version: 0, remark: REMARK, canOperate: true, profitRate: '', taxRate: '' }

export type Solution = Stored['solutions'][0] & { totals: Record<QuotedKind, number> }

const rowsOf = (quotation?: Pick<Stored, 'solutions'>) =>
  (quotation?.solutions ?? []).flatMap(({ lists }) => KINDS.flatMap((kind) => lists[kind]))
const idsOf = (quotation?: Pick<Stored, 'solutions'>) => rowsOf(quotation).map(({ id }) => id)

interface Ways {
  /** Reads the order's quotation, or what a new one begins with. */
  read: () => Promise<Reply<Stored>>
  /** What a new one begins with where nothing is proposed for it. */
  blank?: Stored
  /** Sends what the user sees. */
  send: (quoteNo: string, options: CallOptions) => Promise<Reply<QuotationSaved>>
}

/**
 * An order's one quotation, on which several people may work: each keeps his own changes until he saves them. Whether
 * there is one already only the server knows, since the page that opened this may be from before.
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
      const sums = () => ({
        1: quotedSum(lists[1]),
        2: quotedSum(lists[2]),
        3: quotedSum(lists[3]),
      })
      return { ...one, lists, totals: (!isTouched.value && one.totals) || sums() }
    }),
  )
  const remark = computed({
    get: () => remarkOver(info.data?.remark ?? '', shownChanges.value),
    set: (text) => void Object.assign(mine, { remark: text, remarkBefore: info.data?.remark ?? '' }),
  })

  const add = (solution: string, kind: QuotedKind, row: QuotationRow) =>
    addRow(mine, listKey(solution, kind), { ...row, id: newRequestId() })
  const change = (solution: string, kind: QuotedKind, before: QuotationRow, row: QuotationRow) =>
    changeRow(mine, listKey(solution, kind), before, row)
  const remove = (solution: string, kind: QuotedKind, row: QuotationRow) =>
    removeRow(
      mine,
      listKey(solution, kind),
      row,
      rowsOf(toRaw(info.data)).find(({ id }) => id === row.id),
    )

  /** Rows that he has changed, and a colleague has deleted meanwhile: saving brings them back. */
  const deleted = computed(() => {
    const there = new Set(idsOf(toRaw(info.data)))
    return Object.values(shownChanges.value.whole)
      .map(({ row }) => row)
      .filter(({ id }) => !there.has(id))
  })

  /** Rows that he has deleted, and a colleague has changed meanwhile: they are there again. */
  const wantedBack = computed(() =>
    shownChanges.value.removed.length
      ? rowsOf(toRaw(info.data)).filter((row) => isWantedBack(row, shownChanges.value))
      : [],
  )

  /** Answers why it failed. */
  async function save(): Promise<string> {
    for (let tries = 0; tries < 5; tries++) {
      const reply = await draft
        .send((options) => send(info.data!.quoteNo, { ...options, quiet: true }))
        .catch((error: unknown) => messageOf(error, noNetwork))
      if (typeof reply === 'string') return reply
      const before = info.data!
      if (reply.ok) {
        // This is what the phone shows next time without a network.
        const { quoteNo } = reply.data
        const rates = {
          profitRate: mine.profitRate ?? before.profitRate,
          taxRate: mine.taxRate ?? before.taxRate,
        }
        const saved = { ...rates, remark: remark.value, solutions: solutions.value }
        keepSeen(seenAs, { ...before, ...saved, quoteNo, version: before.version + 1 } satisfies Stored)
        draft.done()
        return ''
      }
      // Somebody was quicker: his changes come first, then these lie over them.
      const [gone, back] = [deleted.value.length, wantedBack.value.length]
      const seen = new Set([...idsOf(before), ...idsOf({ solutions: solutions.value }), ...mine.removed])
      await info.load()
      if (Number(reply.status) !== CHANGED) return reply.message || '保存失败'
      if (info.error) return info.error
      if (deleted.value.length > gone) return '同事刚刚删除了您改过的项目，请核对后再保存'
      if (wantedBack.value.length > back) return '同事刚刚修改了您删除的项目，请核对后再保存'
      // Both may have priced the same from nothing.
      if (!before.quoteNo && idsOf(info.data).some((id) => !seen.has(id)))
        return '同事已先保存了报价单，您填的内容已并入，请核对后再保存'
    }
    return '报价单正在被他人修改，请稍后重试'
  }

  return { info, mine, canEdit, deleted, wantedBack, solutions, remark, add, change, remove, save }
}
