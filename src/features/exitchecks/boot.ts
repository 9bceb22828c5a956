import { storage } from '@/platform/storage'
import type { Boot } from '@/session'

/** After the first page, and after those that a reload brings back. */
const lookForCheck = () =>
  void setTimeout(
    () => void (storage.get('exitCheck') && import('./live').then(({ reopenCheck }) => reopenCheck())),
    1500,
  )

export default { start: lookForCheck, login: lookForCheck } satisfies Boot
