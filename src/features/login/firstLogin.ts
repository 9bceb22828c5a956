import { now } from '@/lib/time'
import { showOnlyText } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { session } from '@/session'

function awards(): Record<string, number> {
  try {
    return JSON.parse(storage.get('firstLoginObj') || '{}') ?? {}
  } catch {
    return {}
  }
}

/** Requests the points for the first use of the app on each day. If that fails, the next start tries again. */
export async function addPointsByFirstLogin(): Promise<void> {
  const account = session.user.userAccount
  if (!account || (awards()[account] ?? 0) >= new Date(now()).setHours(0, 0, 0, 0)) return
  const { addPoints } = await import('@/features/social')
  if (!(await addPoints({ operateType: '24', isAdd: '1' }))) return
  storage.set('firstLoginObj', JSON.stringify({ ...awards(), [account]: now() }))
  showOnlyText('加分成功')
}
