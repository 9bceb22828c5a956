import { onScopeDispose, reactive, shallowReactive, shallowRef, watch } from 'vue'
import type { CallOptions, Reply } from '@/api/endpoint'
import { CallFailure } from '@/api/failure'
import { whenDropped } from '@/api/renewal'
import { newRequestId } from '@/api/request'
import { MINUTE } from '@/lib/time'
import { confirmBox, showOnlyText } from '@/platform/feedback'
import { onReconnect } from '@/platform/http'
import { bringForward, onFront, open, type Address } from '@/platform/pages'
import { noticesWait } from '@/platform/push/wait'
import { saved, storage } from '@/platform/storage'
import { registered, session, type Draft } from '@/session'

/**
 * The queue of reports about orders: problems and repairs that the user has handed in where no network was. They go
 * out by themselves when it is back, also after a restart.
 */
export interface Report<Form = any, Request = any> {
  /** Also the idempotency key, so that the server stores it only once. */
  id: string
  /** The user who handed it in. */
  owner: string
  kind: string
  orderCode: string
  /** For the list of reports that wait. */
  title: string
  text: string
  request: Request
  /** The content of the form, so that the user can correct it if the server refuses it. */
  form: Form
  /** The page with its form. */
  page: { address: string; query: object }
  /** The reason why the server has refused it. */
  refusal?: string
  /** Its user has read the refusal. */
  told?: boolean
  /**
   * Its user corrects it in the form, and it isn't sent. It may have arrived already, so what is handed in next goes out
   * under the same key.
   */
  taken?: boolean
}

/** How a kind of report is sent: the default export of a module that a feature names as one of its `reportKinds`. */
export interface ReportKind<Form = any, Request = any> {
  send: (report: Report<Form, Request>, options: CallOptions) => Promise<Reply>
  /** Called when the server has it. */
  sent?: (report: Report<Form, Request>) => void
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** Reports that the server hasn't got yet, of all users of this phone. */
    unsentReports: Report[]
  }
}

let known: Report[] | undefined
const reports = (): Report[] => (known ??= reactive<Report[]>(storage.get('unsentReports') ?? []))
const store = () => storage.set('unsentReports', reports())

/** The user's reports of one kind that the server hasn't got yet. */
export const unsentReports = (kind: string, orderCode?: string): Report[] =>
  reports().filter(
    (one) =>
      one.owner === session.user.id &&
      one.kind === kind &&
      !one.taken &&
      (!orderCode || one.orderCode === orderCode),
  )

export function removeReport({ id }: Report): void {
  const at = reports().findIndex((one) => one.id === id)
  if (at >= 0) reports().splice(at, 1)
  store()
}

const moduleOf = (kind: string) =>
  registered('reportKinds').find((kinds) => kind in kinds)?.[kind] as
    | (() => Promise<{ default: ReportKind }>)
    | undefined

/** Answers undefined if no answer came. */
async function attempt(report: Report): Promise<Reply | undefined> {
  try {
    const kind = (await moduleOf(report.kind)!()).default
    // On a slow network, another user may have logged in before the module was loaded.
    if (report.owner !== session.user.id) return undefined
    const reply = await kind.send(report, { requestId: report.id, quiet: true })
    if (reply.ok && reply.repeats && reply.repeats !== report.id) {
      report.refusal = '修改前的内容已经送达，修改没有提交。需要的话请再提交一次'
      return { ok: false, data: undefined }
    }
    if (reply.ok) {
      removeReport(report)
      kind.sent?.(report)
    } else report.refusal = reply.message || reply.msg || '请求失败'
    return reply
  } catch (failure) {
    if (!(failure instanceof CallFailure)) console.warn('A report waits', failure)
    else if (failure.refused) {
      report.refusal = failure.errMsg
      return { ok: false, data: undefined }
    }
    return undefined
  } finally {
    store()
  }
}

/** By id, so that a report isn't sent twice at the same time. */
const underWay = shallowReactive(new Map<string, Promise<Reply | undefined>>())
whenDropped(() => underWay.clear())
function send(report: Report): Promise<Reply | undefined> {
  const sending = underWay.get(report.id) ?? attempt(report).finally(() => underWay.delete(report.id))
  underWay.set(report.id, sending)
  return sending
}

export const isUnderWay = ({ id }: Report): boolean => underWay.has(id)

/**
 * Takes a report out of the queue, so that its user can correct it in the form. Answers its form, or undefined if it is
 * being sent at this moment or has arrived.
 */
export function takeBack<Form>(report: Report<Form>): Form | undefined {
  if (isUnderWay(report) || !reports().some(({ id }) => id === report.id)) return undefined
  const form = JSON.parse(JSON.stringify(report.form)) as Form
  if (report.refusal) removeReport(report)
  else report.taken = true
  store()
  return form
}

/** The id of the report that its user wants to correct, until the form has taken it. */
export const toCorrect = shallowRef<string>()

/** Opens the form of a report with its content. */
export function correct({ id, orderCode, page: { address, query } }: Report): void {
  toCorrect.value = id
  if (!bringForward(address, { orderCode })) open(address as Address, query as never)
}

