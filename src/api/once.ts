import { newRequestId } from './request'

/**
 * For what changes something without a form: each thing goes out under one id until it is answered, so that a
 * second tap after a lost answer does nothing twice.
 *
 *     const { once } = onceEach()
 *     const { ok } = await once('signin', (options) => signin({ orderCode }, options))
 */
export function onceEach() {
  const ids = new Map<string, string>()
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
