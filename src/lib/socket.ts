/**
 * The protocol of the phone's web socket, which carries notices, chat and the signals of calls. Both sides read these
 * types: a new call or event is merged in here, and the compiler checks sender and receiver.
 */

/**
 * The calls of a phone, by name: `imSend(data: Draft): Message`.
 * @public features merge theirs in
 */
export interface SocketCalls {}

/** The events that the server sends, by name. */
export interface SocketEvents {
  /** Somebody else has changed the records with these keys, which concern this phone's user. */
  changed: string[]
  /** This login has ended, with the reason; the server closes the connection after it. */
  loginEnded: 'elsewhere' | 'idle' | 'logout'
}

export type CallName = Extract<keyof SocketCalls, string>
export type EventName = Extract<keyof SocketEvents, string>
export type Asked<M extends CallName> = SocketCalls[M] extends (data: infer D) => any ? D : undefined
export type Answered<M extends CallName> = SocketCalls[M] extends (...data: any) => infer A ? A : never

/** The frames that a phone sends. The first one on a connection authenticates it. */
export type PhoneFrame =
  | { token: string; phone: string }
  | { id: number; call: string; data: unknown }
  /** Acknowledges all events up to this number. */
  | { seq: number }

/** The frames that the server sends. */
export type ServerFrame =
  /** Answers the first frame: 0, or 1401 when the token must be refreshed. */
  | { status: 0 | 1401 }
  /** The token has expired meanwhile: the call is to be retried after a new first frame. */
  | { id: number; status: 1401 }
  | { id: number; data: unknown }
  | { id: number; code: string | number; message: string }
  | { event: string; data: unknown; seq?: number }
