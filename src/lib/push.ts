/** A push notice from the maker's server to a user's phone. */
export interface PushedNotice {
  /** The notice's id, the same by whichever way it reaches the phone. */
  id?: string
  /** The account that it is for. Without one anybody may open it. */
  to?: string
  title: string
  content: string
  /** Its `noticeType`, and the parameters of the page that it opens. */
  extras: Record<string, unknown>
}

declare module './socket' {
  interface SocketCalls {
    /** The user has read these notices: the server needn't send them again. */
    noticesRead: (ids: string[]) => void
  }
  interface SocketEvents {
    pushed: PushedNotice
  }
}
