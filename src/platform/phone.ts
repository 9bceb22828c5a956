/**
 * Each browser window is a phone of its own, so that two windows are two people. `?phone=` names it;
 * else it takes the first free name. A reload keeps the name.
 *
 * Storage, files and secrets stand under this name, and `http` sends it to our own host as the header
 * `X-PHONE-NAME`. Picture tags send no header, so the server lets them in by a cookie that it sets at login
 * as `picture_<name>`: the browser sends the cookies of all its phones, and any live one of them will do.
 * A logout ends only its own phone's.
 */
export const phoneName: Promise<string> = takeName()

async function takeName(): Promise<string> {
  if (typeof location === 'undefined' || !navigator.locks) return '1'
  const asked = new URLSearchParams(location.search).get('phone')?.replace(/[^\w-]/g, '')
  const kept = sessionStorage.getItem('phone')
  const name = asked || (kept && (await free(kept, 300)) && kept) || (await firstFree())
  if (asked) void free(asked, 0)
  sessionStorage.setItem('phone', name)
  return name
}

async function firstFree(): Promise<string> {
  let number = 1
  while (!(await free(String(number), 0))) number++
  return String(number)
}

/** Takes a name for as long as the window lives. A reloading window may hold it for a moment more. */
function free(name: string, patience: number): Promise<boolean> {
  return new Promise((resolve) => {
    const hold = (lock: Lock | null) => {
      resolve(!!lock)
      return lock ? new Promise<void>(() => {}) : undefined
    }
    const options = patience ? { signal: AbortSignal.timeout(patience) } : { ifAvailable: true }
    navigator.locks.request(`phone ${name}`, options, hold).catch(() => resolve(false))
  })
}
