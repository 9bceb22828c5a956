import { startAnalytics, stopAnalytics } from '@/platform/analytics'
import { device } from '@/platform/device'
import { answerPrivacy, privacyAccepted } from '@/platform/privacy'
import { startPush } from '@/platform/push'
import { storage } from '@/platform/storage'
import { session } from '@/session'

/** Logged-in users have agreed on the login page. */
const consented = () => storage.get('privacy') === '1' || privacyAccepted() || session.loggedIn

/** Starts push notices and statistics, which need the user's consent. */
export function startServices(): void {
  if (!consented()) return
  void startPush()
  startAnalytics()
}

/** On Android the system asks this question and stores the answer. */
export function answerConsent(agreed: boolean): void {
  if (device.system === 'android') answerPrivacy(agreed)
  else storage.set('privacy', agreed ? '1' : '0')
  startServices()
}

/** Withdraws the user's consent: the statistics stop, and the next start is that of a visitor. */
export function withdrawConsent(): void {
  answerPrivacy(false)
  storage.set('privacy', '0')
  stopAnalytics()
}
