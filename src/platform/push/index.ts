import { shallowRef, watch } from 'vue'
import { newsCame } from '@/lib/news'
import type { PushedNotice } from '@/lib/push'
import { desk } from '../desk'
import { emit } from '../events'
import { overApp } from '../feedback/over'
import { atHome } from '../pages/front'

export type { PushedNotice } from '@/lib/push'

declare module '../events' {
  interface AppEvents {
    noticeArrived: PushedNotice
    /** The user tapped it: over the app, in the phone's own list, or to start the app. */
    noticeTapped: PushedNotice
  }
}

/** What the user hasn't had the time to read, the newest first: over the app, or on the phone's home screen. */
export const notices = shallowRef<PushedNotice[]>([])
/** Which came, and whether he has read them. The server sends again what nobody has read. */
const known = new Map<string, boolean>()

const showBanners = overApp(() => import('./Banners.vue'), { first: true })

/** Shows a notice as the phone does, as soon as the user looks; a tap raises `noticeTapped`. */
export function showNotice(notice: PushedNotice): void {
  const { id, extras } = notice
  if (id && known.has(id)) return known.get(id) ? putAway([notice]) : undefined
  if (id) known.set(id, false)
  emit('noticeArrived', notice)
  // Of a conversation the newest will do.
  const chat = extras.converssationId
  if (chat) putAway(notices.value.filter((one) => one.extras.converssationId === chat))
  else newsCame(Object.values(extras))
  notices.value = [notice, ...notices.value]
  void showBanners()
}

/** The user has read them, or wants to see no more of them. */
export function putAway(read: PushedNotice[]): void {
  notices.value = notices.value.filter((one) => !read.includes(one))
  const ids = read.flatMap(({ id }) => id ?? [])
  for (const id of ids) known.set(id, true)
  if (!ids.length) return
  // Where it doesn't get there, the server sends them again, and hears it then.
  void import('../socket').then(({ line }) => line.call('noticesRead', ids)).catch(() => {})
}

/** Who logs out leaves his notices for his next login. */
export function leaveNotices(): void {
  for (const { id } of notices.value) if (id) known.delete(id)
  notices.value = []
}

/** The user taps a notice: the app comes to the front. */
export function tapNotice(notice: PushedNotice): void {
  atHome.value = false
  putAway([notice])
  emit('noticeTapped', notice)
}
// The home screen has shown him all of them.
watch(atHome, (away) => away || putAway(notices.value), { flush: 'sync' })

const launch = 'launch'

/** The notice whose tap started the app, once. The desk leaves it here before it starts a closed one. */
export function launchNotice(): PushedNotice | undefined {
  const text = sessionStorage.getItem(launch)
  if (!text) return undefined
  sessionStorage.removeItem(launch)
  const notice = JSON.parse(text) as PushedNotice
  if (notice.id) known.set(notice.id, true)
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
