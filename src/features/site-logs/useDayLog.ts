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
import { date } from '@/lib/date'
import { isAnotherWorkday, DAY } from '@/lib/time'
import type { QueryOf } from '@/platform/pages'
import { saved } from '@/platform/storage'
import { session, useDraft } from '@/session'
import type { DayLog, Reached } from './endDay'
import { fetchLogForm, knownForm } from './template'

const notBegun: Reached = { loggedAt: 0, logId: '', signedOut: false, submitCheck: false }

/** Whether one of the visits ended with this log. */
const endsWith = ({ orderSignInList }: SignLog, logId: string) =>
  orderSignInList
    .flatMap((day) => day.workOrderSignInList)
    .flatMap((work) => work.signInVOList)
    .some((record) => String(record.logId) === logId)

/**
 * The daily log that the user writes. The draft is there at once, also without a network; the order and the newest form
 * follow.
 */
export function useDayLog(query: QueryOf<'pages/page/suborder/list/addlog'>) {
  const park = query.isFrom === 'park'
  const blank = {
    ...notBegun,
    /** Both are JSON texts: the form without answers, and with them. */
    templateInfo: '',
    items: '',
  }
  const draft = useDraft('workLog', query.workOrderCode || query.orderCode, blank, { daily: true })
  const kept = draft.content
  const templateInfo = ref<string | undefined>(kept.templateInfo)
  const items = ref<FormItem[]>(readItems(kept.items))
  /** Deletes the local files of the answers. */
  const dropFiles = () => items.value.flatMap(filesOf).forEach(dropFile)
  function startAnew() {
    dropFiles()
    Object.assign(kept, blank)
    items.value = []
  }
  // A log that was submitted on an earlier working day isn't today's.
  if (kept.loggedAt && isAnotherWorkday(kept.loggedAt)) startAnew()

  const load = useLoad<{ dataModel?: WorkOrderDetail }>(
    async () => {
      const quiet = { quiet: true }
      const { id = '', orderCode, operatorId, projectCode = '', taskType: kind = '' } = query
      // The sign-out may have succeeded although its answer got lost. The visits are loaded before the order: if the
      // sign-out arrived between the two, the user would seem to have signed in again. A visit stands on the day of its
      // sign-in: after a night shift, that is the day before.
      const [startTime, endTime] = [kept.loggedAt - DAY, kept.loggedAt].map((time) =>
        date(time, 'yyyy-MM-dd'),
      )
      const mine = { orderCode, engineerId: [session.user.id], startTime, endTime }
      const visits = kept.loggedAt && !kept.signedOut ? await newsignLog(mine, quiet) : undefined
      const asked = park ? undefined : await subOrderDetail({ id, orderCode, operatorId }, quiet)
      // If the user was taken off the order, he can still finish the log that he has begun.
      const isOff = !!asked && !asked.ok && isOffOrder(asked.message)
      if (isOff && items.value.length) return { ok: true, data: {} }
      const order = isOff ? undefined : asked
      if (order && !order.ok) return { ...order, data: {} }
      const store =
        park && kept.loggedAt ? await getNetworkDetail({ networkNo: query.networkNo! }, quiet) : undefined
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
    // After signing in again, the user writes a new log.
    if (kept.signedOut && signedIn) startAnew()
    if (kept.loggedAt) return
    if (text !== templateInfo.value || !items.value.length) {
      const fresh = readItems(text)
      takeAnswers(fresh, items.value)
      items.value = fresh
    }
    templateInfo.value = text
  }

  // With a cached form the user can start before the server has answered, or without a network.
  const known = knownForm(query.orderCode)
  if (known && !items.value.length) take(known, false)

  const untouched = computed(() => JSON.stringify(readItems(templateInfo.value)))
  const isSaved = ref(!!kept.items)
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
    // An earlier request had arrived, so the page shows the log as the server has it.
    if (kept.items !== before) {
      dropFiles()
      items.value = readItems(textOf(readItems(kept.items)))
    }
    return reply
  }

  /** Deletes the draft and its files, since everything is on the server. */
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
