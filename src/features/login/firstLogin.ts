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

/** Points for the first login or start of a day. Without an award the next one of that day asks again. */
export async function addPointsByFirstLogin(): Promise<void> {
  const account = session.user.userAccount
  if (!account || (awards()[account] ?? 0) >= new Date(now()).setHours(0, 0, 0, 0)) return
  const { addPoints } = await import('@/features/social')
  if (!(await addPoints({ operateType: '24', isAdd: '1' }))) return
  storage.set('firstLoginObj', JSON.stringify({ ...awards(), [account]: now() }))
  showOnlyText('加分成功')
}
