import { storage } from '@/platform/storage'
import type { FeatureHooks } from '@/session'

/** Runs after the first page and those that a reload restores. */
const lookForCheck = () =>
  void setTimeout(
    () => void (storage.get('exitCheck') && import('./live').then(({ reopenCheck }) => reopenCheck())),
    1500,
  )

export default { start: lookForCheck, login: lookForCheck } satisfies FeatureHooks