/** The key for what is handed in: that of the report that its user has taken back for it, if there is one. */
function keyFor({ kind, orderCode }: Pick<Report, 'kind' | 'orderCode'>, form: object): string {
  const taken = reports().filter(
    (one) => one.taken && one.owner === session.user.id && one.kind === kind && one.orderCode === orderCode,
  )
  taken.forEach(removeReport)
  const last = taken.at(-1)
  if (!last) return newRequestId()
  if (JSON.stringify(last.form) === JSON.stringify(form)) return last.id
  // What stands behind the dot tells the server's answer apart: which of the two has arrived.
  const [id, change = 0] = last.id.split('.')
  return `${id}.${Number(change) + 1}`
}

/** Saves a draft again that was deleted, since only a change saves it. */
function saveAgain(content: Record<string, unknown>): void {
  const [name = '', value] = Object.entries(content)[0] ?? []
  content[name] = undefined
  content[name] = value
}

/**
 * For a form: answers the function that hands in a report with the form's content, which takes the place of its draft.
 * That answers "sent", or "waits" if there was no answer: then the report goes out later, and the user has read that.
 * It answers undefined if the server has refused the report; the user has read why.
 *
 *     const handIn = useHandIn<typeof import('../repairs/report').default>(draft, page)
 *     if (await handIn({ kind: 'repair', orderCode, title, text, request })) page.close()
 */
export function useHandIn<Kind extends ReportKind = never>(
  draft: Pick<Draft<object>, 'content' | 'done'>,
  { address, query }: Report['page'],
) {
  let isOpen = true
  onScopeDispose(() => (isOpen = false))
  return (given: Given & { request: Parameters<Kind['send']>[0]['request'] }) =>
    handIn(draft, { ...given, page: { address, query } }, () => isOpen)
}

type Given = Pick<Report, 'kind' | 'orderCode' | 'title' | 'text' | 'request'>

async function handIn(
  draft: Pick<Draft<object>, 'content' | 'done'>,
  given: Given & Pick<Report, 'page'>,
  isOpen: () => boolean,
): Promise<'sent' | 'waits' | undefined> {
  const id = keyFor(given, draft.content)
  const whole: Report = { ...given, form: draft.content, id, owner: session.user.id }
  reports().push(JSON.parse(JSON.stringify(whole)) as Report)
  const report = reports().at(-1)!
  store()
  // If both were there after a crash, the user could report it twice.
  draft.done()
  // A crash while it is being sent must not lose it.
  const isSaved = await saved().then(
    () => true,
    () => false,
  )
  const reply = await send(report)
  if (!reply || reply.ok) draft.done() // An upload may have changed it meanwhile, which saves it.
  if (reply?.ok) {
    void tellRefusals()
    return 'sent'
  }
  if (reply && !isOpen()) {
    // The user has left the form, which keeps nothing any more, so the report stays in its list.
    void tellRefusals()
    return undefined
  }
  if (reply) {
    removeReport(report)
    // With what was looked up for it, so that the user can correct that, too.
    Object.assign(draft.content, report.form)
    saveAgain(draft.content as Record<string, unknown>)
    showOnlyText(report.refusal!)
    return undefined
  }
  if (isSaved) showOnlyText('已保存在手机，有网络后自动提交', 3)
  else showOnlyText('手机存储空间不足，有网络后自动提交，提交前请不要退出应用', 4)
  sendLater()
  return 'waits'
}

// ---- Refusals ----

/** Somebody looks at the app, and holds neither a camera nor a pen. */
const isLookedAt = () => isInFront && !noticesWait.value
let isInFront = true
onFront((front) => (isInFront = front), true)

let telling: Promise<void> | undefined
/** Asks the user, when he looks at the app, what is to become of reports that the server has refused meanwhile. */
const tellRefusals = () => (telling ??= tellEach().finally(() => (telling = undefined)))

async function tellEach(): Promise<void> {
  const isNew = ({ owner, refusal, told, taken }: Report) =>
    owner === session.user.id && !!refusal && !told && !taken
  for (let report = reports().find(isNew); report && isLookedAt(); report = reports().find(isNew)) {
    const { title, refusal } = report
    const { confirm } = await confirmBox({
      title: '没有提交成功',
      content: `${title}：${refusal!.replace(/。$/, '')}。内容还在手机里，可以修改后重新提交。`,
      cancelText: '以后再说',
      confirmText: '去修改',
    })
    report.told = true
    store()
    // He reads of the others when he has handed this one in.
    if (confirm) return correct(report)
  }
}
watch(noticesWait, () => void tellRefusals())

// ---- Sending without the form ----

let timer: ReturnType<typeof setTimeout> | undefined
function sendLater(): void {
  clearTimeout(timer)
  timer = setTimeout(sendAll, MINUTE)
}

const isDue = ({ id, owner, kind, refusal, taken }: Report) =>
  owner === session.user.id && !refusal && !taken && !!moduleOf(kind) && !underWay.has(id)

/** Sends what waits. */
export async function sendAll(): Promise<void> {
  for (const report of reports().filter(isDue)) {
    // Meanwhile its user may have taken it back, or another call of this function may have sent it.
    if (!isDue(report) || !reports().includes(report)) continue
    const reply = await send(report)
    if (!reply) sendLater()
    else if (reply.ok) showOnlyText(`${report.title}：已提交`, 3)
  }
  await tellRefusals()
}
onReconnect(() => void sendAll())
onFront((front) => void (front && sendAll()))
watch(
  () => session.user.id,
  () => void sendAll(),
)
