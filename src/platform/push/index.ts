import { shallowRef } from 'vue'
import type { PushedNotice } from '@/lib/push'
import { desk } from '../desk'
import { emit } from '../events'
import { atHome, onFront } from '../pages/front'

export type { PushedNotice } from '@/lib/push'

declare module '../events' {
  interface AppEvents {
    noticeArrived: PushedNotice
    /** The user tapped it: over the app, in the phone's own list, or to start the app. */
    noticeTapped: PushedNotice
  }
}

/** What waits on the phone's home screen, the newest first. */
export const notices = shallowRef<PushedNotice[]>([])
/** Some come twice: over the line, and by the tap that started the app. */
const known = new Set<string>()

/** Shows a notice as the phone does; a tap raises `noticeTapped`. */
export function showNotice(notice: PushedNotice): void {
  if (notice.id && known.has(notice.id)) return
  if (notice.id) known.add(notice.id)
  emit('noticeArrived', notice)
  if (atHome.value) notices.value = [notice, ...notices.value]
  else void import('./banner').then(({ arrive }) => arrive(notice)).catch(() => {})
}

/** The user taps a notice on the home screen: the app comes to the front. */
export function tapNotice(notice: PushedNotice): void {
  atHome.value = false
  emit('noticeTapped', notice)
}
// Whoever has the app before him needs no list.
onFront((front) => front && (notices.value = []))

const launch = 'launch'

/** The notice whose tap started the app, once. The desk leaves it here before it starts a closed one. */
export function launchNotice(): PushedNotice | undefined {
  const text = sessionStorage.getItem(launch)
  if (!text) return undefined
  sessionStorage.removeItem(launch)
  const notice = JSON.parse(text) as PushedNotice
  if (notice.id) known.add(notice.id)
  return notice
}

let started = false

/**
 * Notices begin with the user's consent. No push service reaches a browser: they come over the line, as long as
 * the app is open. A wrapped app starts the phone's service here.
 */
export async function startPush(): Promise<void> {
  if (started) return
  started = true
  desk.push = showNotice
  // After the first page with all it asks for, and before the line opens.
  await new Promise((resolve) => setTimeout(resolve, 1200))
  try {
    const { line } = await import('../socket')
    line.on('pushed', showNotice)
  } catch {
    started = false
  }
}

/** The name under which the push service knows this phone; a browser has none. */
export const pushId = (): string => ''
