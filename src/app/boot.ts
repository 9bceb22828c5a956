import { lockPortrait, setBadge } from '@/platform/device'
import { restoreBrightness } from '@/platform/device/brightness'
import { forgetGlances, renewTabs } from '@/platform/pages'
import type { Boot } from '@/session'

/** What the shell itself does in the app's life. */
export const shell: Boot = {
  start: lockPortrait,
  show() {
    setBadge(0)
    return restoreBrightness()
  },
  login: renewTabs,
  roleChange: renewTabs,
  logout() {
    renewTabs()
    forgetGlances()
  },
}
