import { REFRESH_PASSWORD } from '@/api/env'
import { dropAnswers, renewThrough } from '@/api/renewal'
import { getToken, setToken } from '@/api/token'
import { appReflush } from '@/api/accounts'
import { listen } from '@/platform/events'
import { hideLoading } from '@/platform/feedback'
import { letGo } from '@/platform/feedback/holds'
import { relaunch, renewTopPage, topAddress } from '@/platform/pages'
import { secrets, storage, wipeRemoved } from '@/platform/storage'
import { runHooks } from './hooks'
import { onlineTracking } from './tracking'
import { forgetUser, session } from './user'

declare module '@/platform/storage' {
  interface StoredValues {
    /**
     * Why the last login ended, when the user didn't log out himself. It stands on the login page until somebody logs
     * in.
     */
    endedBecause: string
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** This login may have ended: it is checked with the server. */
    reLogin: { show: boolean }
  }
}

const kickedOut = '您的账号在其他设备已登录，请重新登录'
const idleTooLong = '由于您长时间未操作，为确保安全，请重新登录'
const refused = '退出登录，为确保安全，请重新登录'

let renewing: { token: string; done: Promise<void> } | undefined

/**
 * Clears all records of the login. Requests that still need it, such as the features' `logout` hooks, go out before.
 */
export function removeUserCache(): void {
  onlineTracking('offline')
  runHooks('logout')
  if (session.loggedIn) dropAnswers()
  forgetUser()
  // Deletes customers' names and numbers from the disk, too.
  void wipeRemoved()
}

/**
 * Ends the login and opens the login page. Where the user didn't log out himself, the page says why, since nobody may
 * be looking at the phone just then.
 */
export function logOut(message = ''): void {
  removeUserCache()
  letGo()
  if (message) storage.set('endedBecause', message)
  else storage.remove('endedBecause')
  if (topAddress() !== 'pages/login/login') relaunch('pages/login/login')
  hideLoading()
}

/** Refreshes the tokens. Calls that find the same token expired wait for the same refresh. */
function renew(): Promise<void> {
  const token = getToken()
  if (renewing?.token === token) return renewing.done
  const done = askForTokens().finally(() => {
    if (renewing?.done === done) renewing = undefined
  })
  renewing = { token, done }
  return done
}

async function askForTokens(): Promise<void> {
  const { ok, status, data } = await appReflush({
    reflushToken: secrets.get('reflushToken') ?? '',
    userAccount: session.user.userAccount,
    userPassword: REFRESH_PASSWORD,
    token: getToken(),
  })
  if (!ok) return logOut(status === 99998 ? kickedOut : status === 99997 ? idleTooLong : refused)
  if (!data?.token) return
  setToken(data.token)
  secrets.set('reflushToken', data.reflushToken)
  try {
    renewTopPage()
  } catch (error) {
    console.error('The page on top failed to load again', error)
  }
}

renewThrough(async ({ endsLogin }) => {
  if (!session.loggedIn) return false
  if (endsLogin) logOut(idleTooLong)
  else await renew()
  return true
})

listen('reLogin', () => {
  if (session.loggedIn) renew().catch(() => {})
})
