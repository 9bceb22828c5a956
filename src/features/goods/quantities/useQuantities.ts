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
import { session } from '@/session'
import { useLoadOrCached } from '@/session/cache'
import { isNewest, useShared, type SharedRules } from '@/session/shared'
import { amountOf, amountWhole, isNothing } from './amounts'

/** The editable fields of a row, and its name for messages. */
interface Entry {
  name: string
  amount: string
  note: string
}
const entryOf = (row: QuantityRow): Entry => ({
  name: row.thirdLevel || row.name,
  amount: amountOf(row),
  note: row.supplierNote ?? '',
})
type Entries = Record<string, Entry>

const isEntry = (record: object): record is Entry => 'amount' in record
const ENTRIES: SharedRules<Entries> = {
  both(owner, field, theirs) {
    if (!isEntry(owner) || (field !== 'amount' && field !== 'note')) return
    return `“${owner.name}”的${field === 'amount' ? '数量' : '备注'}：同事填的是“${theirs as string}”`
  },
  // Changes of a row that the maker has deleted are dropped.
  kept() {},
}

interface ShownGroup {
  id: number
  name: string
  rows: QuantityRow[]
}

/** "fpm": a child project, whose quantities have their own endpoint. */
export type Operater = 'fpm' | ''

function start(orderCode: string, operater: Operater) {
  const ask = operater === 'fpm' ? newTaskDetails : getServiceTaskList
  const list = useLoadOrCached(
    () => `quantities ${operater} ${orderCode}`,
    () => ask({ orderCode }),
  )
  const groups = computed(() => list.data?.orderServiceTaskGroupList ?? [])
  const rows = computed(() =>
    groups.value.length
      ? groups.value.flatMap((group) => group.orderServiceTaskList)
      : (list.data?.orderServiceTaskList ?? []),
  )
  /** The result of the order has been submitted: the stored quantities are shown, and can't be changed. */
  const closed = ref(false)
  const isLocked = (row: QuantityRow) => closed.value || row.lockAmount || !!list.data?.isNewQuota
  const form = useShared<Entries>(
    'quantityRows',
    orderCode,
    () => list.data && Object.fromEntries(rows.value.map((row) => [row.id, entryOf(row)])),
    {
      ...ENTRIES,
    },
  )
  const entered = (row: QuantityRow) => form.content?.[row.id] ?? entryOf(row)
  const amount = (row: QuantityRow) => (isLocked(row) ? amountOf(row) : entered(row).amount)
  const note = (row: QuantityRow) => (closed.value ? entryOf(row) : entered(row)).note
  /** The ids of the rows whose amount the user has entered, even if it is the stored one. */
  const touched = reactive(new Set<string>())
  const isChanged = (row: QuantityRow) => {
    const mine = form.content?.[row.id]
    return !!mine && (mine.amount !== amountOf(row) || mine.note !== (row.supplierNote ?? ''))
  }
  const isEntered = (row: QuantityRow) => touched.has(row.id) || entered(row).amount !== amountOf(row)
  function enter({ id }: QuantityRow, entry: Partial<Entry>) {
    if (entry.amount !== undefined) touched.add(id)
    Object.assign(form.content[id]!, entry)
  }
  /** The user has finished editing a row. */
  const settle = ({ id }: QuantityRow) => void touched.delete(id)

  /** Shows only the rows with an amount. */
  const preview = ref(false)
  const search = ref('')
  const shown = shallowRef<ShownGroup[]>([])
  /** It doesn't run at each change of an amount, since the row that is being edited could disappear. */
  function filter() {
    const wanted = search.value.trim()
    const isShown = (row: QuantityRow) =>
      (!preview.value || !isNothing(amount(row))) && (!wanted || !!row.thirdLevel?.includes(wanted))
    const before = shown.value
    shown.value = groups.value
      .map((group, at) => {
        const rows = group.orderServiceTaskList.filter(isShown)
        // Keeps the object of an unchanged table, so that it isn't drawn again.
        const same = before.find(({ id }) => id === at)
        const stays =
          same?.rows.length === rows.length && same.rows.every((row, index) => row === rows[index])
        return stays ? same : { id: at, name: group.projectSolutionName, rows }
      })
      .filter(({ rows }) => rows.length)
  }
  watch([groups, preview, search], filter, { immediate: true })

  const changed = computed(() => rows.value.filter(isChanged).length)

  /** Submits all rows, merged with the changes of colleagues. Answers whether the server has accepted them. */
  async function send(): Promise<boolean> {
    if (!(await isNewest(list))) return false
    const empty = rows.value.find((row) => amount(row) === '')
    if (empty) {
      showOnlyText('输入数量不能为空')
      return false
    }
    const { ok } = await form.send((_, options) =>
      serviceTaskEdit(
        rows.value.map((row) => ({
          id: row.id,
          actualAmount: amountWhole(amount(row)),
          supplierNote: note(row),
          qvxNote: row.qvxNote ?? '',
          unitPrice: Number(row.unitPrice) ? String(row.unitPrice) : '',
        })),
        options,
      ),
    )
    if (ok) void list.load()
    return ok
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

/** The quantities of an order with the user's changes. All open pages of the order share one instance. */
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
