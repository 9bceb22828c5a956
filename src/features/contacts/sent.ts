import { onceEach } from '@/api/once'
import { HOUR, now } from '@/lib/time'
import { storage } from '@/platform/storage'

/** The request ids of the last hour. After that, the same request counts as a new one. */
const lately = () =>
  Object.fromEntries(Object.entries(storage.get('imSent') ?? {}).filter(([, one]) => now() - one.time < HOUR))

/** Prevents a second team or invitation when a request without an answer is repeated, also after a restart. */
export const sent = onceEach(undefined, {
  get: (what) => lately()[what]?.id,
  set: (what, id) => storage.set('imSent', { ...lately(), [what]: { id, time: now() } }),
  delete(what) {
    const { [what]: _done, ...others } = lately()
    storage.set('imSent', others)
  },
  clear: () => storage.remove('imSent'),
})
