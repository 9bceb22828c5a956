import { orLastSeen } from '@/session/lastSeen'
import { useLoad, type Load } from '@/lib/load'

/** Like `useLoad`, but where the signal is weak or gone it begins with what the server said last of it. */
export function useSeen<T>(
  of: string,
  request: () => Promise<{ ok: boolean; data: T }>,
  options?: { now?: boolean },
): Load<T> {
  const load: Load<T> = useLoad(
    () => orLastSeen(`learning ${of}`, request, (last) => !load.data && !!(load.data = last)),
    options,
  )
  return load
}
