/**
 * What goes over a phone's line to the server: notices, chat and the signals of calls. Both sides read these
 * tables, so whoever adds a call or an event merges it in here and the compiler checks sender and receiver.
 */

/** What the phone asks: `imSend(data: Draft): Message`. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by those who use the line
export interface LineCalls {}

/** What the server tells, by name. */
export interface LineEvents {
  /** Somebody else has changed the records with these keys, which concern this phone's user. */
  changed: string[]
  /** This login is over, and why; the line is closed after it. */
  loginEnded: 'elsewhere' | 'idle' | 'logout'
}

export type CallName = Extract<keyof LineCalls, string>
export type EventName = Extract<keyof LineEvents, string>

/* eslint-disable @typescript-eslint/no-explicit-any -- the tables above say what it is */
export type Asked<M extends CallName> = LineCalls[M] extends (data: infer D) => any ? D : undefined
export type Answered<M extends CallName> = LineCalls[M] extends (...data: any) => infer A ? A : never

/** The phone's frames. The first one on a connection says whose phone it is. */
export type PhoneFrame =
  | { token: string; phone: string }
  | { id: number; call: string; data: unknown }
  /** Every event up to this number has been dealt with. */
  | { seq: number }

/** The server's frames. */
export type ServerFrame =
  /** Answers the first frame: 0, or 1401 when the token must be renewed. */
  | { status: 0 | 1401 }
  /** The token has expired since. This call is to come again after a new first frame. */
  | { id: number; status: 1401 }
  | { id: number; data: unknown }
  | { id: number; code: string | number; message: string }
  | { event: string; data: unknown; seq?: number }
