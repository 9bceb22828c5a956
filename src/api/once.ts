import { newRequestId } from './request'

/** The storage of the ids: in memory, or where they survive a restart. */
type Ids = Pick<Map<string, string>, 'get' | 'clear'> & {
  set: (what: string, id: string) => unknown
  delete: (what: string) => unknown
}

/**
 * Idempotency keys for actions without a form, such as a tap on "sign in": each action is sent under one key until it
 * is answered, so that a second tap after a lost answer does nothing twice. `known` is the record that is changed:
 * once that has been loaded anew, the same tap is a new action, since somebody may have undone the first.
 *
 *     const { once } = onceEach(() => order.dataModel)
 *     const { ok } = await once('signin', (options) => signin({ orderCode }, options))
 */
export function onceEach(known?: () => unknown, ids: Ids = new Map()) {
  let before: unknown
  async function once<T>(what: string, send: (options: { requestId: string }) => Promise<T>): Promise<T> {
    const record = known?.()
    if (record !== before) ids.clear()
    before = record
    const requestId = ids.get(what) ?? newRequestId()
    ids.set(what, requestId)
    const reply = await send({ requestId })
    ids.delete(what)
    return reply
  }
  /** Forgets the keys: every tap from now on is a new action. */
  return { once, forget: () => ids.clear() }
}
