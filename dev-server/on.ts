/**
 * How to write a handler: a module is a folder in `modules/` whose `index.ts` is loaded by itself.
 *
 *   on(noticeDetail, ({ data, user }) => noticeFor(user, data.noticeId) ?? refuse('公告不存在'))
 *
 * - Answer what the screen finds in `data`; the router wraps it as the endpoint's callers expect.
 * - `refuse(message, code?)` ends the call with a refusal that the user reads. Check first, change afterwards.
 * - What a call brings has the kinds that its type says, or the handler isn't called (see schemas.ts). A JSON text that
 *   others' pages parse has to be named besides, or one odd value breaks the pages of everybody who reads it:
 *
 *   on(addRepair, ({ data, user }) => void repairs.add({ ...data, userId: user.id }), {
 *     stores: { devices: 'jsonList', 'form?': 'jsonRecord' },
 *   })
 *
 * - Only who is logged in gets here: `user` and `role` say who, in which role; ids in `data` only filter.
 *   `{ visitors: true }` lets others in too. Whether this user may see or do it is the handler's question.
 * - `page(rows, data)` cuts the page that is asked for.
 * - Records live in `collection<Order>('orders')` (store.ts), the time is `now()` (clock.ts), seeds are played
 *   by `seed('orders', ['people'], () => …)` and maker steps by `makerSteps` (scenarios.ts).
 * - Functions that share an address and method: one handler, or `{ when: (data) => … }` tells them apart.
 * - Seeds and tests act as a person by `as('13900000000')(noticeDetail, { noticeId })` (call.ts); after
 *   `await playServer()` (testing.ts) a unit test's requests and uploads reach the handlers without a port.
 */
import type { Endpoint } from '../src/api/endpoint'
import { convertFields, type Fields, type FieldsOf } from './convert'
import type { Role, Session, User } from './who'

export { Refusal, refuse } from './refusal'

export interface Upload {
  /** The form's field. */
  field: string
  name: string
  type: string
  bytes: Uint8Array
}

export interface Call<Data = Record<string, never>> {
  data: Data
  /** What stands behind the address of an endpoint that puts something there. */
  tail: string
  user: User
  role: Role
  session: Session
  files: Upload[]
  headers: Headers
  /** Headers that go out with the answer. */
  out: Headers
  /** The address of this server as the caller sees it, without a slash at the end. */
  origin: string
}

export type VisitorCall<Data> = Omit<Call<Data>, 'user' | 'role' | 'session'> &
  Partial<Pick<Call<Data>, 'user' | 'role' | 'session'>>

export interface Rules<Data> {
  /** Answers also who isn't logged in. */
  visitors?: boolean
  /** Takes only the calls of which this is true; the others go to the next handler of the same address. */
  when?: (data: Data) => boolean
  /** What its type doesn't say of a field (see convert.ts): the handler gets it so, or isn't called. */
  stores?: FieldsOf<Data>
}

/** An endpoint function, or the part of one that the server needs. */
export type Address<Answer, Data> =
  | Endpoint<Answer, Data>
  | (Pick<Endpoint, 'method' | 'address' | 'family'> & { options?: Endpoint<Answer, Data>['options'] })

export interface Handler {
  endpoint: Pick<Endpoint, 'method' | 'address' | 'family'>
  hasTail: boolean
  run: (call: Call<never>) => unknown
  visitors: boolean
  when?: (data: never) => boolean
}

export const handlers: Handler[] = []

type Given<Answer> = Answer | Whole | Promise<Answer | Whole>

export function on<Answer, Data>(
  endpoint: Address<Answer, Data>,
  run: (call: VisitorCall<Data>) => Given<Answer>,
  rules: Rules<Data> & { visitors: true },
): void
export function on<Answer, Data>(
  endpoint: Address<Answer, Data>,
  run: (call: Call<Data>) => Given<Answer>,
  rules?: Rules<Data> & { visitors?: false },
): void
export function on<Answer, Data>(
  endpoint: Address<Answer, Data>,
  run: (call: never) => unknown,
  { visitors = false, when, stores }: Rules<Data> = {},
): void {
  const { method, address, family, options } = endpoint
  const checked = (call: Call<object>) =>
    run({ ...call, data: convertFields(stores as Fields, call.data) } as never)
  handlers.push({
    endpoint: { method, address, family },
    hasTail: !!options?.tail,
    run: (stores ? checked : run) as Handler['run'],
    visitors,
    when,
  })
}

/** An answer with fields beside `data`. */
export class Whole {
  constructor(readonly body: Record<string, unknown>) {}
}

/** Answers `body` as it is, for the few endpoints with fields beside `data`. */
export const whole = (body: Record<string, unknown>) => new Whole(body)

/** Cuts a page out of a list (pagination), whichever names the caller has for its number and size. */
export function page<T>(rows: T[], data?: object) {
  const asked = (data ?? {}) as Record<string, unknown>
  const number = (...names: string[]) => names.map((name) => Number(asked[name])).find((value) => value > 0)
  const pageSize = Math.min(number('pageSize', 'size', 'limit') ?? 10, 500)
  const pageNum = number('pageNum', 'pageNo', 'current', 'currentPage', 'page') ?? 1
  return {
    list: rows.slice((pageNum - 1) * pageSize, pageNum * pageSize),
    total: rows.length,
    pageNum,
    pageSize,
    pages: Math.ceil(rows.length / pageSize),
  }
}
