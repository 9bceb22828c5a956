import { newRequestId } from './request'

/** Where the ids are kept: in memory, or where a restart leaves them. */
type Ids = Pick<Map<string, string>, 'get' | 'clear'> & {
  set: (what: string, id: string) => unknown
  delete: (what: string) => unknown
}

/**
 * For what changes something without a form: each thing goes out under one id until it is answered, so that a
 * second tap after a lost answer does nothing twice.
 *
 *     const { once } = onceEach()
 *     const { ok } = await once('signin', (options) => signin({ orderCode }, options))
 */
export function onceEach(ids: Ids = new Map()) {
  async function once<T>(what: string, send: (options: { requestId: string }) => Promise<T>): Promise<T> {
    const requestId = ids.get(what) ?? newRequestId()
    ids.set(what, requestId)
    const reply = await send({ requestId })
    ids.delete(what)
    return reply
  }
  /** The present state is known, so what is tapped now is something new. */
  return { once, forget: () => ids.clear() }
}
