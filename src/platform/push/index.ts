import { desk } from '../desk'

/** A notice that the maker's server sends to the phone. */
export interface PushedNotice {
  title: string
  content: string
  /** What it is about, in the words of its sender. */
  extras: Record<string, unknown>
}

declare module '../events' {
  interface AppEvents {
    noticeArrived: PushedNotice
    /** The user tapped it in the phone's own list. */
    noticeTapped: PushedNotice
  }
}

/**
 * Notices begin with the user's consent. No push service reaches a browser, so only those of the desk arrive;
 * a wrapped app starts the phone's service here.
 */
export async function startPush(): Promise<void> {
  desk.push = (notice) => void import('./banner').then(({ arrive }) => arrive(notice))
}

/** The name under which the push service knows this phone; a browser has none. */
export const pushId = (): string => ''
