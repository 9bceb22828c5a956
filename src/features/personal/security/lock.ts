import { noNetwork } from '@/api/request'
import { showOnlyText } from '@/platform/feedback'

const load = () => import('@/api/password')

/** Prefetches the encryption when a page with a password opens: its code is large, so it isn't part of other pages. */
export const fetchLock = (): void => void load().catch(() => {})

/** Encrypts a password so that only the server can read it. Undefined if the code can't be loaded; the user is told. */
export async function locked(password: string): Promise<string | undefined> {
  try {
    return (await load()).rsaPublicData(password)
  } catch {
    showOnlyText(noNetwork)
  }
}
