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
    /** Leavings that the server hasn't taken yet. */
    pendingReports: SessionRecord[]
  }
}

/** The present use of the app, from the user's coming to his leaving. */
let useKey = ''

/** Tells the server that the user came to the app or left it. A leaving that doesn't get through waits. */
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

/** Sends the leavings that the server hasn't taken yet once more. */
export function retryPendingReports(): void {
  for (const leaving of pendingReports()) void send(leaving)
}

/** Counted a moment later: a page that opens has better things to do. */
const countPage = (page: string) => void setTimeout(() => setAppPv({ page }).catch(() => {}), 800)

/** Counts the start of the app and every page that opens. */
export function countPages(): void {
  countPage('/app/onLaunch')
  addInterceptor((address) => countPage(`/${address}`))
}

/** Tells the statistics something about this account. Only Android's take that. */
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

/** Records what the user did where. Nobody waits for it, and nobody hears when it fails. */
export function actionUniversalReport(action: Action): void {
  const record = {
    eventType: 'click',
    nextPage: '',
    ...action,
    actionUser: storage.get('userAccount') ?? '',
    phoneModelName: device.brand + device.model,
    roleName: storage.get('roleName') ?? '',
  }
  // With the chat's other addresses, which no start needs.
  import('@/api/workbench')
    .then(({ recordStatistics }) => recordStatistics(record, { quiet: true }))
    .catch(() => {})
}

/** The same from the pages of chats and orders. */
export const qx_actionReport = (action: Omit<Action, 'nextPage'>): void =>
  actionUniversalReport({ modelType: '1', ...action })
