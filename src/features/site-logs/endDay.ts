import { leaveVideoCheck } from '@/api/exitchecks'
import type { FormItem } from '@/api/records/form'
import { TASK } from '@/api/records/order'
import type { WorkOrderDetail } from '@/api/records/workOrder'
import { addCustomWorkLog, signOut } from '@/api/attendance'
import { networkSignOut, addCustomWorkLogChainPark } from '@/api/projects'
import { exitCheck, refreshLocation, signOutAt } from '@/features/attendance'
import { now } from '@/lib/time'
import { withLoading, showOnlyText } from '@/platform/feedback'
import { placeWords, type Place } from '@/platform/location'
import { open, type QueryOf } from '@/platform/pages'
import { session, type Draft } from '@/session'
import { workLogStatusOf, writtenLog } from './log'

/**
 * How far the end of the day has come. It is stored with the draft, so that after an error only the missing step is
 * repeated.
 */
export interface Reached {
  /** When the server has stored the log; 0 while it hasn't. */
  loggedAt: number
  logId: string
  signedOut: boolean
  /** The log also requests the completion check. */
  submitCheck: boolean
}

export interface DayLog {
  query: QueryOf<'pages/page/suborder/list/addlog'>
  /** Missing for chain stores. */
  dataModel?: WorkOrderDetail
  items: FormItem[]
  templateInfo?: string
  reached: Reached
  /** Sends the next request; the server does it only once, even if it is repeated. */
  send: Draft<object>['send']
}

/** The dialogs on the way to the end. If the user closes one, the process stops there. */
export interface FinishQuestions {
  /** Asks whether to request the completion check. */
  sopCheck(): Promise<boolean | undefined>
  /** Asks the user to confirm place and time, and answers where he is then. */
  leave(place: Place): Promise<Place | undefined>
  /** Tells an exempt engineer that he needs no check. */
  exempt(): Promise<unknown>
}

const isTrue = (flag: string | undefined) => flag === 'true'

/** Whether the log also signs the user out. Others may have done that, and a chain store has logs without it. */
export const endsWithSignOut = ({ isSignOut }: DayLog['query']): boolean => isSignOut !== 'false'

/**
 * Ends the day at the site, after the log is complete: completion check, position, confirmation, log, sign-out, exit
 * check. If the server refuses or the user closes a dialog, nothing is lost, and the next tap continues from there.
 * Answers whether the day has ended and the page may close.
 */
export async function finishDay(log: DayLog, ask: FinishQuestions): Promise<boolean> {
  const ended = (log.reached.signedOut || (await handIn(log, ask))) && (await mayLeave(log, ask))
  // Only at the end, since the messages of the checks would replace this one at once.
  if (ended) showOnlyText(endsWithSignOut(log.query) ? '签退成功' : '添加日志成功')
  return ended
}

async function handIn(log: DayLog, ask: FinishQuestions): Promise<boolean> {
  const { query, dataModel, items, reached } = log
  const workLogStatus = workLogStatusOf(items, dataModel?.taskType ?? query.taskType)
  const offersCheck =
    workLogStatus === '10' &&
    isTrue(query.prepareFinish) &&
    isTrue(query.implementFinish) &&
    !isTrue(query.qualityInspection)
  if (!reached.loggedAt && offersCheck) {
    const wanted = await ask.sopCheck()
    if (wanted === undefined) return false
    reached.submitCheck = wanted
  }

  const found = await refreshLocation()
  const place = found && endsWithSignOut(query) ? await ask.leave(found) : found
  if (!place) return false

  if (!reached.loggedAt) {
    const stored = await withLoading('提交中', () => write(log, place, workLogStatus))
    if (!stored.ok) return false
    Object.assign(reached, { logId: String(stored.data ?? ''), loggedAt: now() })
  }
  if (endsWithSignOut(query)) {
    const left = await withLoading('签退中', () => leave(log, place))
    if (!left.ok) return false
  }
  reached.signedOut = true
  return true
}

function write(
  { query, items, templateInfo, reached, send }: DayLog,
  place: Place,
  workLogStatus: '0' | '10',
) {
  const written = writtenLog(items, templateInfo, placeWords(place))
  if (query.isFrom === 'park')
    return send((options) => addCustomWorkLogChainPark({ ...written, orderCode: query.orderCode }, options))
  const isTriggerOnlineQuality = reached.submitCheck
  const log = { workOrderCode: query.workOrderCode!, ...written, workLogStatus, isTriggerOnlineQuality }
  return send((options) => addCustomWorkLog(log, options))
}

function leave({ query, reached, send }: DayLog, place: Place) {
  const codes = { orderCode: query.orderCode, workOrderCode: query.workOrderCode ?? '' }
  const at = signOutAt(place, codes)
  if (query.isFrom !== 'park') return send((options) => signOut({ ...at, logId: reached.logId }, options))
  const { orderCode: _order, workOrderCode: _work, ...there } = at
  const signOutTime = new Date(now()).toISOString()
  const out = { networkNo: query.networkNo ?? '', userId: session.user.id, signOutTime, ...there }
  return send((options) => networkSignOut(out, options))
}

/** The exit checks, by an inspector or by a video call. If one is needed, its page opens and takes over. */
async function mayLeave({ query, dataModel, reached }: DayLog, ask: FinishQuestions): Promise<boolean> {
  const { orderCode, workOrderCode = '' } = query
  const exitFlag = query.isFrom !== 'park' && isTrue(query.ishowExitFlag)
  const exempt = !!dataModel?.engineerIsNoCheck

  if (exitFlag && reached.submitCheck) {
    const codes = { orderCode, workOrderCode }
    const check = await exitCheck(codes, { triggerType: 1, ...(exempt && { exempt: ask.exempt }) })
    if (check !== 'free') return check === 'exempt'
  } else {
    const projectNo = dataModel?.projectCode || query.projectCode || ''
    const { ok, data } = await withLoading('加载中', () => leaveVideoCheck({ taskNo: orderCode, projectNo }))
    if (ok && data?.success) {
      const { userId, userName, token, phone } = data
      open('pages/page/suborder/list/exitVideo', { userId, userName, token, phone, orderCode, projectNo })
      return false
    }
  }

  if (exitFlag && exempt && dataModel.taskType === TASK.install) await ask.exempt()
  return true
}
