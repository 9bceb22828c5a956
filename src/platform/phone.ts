import { atDesk } from './desk'

/** The error when the app was opened in another window of this phone. */
export const ELSEWHERE = 'elsewhere'

/**
 * The name of this phone. On a desk each browser window plays a phone of its own, so that two windows are two people.
 * `?phone=` names it; else it takes the first free name. A reload keeps the name. A real phone is one, however many
 * windows it has.
 *
 * Storage, files and secrets are kept under this name, and `http` sends it to our own host as the header
 * `X-PHONE-NAME`. Picture tags send no headers, so the server authorises them by a cookie that it sets at login for
 * each phone (`picture_<name>_<port>`): the browser sends them all, and any valid one will do. A logout ends only its
 * own phone's.
 */
export const phoneName: Promise<string> = atDesk ? takeName() : takeOver()

/**
 * On a real phone only the newest window runs the app: a user who put the app on his home screen may have left it
 * open in the browser, and two windows would overwrite each other's storage. The older window stops.
 */
async function takeOver(): Promise<string> {
  const name = '1'
  // `node` runs parts of the app, too, and has no locks.
  const locks = globalThis.navigator?.locks
  if (globalThis.location && locks && !new URLSearchParams(location.search).has(ELSEWHERE))
    await new Promise<void>((resolve) => {
      const hold = () => {
        resolve()
        return new Promise(() => {})
      }
      locks.request(`phone ${name}`, { steal: true }, hold).catch(() => location.replace(`/?${ELSEWHERE}`))
    })
  return name
}

async function takeName(): Promise<string> {
  if (typeof location === 'undefined' || !navigator.locks) return '1'
  const asked = new URLSearchParams(location.search).get('phone')?.replace(/[^\w-]/g, '')
  const kept = sessionStorage.getItem('phone')
  // A phone asked for by its name is taken at once; the lock shows others that it is in use.
  if (asked) void free(asked, 5)
  // A duplicated browser tab has the name of a phone that is still open.
  const name = asked || (kept && (await free(kept, 5)) ? kept : await firstFree())
  sessionStorage.setItem('phone', name)
  return name
}

async function firstFree(): Promise<string> {
  for (let number = 1; ; number++) if (await free(String(number))) return String(number)
}

/**
 * Takes a name by a lock that lasts as long as the window. While the page reloads, its old window may hold it a
 * moment longer, so this is retried.
 */
async function free(name: string, tries = 1): Promise<boolean> {
  const taken = await new Promise<boolean>((resolve) => {
    void navigator.locks.request(`phone ${name}`, { ifAvailable: true }, (lock) => {
      resolve(!lock)
      return lock && new Promise(() => {})
    })
  })
  if (!taken || tries === 1) return !taken
  await new Promise((resolve) => setTimeout(resolve, 50))
  return free(name, tries - 1)
}
