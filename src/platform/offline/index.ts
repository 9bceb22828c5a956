import { HOUR } from '@/lib/time'
import { onReconnect } from '../http'
import { onFront } from '../pages/front'
import { isOther, running } from './version'

export { startAnew } from './version'

let registered: Promise<ServiceWorkerRegistration | undefined> | undefined

const register = () =>
  (registered = navigator.serviceWorker?.register('/sw.js', { updateViaCache: 'none' }).catch((error) => {
    console.warn('The app is not kept on this phone', error)
    return undefined
  }))

/**
 * Brings the app's own files to the phone, to start from there without a network, and looks for a newer version at each
 * start and, where the app stays open for days, once an hour. That one counts from the next start.
 */
export function keepFiles(): void {
  // What is stored may be all there is of a photo: the browser isn't to clear it away.
  void navigator.storage?.persist?.().catch(() => {})
  void register()
  void navigator.serviceWorker?.ready.then(({ active }) => active!.postMessage(running()))
  let last = Date.now()
  async function again() {
    // On a bad line the first try may have broken off: it goes on where it ended.
    if (Date.now() - last < HOUR && (await caches.match('/'))) return
    last = Date.now()
    await look()
  }
  onFront((front) => void (front && again().catch(() => {})))
  onReconnect(() => void again().catch(() => {}))
}

const look = async () => (await register())?.update()

/** Whether a newer version than the one that runs lies on the phone; looks for it and fetches it first. */
export async function hasNewVersion(): Promise<boolean> {
  await look().catch(() => {})
  const worker = (await registered)?.installing
  if (worker)
    await new Promise<void>((resolve) => {
      const hear = () => worker.state !== 'installing' && resolve()
      worker.addEventListener('statechange', hear)
      hear()
    })
  const page = await caches.match('/')
  return !!page && isOther(await page.text())
}
