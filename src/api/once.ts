import { newRequestId } from './request'

/** Where the ids are kept: in memory, or where a restart leaves them. */
type Ids = Pick<Map<string, string>, 'get' | 'clear'> & {
  set: (what: string, id: string) => unknown
  delete: (what: string) => unknown
}

/**
 * For what changes something without a form: each thing goes out under one id until it is answered, so that a
 * second tap after a lost answer does nothing twice. `known` names the record that it is done to: once that has come
 * anew, the same tap is another one, for somebody may have undone the first.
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
  /** What is tapped from now on is something new. */
  return { once, forget: () => ids.clear() }
}
