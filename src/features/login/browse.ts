import { relaunch } from '@/platform/pages'
import { setRole } from '@/session'

/** Opens the app for a visitor without an account. */
export function browse(): void {
  setRole('1')
  relaunch('pages/page/ecologicalCommunity/ecologicalCommunity')
}
