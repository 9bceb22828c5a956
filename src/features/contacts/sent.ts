import { onceEach } from '@/api/once'
import { HOUR, now } from '@/lib/time'
import { storage } from '@/platform/storage'

/** What may have arrived lately. After that, who asks for the same once more means another one. */
const lately = () =>
  Object.fromEntries(Object.entries(storage.get('imSent') ?? {}).filter(([, one]) => now() - one.time < HOUR))

/** Teams and invitations whose answers got lost aren't made a second time, also after a restart. */
export const sent = onceEach(undefined, {
  get: (what) => lately()[what]?.id,
  set: (what, id) => storage.set('imSent', { ...lately(), [what]: { id, time: now() } }),
  delete(what) {
    const { [what]: _done, ...others } = lately()
    storage.set('imSent', others)
  },
  clear: () => storage.remove('imSent'),
})
