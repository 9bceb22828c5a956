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
 * Registers the service worker, which caches the app so that it starts without a network. It looks for an update at
 * each start and, where the app stays open for days, once an hour. The new version runs from the next start.
 */
export function keepFiles(): void {
  // Asks the browser for persistent storage: the only copy of a photo may be here, and must not be evicted.
  void navigator.storage?.persist?.().catch(() => {})
  void register()
  void navigator.serviceWorker?.ready.then(({ active }) => active!.postMessage(running()))
  let last = Date.now()
  async function again() {
    // The first installation may have been interrupted on a bad line; it resumes where it ended.
    if (Date.now() - last < HOUR && (await caches.match('/'))) return
    last = Date.now()
    await look()
  }
  onFront((front) => void (front && again().catch(() => {})))
  onReconnect(() => void again().catch(() => {}))
}

const look = async () => (await register())?.update()

/** Whether the phone has a newer version than the one that runs. Checks for an update and downloads it first. */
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
