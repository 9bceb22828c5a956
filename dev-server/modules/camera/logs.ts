/*
 * Answers the requests about engineers' logs by merging two stores, the work logs and the photo
 * groups, into one list of entries. Every handler starts from `entriesFor`, which applies the
 * rights and filters and sorts the newest first, so the list, the counts, the engineers and the
 * details agree. `row` then gives both kinds of entry the same outer shape. The detail handler
 * also records in `opened` who has read what, and `unreadLogs` counts what is missing there.
 */
import {
  engineerWorkLogEnginee,
  engineerWorkLogGetLogCount,
  engineerWorkLogInfo,
  engineerWorkLogQueryPage,
} from '../../../src/api/camera'
import type { EngineerLog, LogFilters } from '../../../src/api/records/camera'
import { FORM, type FormItem } from '../../../src/api/records/form'
import { date } from '../../../src/lib/date'
import { DAY } from '../../../src/lib/time'
import { now } from '../../clock'
import { on, page, refuse } from '../../on'
import { collection } from '../../store'
import { managesEngineers, who, type Role, type User } from '../../who'
import { logDetail, workLogs, type WorkLog } from '../attendance/logs'
import { orders, projectOf, siteOf } from '../orders/model'
import { filesOf } from '../files/answers'
import { pictureOf } from '../people'
import { photoGroups, within, wordsOf, type PhotoGroup } from './photos'

/** The list of engineers' logs: the daily logs of orders, and photos without an order. */
type Entry = { id: string; time: number; userId: string } & (
  | { photos: PhotoGroup; log?: undefined }
  | { log: WorkLog; photos?: undefined }
)

/** Administrators see the logs and shared photos of their engineers; everybody else only his own. */
function entriesFor(user: User, role: Role, asked: Partial<LogFilters> = {}): Entry[] {
  const { logType = '', engineerId = '', keyword = '' } = asked
  const manages = managesEngineers(user, role)
  // His own records pass whatever his role. Those of others need the managing role and the same
  // provider, and `!!supplierId` keeps two people without a provider from matching each other.
  const isMeant = ({ time, userId, supplierId }: WorkLog | PhotoGroup) =>
    within(time, asked) &&
    (!engineerId || userId === engineerId) &&
    (userId === user.id || (manages && !!supplierId && supplierId === user.supplierId))

  // '1' leaves only work logs and '2' only photos; with another value, such as the default '',
  // both kinds stay.
  const logs = logType === '2' ? [] : workLogs.filter(isMeant)
  const photos = logType === '1' ? [] : photoGroups.filter(isMeant)
  const entries: Entry[] = [
    ...logs.map((log) => ({ id: log.id, time: log.time, userId: log.userId, log })),
    ...photos
      .filter(({ userId, syncSupplier }) => userId === user.id || syncSupplier === 1)
      .map((photos) => ({ id: photos.id, time: photos.time, userId: photos.userId, photos })),
  ]
  // The id breaks ties between equal times. Paging and the neighbours in the detail answer need an
  // order that is the same on each request.
  return entries
    .filter((entry) => !keyword || wordsIn(entry).some((text) => text.includes(keyword)))
    .sort((a, b) => b.time - a.time || b.id.localeCompare(a.id))
}

function wordsIn({ userId, log, photos }: Entry): string[] {
  const writer = who(userId)?.name ?? ''
  if (photos) return [writer, ...wordsOf(photos)]
  // The order must still exist for each work log: a missing one would make the whole search fail,
  // not just skip the entry.
  const order = orders.get(log.orderCode)!
  const { projectName } = projectOf(order)
  return [writer, projectName, siteOf(order).networkName, order.taskName, log.workOrderCode, log.orderCode]
}

const picturesOf = (log: WorkLog): string[] =>
  (JSON.parse(log.feedbackInfo) as FormItem[])
    .filter(({ type }) => type === FORM.pictures)
    .flatMap(({ feedback }) => filesOf(feedback).map(({ attachCode }) => attachCode))

