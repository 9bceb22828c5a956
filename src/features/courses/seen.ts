import { toldInPlace } from '@/lib/inPlace'
import { useLoad, type Load } from '@/lib/load'
import { orCached } from '@/session/cache'
import { learnedIsTold } from './learning'

/**
 * Like `useLoad`, for data with the user's learning progress. The recorded learning time is sent first, and cached data
 * is used where the network is slow or gone. `told` adds the time that couldn't be sent.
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
        orCached(`learning ${of}`, request, (last) => !load.data && !!(load.data = told(last)))
      const answer = await (load.data ? ask() : toldInPlace(ask))
      return answer.ok ? { ...answer, data: told(answer.data) } : answer
    },
    { now: false, about: false },
  )
  return load
}
