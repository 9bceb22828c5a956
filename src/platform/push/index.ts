import type { PushedNotice } from '@/lib/push'
import { desk } from '../desk'

export type { PushedNotice } from '@/lib/push'

declare module '../events' {
  interface AppEvents {
    noticeArrived: PushedNotice
    /** The user tapped it in the phone's own list. */
    noticeTapped: PushedNotice
  }
}

/** Shows a notice at the top of the screen, whatever is open; a tap raises `noticeTapped`. */
export const showNotice = (notice: PushedNotice): void =>
  void import('./banner').then(({ arrive }) => arrive(notice)).catch(() => {})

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
