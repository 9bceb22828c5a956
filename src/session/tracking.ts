import { setAppPv, reportActiveLog } from '@/api/accounts'
import type { SessionRecord } from '@/api/records/account'
import { date } from '@/lib/date'
import { now } from '@/lib/time'
import { umupload } from '@/platform/analytics'
import { device } from '@/platform/device'
import { listen } from '@/platform/events'
import { addInterceptor } from '@/platform/pages'
import { storage } from '@/platform/storage'

declare module '@/platform/storage' {
  interface StoredValues {
    /** Records of users leaving the app that the server hasn't received yet. */
    pendingReports: SessionRecord[]
  }
}

/** The id of the present session, from the user's opening the app until he leaves it. */
let useKey = ''

/** Reports to the server that the user opened or left the app. A failed report of leaving is stored and retried. */
export function onlineTracking(kind: 'online' | 'offline'): void {
  const userAccount = storage.get('userAccount')
  if (!userAccount) return
  const record = (saveType: '1' | '2'): SessionRecord => ({
    userAccount,
    saveType,
    useKey,
    logTime: date(now()),
  })
  if (kind === 'online') {
    useKey = `${userAccount}-${now()}`
    reportActiveLog(record('1')).catch(() => {})
  } else if (useKey) {
    const leaving = record('2')
    useKey = ''
    storage.set('pendingReports', [...pendingReports(), leaving])
    void send(leaving)
  }
}

const pendingReports = () => storage.get('pendingReports') ?? []

async function send(leaving: SessionRecord): Promise<void> {
  const answer = await reportActiveLog(leaving).catch(() => undefined)
  if (answer?.ok)
    storage.set(
      'pendingReports',
      pendingReports().filter((one) => one.useKey !== leaving.useKey),
    )
}

/** Retries the stored reports. */
export function retryPendingReports(): void {
  for (const leaving of pendingReports()) void send(leaving)
}

/** Reports a page view, with a delay, so that it doesn't slow the page down. */
const countPage = (page: string) => void setTimeout(() => setAppPv({ page }).catch(() => {}), 800)

/** Reports the start of the app and every page view to the statistics. */
export function countPages(): void {
  countPage('/app/onLaunch')
  addInterceptor((address) => countPage(`/${address}`))
}

/** Reports an event of this account to the statistics, which take only those of Android phones. */
function report(type: number, msg: string): void {
  if (device.system === 'android')
    umupload('onProfileAccount', { accId: storage.get('userAccount') ?? '', type, msg })
}

listen('locationRefused', (msg) => report(1001, msg))

interface Action {
  eventName: string
  page: string
  element: string
  eventType?: string
  modelType?: number | string
  nextPage?: string
  ext?: object
}

/** Reports a user's action. Nobody waits for it, and failures are ignored. */
export function actionUniversalReport(action: Action): void {
  const record = {
    eventType: 'click',
    nextPage: '',
    ...action,
    actionUser: storage.get('userAccount') ?? '',
    phoneModelName: device.brand + device.model,
    roleName: storage.get('roleName') ?? '',
  }
  // The module also has the chat's other addresses, so the start doesn't load it.
  import('@/api/workbench')
    .then(({ recordStatistics }) => recordStatistics(record, { quiet: true }))
    .catch(() => {})
}

/** Reports an action on the pages of chats and orders. */
export const qx_actionReport = (action: Omit<Action, 'nextPage'>): void =>
  actionUniversalReport({ modelType: '1', ...action })
