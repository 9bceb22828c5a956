import { noNetwork } from '@/api/request'
import { showOnlyText } from '@/platform/feedback'

const load = () => import('@/api/password')

/** Fetched as the page opens: what locks passwords is large, and only pages with one need it. */
export const fetchLock = (): void => void load().catch(() => {})

/** A password as only the server can read it; nothing when that can't be done without a network, which the user is told. */
export async function locked(password: string): Promise<string | undefined> {
  try {
    return (await load()).rsaPublicData(password)
  } catch {
    showOnlyText(noNetwork)
  }
}