function row({ id, time, userId, log, photos }: Entry): EngineerLog {
  const writer = who(userId)
  const own = {
    id,
    engineerName: writer?.name ?? '',
    avatar: writer ? pictureOf(writer) : '',
    createTime: date(time),
  }
  if (photos) {
    const { templateName, remark, photoCodeList, locationAddr, gpsLatitude, gpsLongitude } = photos
    // The fields are picked one by one so that the group's internal ones, such as `times` and
    // `details`, stay out of the answer.
    const told = { templateName, remark, photoCodeList, locationAddr, gpsLatitude, gpsLongitude }
    return { ...own, ...told, logType: 2, projectName: photos.projectName, taskNo: '', progress: 0 }
  }
  const order = orders.get(log.orderCode)!
  // x is the longitude and y the latitude, so they cross over below.
  const { gpsX, gpsY } = siteOf(order)
  return {
    ...own,
    logType: 1,
    templateName: '',
    remark: '',
    projectName: projectOf(order).projectName,
    taskNo: log.workOrderCode,
    progress: log.workProgress,
    photoCodeList: picturesOf(log),
    locationAddr: log.simplifyAddress,
    gpsLatitude: gpsY ?? '',
    gpsLongitude: gpsX ?? '',
  }
}

on(engineerWorkLogQueryPage, ({ data, user, role }) => {
  // Paging comes first, so `row` parses the forms of only those logs that are on the page.
  const { list, ...rest } = page(entriesFor(user, role, data), data)
  return { ...rest, list: list.map(row) }
})

on(engineerWorkLogGetLogCount, ({ data, user, role }) => {
  const rows = entriesFor(user, role, data).map(row)
  // Empty names don't count: 'A', '', 'A', 'B' gives 2.
  const different = (values: string[]) => new Set(values.filter(Boolean)).size
  return {
    logNum: rows.length,
    photoNum: rows.reduce((sum, one) => sum + one.photoCodeList.length, 0),
    projectNum: different(rows.map((one) => one.projectName)),
    areaNum: different(rows.map((one) => one.locationAddr)),
  }
})

on(engineerWorkLogEnginee, ({ data, user, role }) => {
  // The keyword is taken out because `entriesFor` would look for it in the logs' texts; here it
  // must match the engineer's name or account.
  const { keyword = '', ...period } = data
  // The set keeps the first occurrence, so the engineers appear in the order of their latest
  // entries.
  return [...new Set(entriesFor(user, role, period).map(({ userId }) => userId))]
    .map((userId) => who(userId)!)
    .filter(({ name, userAccount }) => name.includes(keyword) || userAccount.includes(keyword))
    .map(({ id, name, userAccount }) => ({ engineerId: id, name, userAccount }))
})

// ---- Single logs, and who has read them ----

const opened = collection<{ id: string }>('openedLogs')
const mark = (user: User, id: string) => `${user.id} ${id}`

on(engineerWorkLogInfo, ({ data, user, role }) => {
  // The request carries the list's filters too, so that the neighbours are those of the list from
  // which the log was opened.
  const entries = entriesFor(user, role, data)
  const index = entries.findIndex(({ id }) => id === String(data.id))
  // A notice may lead to a log that the filters exclude.
  const entry =
    entries[index] ?? entriesFor(user, role).find(({ id }) => id === String(data.id)) ?? refuse('日志不存在')
  // The mark is stored once per user and entry, however often the entry is opened.
  if (!opened.get(mark(user, entry.id))) opened.add({ id: mark(user, entry.id) })
  // Without the check, an index of -1 would make the first entry the next one. The previous entry
  // is the newer one, and past either end the id is ''.
  const neighbour = (by: number) => (index < 0 ? '' : (entries[index + by]?.id ?? ''))
  const form = entry.log && logDetail(entry.log)
  return {
    ...row(entry),
    preId: neighbour(-1),
    nextId: neighbour(1),
    ...(form && {
      isHistory: form.isHistory,
      feedbackInfo: form.feedbackInfo,
      feedbackInfoNew: form.feedbackInfoNew,
      templateInfo: form.templateInfo,
    }),
  }
})

/** The number of unread logs by others in the last seven days, which is the list's default period. */
export const unreadLogs = (user: User, role: Role): number =>
  entriesFor(user, role, { startTime: date(now() - 6 * DAY) }).filter(
    ({ id, userId }) => userId !== user.id && !opened.get(mark(user, id)),
  ).length
