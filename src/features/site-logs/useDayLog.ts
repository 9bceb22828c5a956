import { computed, reactive, ref, watch } from 'vue'
import type { SignLog } from '@/api/records/attendance'
import type { FormItem } from '@/api/records/form'
import type { WorkOrderDetail } from '@/api/records/workOrder'
import { newsignLog } from '@/api/attendance'
import { getNetworkDetail } from '@/api/projects'
import { subOrderDetail } from '@/api/workorders'
import { dropFile, textOf } from '@/features/media'
import { isOffOrder } from '@/features/order'
import { filesOf, readItems, takeAnswers } from '@/features/task-forms'
import { useLoad } from '@/lib/load'
import { date, now } from '@/lib/time'
import type { QueryOf } from '@/platform/pages'
import { saved } from '@/platform/storage'
import { session, useDraft } from '@/session'
import type { DayLog, Reached } from './endDay'
import { fetchLogForm, knownForm } from './template'

const notBegun: Reached = { loggedOn: '', logId: '', signedOut: false, submitCheck: false }

/** Whether one of the visits ended with this log. */
const endsWith = ({ orderSignInList }: SignLog, logId: string) =>
  orderSignInList
    .flatMap((day) => day.workOrderSignInList)
    .flatMap((work) => work.signInVOList)
    .some((record) => String(record.logId) === logId)

/**
 * The log that is being written. It stands at once as the user left it, also without a network; the order and the
 * form as the server has it now follow.
 */
export function useDayLog(query: QueryOf<'pages/page/suborder/list/addlog'>) {
  const park = query.isFrom === 'park'
  const blank = {
    ...notBegun,
    /** JSON texts: the form as the server gave it, and with the answers. */
    templateInfo: '',
    items: '',
  }
  const draft = useDraft('workLog', query.workOrderCode || query.orderCode, blank, { daily: true })
  const kept = draft.content
  const templateInfo = ref<string | undefined>(kept.templateInfo)
  const items = ref<FormItem[]>(readItems(kept.items))
  /** The phone's own copies of what the server has. */
  const dropFiles = () => items.value.flatMap(filesOf).forEach(dropFile)
  function startAnew() {
    dropFiles()
    Object.assign(kept, notBegun)
    items.value = []
  }
  // A log that was handed in on an earlier day isn't this day's.
  if (kept.loggedOn && kept.loggedOn !== date(now(), 'yyyy-MM-dd')) startAnew()

  const load = useLoad<{ dataModel?: WorkOrderDetail }>(
    async () => {
      const quiet = { quiet: true }
      const { id = '', orderCode, operatorId, projectCode = '', taskType: kind = '' } = query
      // The sign-out may have happened all the same. His visits first: were it to arrive in between, it would look as if
      // he had signed in again.
      const day = { orderCode, engineerId: [session.user.id], signDate: kept.loggedOn }
      const visits = kept.loggedOn && !kept.signedOut ? await newsignLog(day, quiet) : undefined
      const asked = park ? undefined : await subOrderDetail({ id, orderCode, operatorId }, quiet)
      // Who is off the order since still tells of his day there, with the form that he has begun.
      const isOff = !!asked && !asked.ok && isOffOrder(asked.message)
      if (isOff && items.value.length) return { ok: true, data: {} }
      const order = isOff ? undefined : asked
      if (order && !order.ok) return { ...order, data: {} }
      const store =
        park && kept.loggedOn ? await getNetworkDetail({ networkNo: query.networkNo! }, quiet) : undefined
      if (store && !store.ok && !isOffOrder(store.message)) return { ...store, data: {} }
      const signedIn = order ? !order.data.isSignOut : !!store?.data?.isSignOut
      if (visits && !visits.ok) return { ...visits, data: {} }
      if (visits) kept.signedOut = endsWith(visits.data, kept.logId)
      const { projectCode: projectNo, taskType } = order?.data ?? { projectCode, taskType: kind }
      const template = await fetchLogForm({ orderCode, projectNo, taskType, park })
      if (template.ok) take(template.data?.templateInfo, signedIn)
      return { ...template, data: { dataModel: order?.data } }
    },
    { about: false },
  )

  function take(text: string | undefined, signedIn: boolean) {
    // Who has signed in again writes another log.
    if (kept.signedOut && signedIn) startAnew()
    if (kept.loggedOn) return
    if (text !== templateInfo.value || !items.value.length) {
      const fresh = readItems(text)
      takeAnswers(fresh, items.value)
      items.value = fresh
    }
    templateInfo.value = text
  }

  // It can be begun before the server has answered, or where it can't.
  const known = knownForm(query.orderCode)
  if (known && !items.value.length) take(known, false)

  const untouched = computed(() => JSON.stringify(readItems(templateInfo.value)))
  const isSaved = ref(draft.found)
  watch(
    () => JSON.stringify(items.value),
    async (text) => {
      isSaved.value = false
      const entered = text !== untouched.value
      Object.assign(kept, { items: entered ? text : '', templateInfo: entered ? templateInfo.value : '' })
      isSaved.value = await saved().then(
        () => !!kept.items,
        () => false,
      )
    },
  )

  const send: DayLog['send'] = async (call) => {
    const before = kept.items
    const reply = await draft.send(call)
    // An earlier try had arrived: what it said is shown, as the server has it.
    if (kept.items !== before) {
      dropFiles()
      items.value = readItems(textOf(readItems(kept.items)))
    }
    return reply
  }

  /** The server has it all. */
  function done() {
    draft.done()
    dropFiles()
  }

  const log: DayLog = reactive({
    query,
    dataModel: computed(() => load.data?.dataModel),
    items,
    templateInfo,
    reached: kept,
    send,
  })
  return { log, load, isSaved, done }
}
