import { choices } from '@/api/env'
import { checkAccount, registerAccount } from '@/api/im'
import { nim } from '@/api/nim'
import { whenDropped } from '@/api/renewal'
import { IM_CODE, type ImAccount } from '@/api/records/im'
import { whenOnline } from '@/lib/online'
import { secrets, storage } from '@/platform/storage'
import { session } from '@/session'
import { editionSourceType } from './edition'
import { clearDutyTeamNickCache } from './nicknames'
import { clearLocalAccountInfo } from './profiles'
import { forgetSessions } from './sessions'
import { imInfo, updateImInfo, updateLocalUser, updateUnreadNum, updateVQInfo } from './store'

/** Loads the user's chat account from the phone, so that cached chats show before the login. */
export function recallAccount(): void {
  const known = session.loggedIn && !imInfo.account && secrets.get('imInfo')
  if (!known) return
  updateImInfo({ ...known, loginStatus: imInfo.loginStatus })
  updateLocalUser(storage.get('IM_LOCAL_USER_DATA') ?? {})
}

/** The server couldn't be asked whether the user has an account. Until it was, nobody could call him. */
let unasked = false

/** Logs in users who already have a chat account. A new account needs the user's consent. */
export async function checkIMAccountStatus(): Promise<void> {
  if (!session.loggedIn || imInfo.loginStatus === 1) return
  recallAccount()
  const known = secrets.get('imInfo') ?? (await accountOfServer().catch(() => void (unasked = true)))
  if (known) await loginIM(known.account, known.token)
}
async function askAgain(): Promise<void> {
  if (!unasked) return
  unasked = false
  await checkIMAccountStatus()
}
whenOnline(() => void askAgain())

/** The chat service refused the stored account after a reconnect, so the server is asked for the current one. */
export function loginRefused(): void {
  if (running) return
  secrets.remove('imInfo')
  checkIMAccountStatus().catch(() => {})
}

async function accountOfServer(): Promise<ImAccount | undefined> {
  const { userAccount } = session.user
  const { ok, data } = await checkAccount({ userAccount }, { quiet: true })
  if (!ok || !data?.registerStatus || session.user.userAccount !== userAccount) return undefined
  storage.set('multiNotice', data.multiNotice)
  return keep({ account: data.accountId, token: data.token })
}

function keep(account: ImAccount): ImAccount {
  secrets.set('imInfo', account)
  return account
}

let running: Promise<boolean> | undefined
whenDropped(() => (running = undefined))

/**
 * Logs in to the chat. Without an account it registers one, for which the user must have given his consent. Answers
 * whether he is logged in. Without a network it answers false, and the login is retried automatically.
 */
export function loginIM(account = '', token = ''): Promise<boolean> {
  if (imInfo.loginStatus === 1) return Promise.resolve(true)
  running ??= enter({ account, token })
    .catch(() => false)
    .finally(() => (running = undefined))
  return running
}

async function enter({ account, token }: ImAccount): Promise<boolean> {
  const user = session.user.userAccount
  let mine = account && token ? { account, token } : await register()
  if (!mine || user !== session.user.userAccount) return false
  try {
    await nim.login(mine.account, mine.token)
  } catch (failure) {
    if ((failure as { code?: unknown }).code !== IM_CODE.badLogin) throw failure
    // The stored token has expired.
    secrets.remove('imInfo')
    const fresh = await accountOfServer()
    if (!fresh) return false
    mine = fresh
    await nim.login(mine.account, mine.token)
  }
  void settle()
  return true
}

async function register(): Promise<ImAccount | undefined> {
  const { userAccount } = session.user
  const { ok, data } = await registerAccount({ userAccount, userType: editionSourceType() })
  return ok ? keep({ account: data.account_id, token: data.token }) : undefined
}

/** Logs out the account's other phone, and registers this one for push notices. */
async function settle(): Promise<void> {
  try {
    const [other] = await nim.getLoginClients()
    if (other) await nim.kickLoginClient({ clientId: other.clientId })
    await nim.setOfflinePush({ channels: pushChannels() })
  } catch (error) {
    console.warn('The chat could not be told how to reach this phone', error)
  }
}

/**
 * The push services of the phone makers, by the names of their certificates. Their ids and keys are stored on the
 * server.
 */
const pushChannels = () => ({
  xiaomi: { certificate: 'WTP-APP小米推送UAT' },
  vivo: { certificate: 'WTP-APPVivo推送UAT' },
  oppo: { certificate: 'WTP-APPOPPO推送UAT' },
  huawei: { certificate: 'WTP-APP华为推送UAT' },
  honor: { certificate: 'WTP-APP荣耀推送UAT' },
  apple: { certificate: choices.imPushCertificate },
})

/** Logs out of the chat on this phone, even if the chat service doesn't answer. */
export function imLogout(): void {
  secrets.remove('imInfo')
  clearDutyTeamNickCache()
  clearLocalAccountInfo()
  updateVQInfo('')
  updateImInfo({ account: '', token: '', loginStatus: 2 })
  imInfo.groups = []
  forgetSessions()
  imInfo.connectStatus = 1
  imInfo.dataSyncStatus = 'start'
  updateUnreadNum(0)
  void nim.logout()
}

/** A cheap request when the app comes to the foreground. It finds out whether the connection is still alive. */
export async function qx_checkIMConnectStatus(): Promise<void> {
  await askAgain()
  if (imInfo.loginStatus === 1) await nim.getConversationList({ offset: 0, limit: 1 }).catch(() => {})
}
