import { relaunch } from '@/platform/pages'
import { setRole } from '@/session'

/** Looks around in the app without an account. */
export function browse(): void {
  setRole('1')
  relaunch('pages/page/ecologicalCommunity/ecologicalCommunity')
}
