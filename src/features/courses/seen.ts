import { toldInPlace } from '@/lib/inPlace'
import { useLoad, type Load } from '@/lib/load'
import { orLastSeen } from '@/session/lastSeen'
import { learnedIsTold } from './learning'

/**
 * Loads what tells how far the user is: the server first hears what he has learned. Where the signal is weak or gone,
 * it begins with what the server said last. `told` adds what the server couldn't hear.
 */
export function useProgress<T>(
  of: string,
  request: () => Promise<{ ok: boolean; data: T }>,
  told: (data: T) => T = (data) => data,
): Load<T> {
  const load: Load<T> = useLoad(
    async () => {
      await learnedIsTold()
      const ask = () =>
        orLastSeen(`learning ${of}`, request, (last) => !load.data && !!(load.data = told(last)))
      const answer = await (load.data ? ask() : toldInPlace(ask))
      return answer.ok ? { ...answer, data: told(answer.data) } : answer
    },
    { now: false, about: false },
  )
  return load
}
