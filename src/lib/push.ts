/** A notice that the maker's server sends to the phone of the one it is meant for. */
export interface PushedNotice {
  /** Tells it from others, whichever way it reaches the phone. */
  id?: string
  /** The account that it is for. Without one anybody may open it. */
  to?: string
  title: string
  content: string
  /** What it is about: its `noticeType`, and what the page that it opens must know. */
  extras: Record<string, unknown>
}

declare module './line' {
  interface LineCalls {
    /** The user has had these before him: they needn't come again. */
    noticesRead: (ids: string[]) => void
  }
  interface LineEvents {
    pushed: PushedNotice
  }
}
