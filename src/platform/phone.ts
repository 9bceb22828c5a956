import { atDesk } from './desk'

/** Says that the app has been opened in another window of this phone. */
export const ELSEWHERE = 'elsewhere'

/**
 * On a desk each browser window is a phone of its own, so that two windows are two people. `?phone=` names it;
 * else it takes the first free name. A reload keeps the name. A real phone is one, however it was opened.
 *
 * Storage, files and secrets stand under this name, and `http` sends it to our own host as the header
 * `X-PHONE-NAME`. Picture tags send no header, so the server lets them in by a cookie that it sets at login
 * for each phone (`picture_<name>_<port>`): the browser sends them all, and any live one of them will do.
 * A logout ends only its own phone's.
 */
export const phoneName: Promise<string> = atDesk ? takeName() : takeOver()

/**
 * The newest window has the phone: who put the app on his home screen may have left it open in the browser, and two
 * would write over each other's storage. The other one steps back.
 */
async function takeOver(): Promise<string> {
  const name = '1'
  // `node` runs parts of the app, too.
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
  // Who asks for a phone by name gets it at once; others see that it is taken.
  if (asked) void free(asked, 5)
  // A copied tab brings the name of a phone that still lives.
  const name = asked || (kept && (await free(kept, 5)) ? kept : await firstFree())
  sessionStorage.setItem('phone', name)
  return name
}

async function firstFree(): Promise<string> {
  for (let number = 1; ; number++) if (await free(String(number))) return String(number)
}

/** Takes a name for as long as the window lives. A page that is just being reloaded may hold it a moment more. */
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
