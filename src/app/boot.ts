import { desk } from '@/platform/desk'
import { lockPortrait, setBadge } from '@/platform/device'
import { restoreBrightness } from '@/platform/device/brightness'
import { onPageShown, renewTabs } from '@/platform/pages'
import type { FeatureHooks } from '@/session'

/** The shell's own lifecycle hooks. */
export const shell: FeatureHooks = {
  start() {
    onPageShown(({ address }) => void (desk.page = address))
    // When nothing of the start, and no form that it brought back, is still on its way.
    setTimeout(() => import('./tidy').catch(() => {}), 60_000)
    return lockPortrait()
  },
  show() {
    setBadge(0)
    return restoreBrightness()
  },
  // Nobody sees what was there for another user or role.
  login: renewTabs,
  roleChange: renewTabs,
  logout: renewTabs,
}
