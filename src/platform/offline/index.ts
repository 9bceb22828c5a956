import { HOUR, MINUTE } from '@/lib/time'
import { areKept } from '../ahead'
import { onReconnect } from '../http'
import { onFront } from '../pages/front'
import { isOther, running } from './version'

export { startAnew } from './version'

let registered: Promise<ServiceWorkerRegistration | null | undefined> | undefined

/** Answers null where the line broke, and nothing where the browser keeps no files. */
const register = () =>
  (registered = navigator.serviceWorker?.register('/sw.js', { updateViaCache: 'none' }).catch((error) => {
    console.warn('The app is not kept on this phone', error)
    return error instanceof TypeError ? null : undefined
  }))

/**
 * Registers the service worker, which caches the app so that it starts without a network. It looks for an update at
 * each start and, where the app stays open for days, once an hour. The new version runs from the next start. Settles
 * when all pages are there, or can't be kept.
 */
export async function keepFiles(): Promise<void> {
  // Asks the browser for persistent storage: the only copy of a photo may be here, and must not be evicted.
  void navigator.storage?.persist?.().catch(() => {})
  const installed = install()
  let last = Date.now()
  async function again() {
    // The first installation may have been interrupted on a bad line; it resumes where it ended.
    if (Date.now() - last < HOUR && (await caches.match('/'))) return
    last = Date.now()
    await look()
  }
  onFront((front) => void (front && again().catch(() => {})))
  onReconnect(() => void again().catch(() => {}))
  if (!(await installed)) return
  areKept('site')
  await complete()
}

const pause = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds))

/**
 * Installs the worker, unless there is one. A bad line breaks that off, and so does the browser after some minutes: the
 * next attempt resumes where it ended.
 */
async function install(): Promise<boolean> {
  for (let attempts = 5; attempts; attempts--) {
    const registration = await register()
    if (registration === undefined) return false
    if (registration?.active) return true
    const worker = registration?.installing ?? registration?.waiting
    if (worker) await reaches(worker, /activated|redundant/)
    if (worker?.state === 'activated') return true
    await pause(MINUTE / 2)
  }
  return false
}

const reaches = (worker: ServiceWorker, states: RegExp) =>
  new Promise<void>((resolve) => {
    const hear = () => states.test(worker.state) && resolve()
    worker.addEventListener('statechange', hear)
    hear()
  })

/** Lets the worker bring what can follow. A bad line breaks that off, too, and the browser may, without a word. */
async function complete(): Promise<void> {
  const { active } = await navigator.serviceWorker.ready
  const { port1, port2 } = new MessageChannel()
  const answer = new Promise<boolean>((resolve) => (port1.onmessage = ({ data }) => resolve(data)))
  active!.postMessage(running(), [port2])
  if (await Promise.race([answer, pause(5 * MINUTE)])) return
  await pause(MINUTE / 2)
  await complete()
}

const look = async () => (await register())?.update()

/** Whether the phone has a newer version than the one that runs. Checks for an update and downloads it first. */
export async function hasNewVersion(): Promise<boolean> {
  await look().catch(() => {})
  const worker = (await registered)?.installing
  if (worker) await reaches(worker, /installed|activat|redundant/)
  const page = await caches.match('/')
  return !!page && isOther(await page.text())
}
