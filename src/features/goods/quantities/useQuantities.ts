import {
  computed,
  effectScope,
  onScopeDispose,
  reactive,
  ref,
  shallowRef,
  watch,
  type EffectScope,
} from 'vue'
import type { QuantityRow } from '@/api/records/quantity'
import { getServiceTaskList, newTaskDetails, serviceTaskEdit } from '@/api/goods'
import { showOnlyText } from '@/platform/feedback'
import { session, useDraft } from '@/session'
import { useLoadOrSeen } from '@/session/lastSeen'
import { amountOf, amountWhole, isNothing } from './amounts'

/** What the user has entered for a row and not handed in yet. */
interface Entry {
  amount?: string
  note?: string
}

interface ShownGroup {
  id: number
  name: string
  rows: QuantityRow[]
}

/** For a child project its manager's list is asked. */
export type Operater = 'fpm' | ''

function start(orderCode: string, operater: Operater) {
  const ask = operater === 'fpm' ? newTaskDetails : getServiceTaskList
  const list = useLoadOrSeen(
    () => `quantities ${operater} ${orderCode}`,
    () => ask({ orderCode }),
  )
  // Kept row by row: what others report in the meantime stands.
  const draft = useDraft('quantities', orderCode, { rows: {} as Record<string, Entry> })
  const { content } = draft

  const groups = computed(() => list.data?.orderServiceTaskGroupList ?? [])
  const rows = computed(() =>
    groups.value.length
      ? groups.value.flatMap((group) => group.orderServiceTaskList)
      : (list.data?.orderServiceTaskList ?? []),
  )
  /** The order's result is handed in: only what the server has counts, and nothing can be entered. */
  const closed = ref(false)
  const isLocked = (row: QuantityRow) => closed.value || row.lockAmount || !!list.data?.isNewQuota
  const amount = (row: QuantityRow) =>
    (isLocked(row) ? undefined : content.rows[row.id]?.amount) ?? amountOf(row)
  const isEntered = ({ id }: QuantityRow) => content.rows[id]?.amount !== undefined
  const note = (row: QuantityRow) =>
    (closed.value ? undefined : content.rows[row.id]?.note) ?? row.supplierNote ?? ''
  function enter({ id }: QuantityRow, entry: Entry) {
    content.rows[id] ??= {}
    Object.assign(content.rows[id], entry)
  }
  /** Who has finished with a row and left it as the server has it hasn't changed it. */
  function settle(row: QuantityRow) {
    const entry = content.rows[row.id]
    if (entry?.amount === amountOf(row)) delete entry.amount
    if (entry?.note === (row.supplierNote ?? '')) delete entry.note
    if (entry && !Object.keys(entry).length) delete content.rows[row.id]
  }

  /** Only rows with an amount. */
  const preview = ref(false)
  const search = ref('')
  const shown = shallowRef<ShownGroup[]>([])
  /** Not while somebody types: the row under his finger would go. */
  function filter() {
    const wanted = search.value.trim()
    const isShown = (row: QuantityRow) =>
      (!preview.value || !isNothing(amount(row))) && (!wanted || !!row.thirdLevel?.includes(wanted))
    const before = shown.value
    shown.value = groups.value
      .map((group, at) => {
        const rows = group.orderServiceTaskList.filter(isShown)
        // A table whose rows stay isn't drawn anew.
        const same = before.find(({ id }) => id === at)
        const stays =
          same?.rows.length === rows.length && same.rows.every((row, place) => row === rows[place])
        return stays ? same : { id: at, name: group.projectSolutionName, rows }
      })
      .filter(({ rows }) => rows.length)
  }
  watch([groups, preview, search], filter, { immediate: true })

  const changed = computed(() => rows.value.filter(({ id }) => content.rows[id]).length)

  /** Hands in every row, with what was entered laid over the newest list. Answers whether the server has it. */
  async function send(): Promise<boolean> {
    await list.load()
    if (list.error) return false
    const empty = rows.value.find((row) => amount(row) === '')
    if (empty) {
      showOnlyText('输入数量不能为空')
      return false
    }
    const { ok } = await serviceTaskEdit(
      rows.value.map((row) => ({
        id: row.id,
        actualAmount: amountWhole(amount(row)),
        supplierNote: note(row),
        qvxNote: row.qvxNote ?? '',
        unitPrice: Number(row.unitPrice) ? String(row.unitPrice) : '',
      })),
    )
    if (!ok) return false
    content.rows = {}
    draft.done()
    return true
  }

  return reactive({
    list,
    rows,
    shown,
    preview,
    search,
    changed,
    closed,
    isEntered,
    isLocked,
    amount,
    note,
    enter,
    settle,
    filter,
    send,
  })
}

export type Quantities = ReturnType<typeof start>

const open = new Map<string, { scope: EffectScope; pages: number; quantities: Quantities }>()

/** The quantities of an order, with what the user enters: the same ones for all pages that are open on it. */
export function useQuantities(orderCode: string, operater: Operater = ''): Quantities {
  const key = `${session.user.id} ${operater} ${orderCode}`
  let one = open.get(key)
  if (!one) {
    const scope = effectScope(true)
    one = { scope, pages: 0, quantities: scope.run(() => start(orderCode, operater))! }
    open.set(key, one)
  }
  one.pages++
  onScopeDispose(() => {
    if (--one.pages) return
    one.scope.stop()
    open.delete(key)
  })
  return one.quantities
}
