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
    /** The user tapped a notice: in the app, in the phone's notification list, or one that started the app. */
    noticeTapped: PushedNotice
  }
}

/** The notices that the user hasn't read yet, the newest first. They show in the app or on the phone's home screen. */
export const notices = shallowRef<PushedNotice[]>([])
/** The ids of notices that have arrived, and whether they were read: the server sends unread ones again. */
const known = new Map<string, boolean>()

const showBanners = overApp(() => import('./Banners.vue'), { first: true })

/** Shows a notice as a phone does, once the app is in the foreground; a tap raises `noticeTapped`. */
export function showNotice(notice: PushedNotice): void {
  const { id, extras } = notice
  if (id && known.has(id)) return known.get(id) ? putAway([notice]) : undefined
  if (id) known.set(id, false)
  emit('noticeArrived', notice)
  // Only the newest notice of a conversation is kept.
  const chat = extras.converssationId
  if (chat) putAway(notices.value.filter((one) => one.extras.converssationId === chat))
  else newsCame(Object.values(extras))
  // What the phone has missed may come after something newer.
  const time = extras.pushTime as string | undefined
  const isOlder = (one: PushedNotice) => !time || !one.extras.pushTime || String(one.extras.pushTime) <= time
  const index = notices.value.findIndex(isOlder)
  const newer = index < 0 ? notices.value : notices.value.slice(0, index)
  notices.value = [...newer, notice, ...notices.value.slice(newer.length)]
  void showBanners()
}

/** Removes notices that were read or dismissed, and tells the server. */
export function putAway(read: PushedNotice[]): void {
  notices.value = notices.value.filter((one) => !read.includes(one))
  const ids = read.flatMap(({ id }) => id ?? [])
  for (const id of ids) known.set(id, true)
  if (!ids.length) return
  // If this doesn't arrive, the server sends the notices again, and is told then.
  void import('../socket').then(({ socket }) => socket.call('noticesRead', ids)).catch(() => {})
}

/** Hides all notices at a logout. Unread ones come again with the user's next login. */
export function leaveNotices(): void {
  for (const { id } of notices.value) if (id) known.delete(id)
  notices.value = []
}

/** Handles a tap on a notice: the app comes to the foreground. */
export function tapNotice(notice: PushedNotice): void {
  atHome.value = false
  putAway([notice])
  emit('noticeTapped', notice)
}
// After the home screen all its notices count as read.
watch(atHome, (away) => away || putAway(notices.value), { flush: 'sync' })

const launch = 'launch'

/** Answers the notice whose tap started the app, only once. A desk leaves it here before it starts a closed app. */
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
 * Starts push notices once the user has agreed to them. No push service reaches a browser: notices arrive over the
 * web socket, as long as the app is open. A wrapped app starts the phone's service here.
 */
export async function startPush(): Promise<void> {
  if (started) return
  started = true
  desk.push = showNotice
  // Runs after the first page has loaded its data, and before the web socket opens.
  await new Promise((resolve) => setTimeout(resolve, 1200))
  try {
    const { socket } = await import('../socket')
    socket.on('pushed', showNotice)
  } catch {
    started = false
  }
}

/** The phone's id at the push service; a browser has none. */
export const pushId = (): string => ''
