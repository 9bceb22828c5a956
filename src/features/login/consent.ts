import { startAnalytics, stopAnalytics } from '@/platform/analytics'
import { device } from '@/platform/device'
import { answerPrivacy, privacyAccepted } from '@/platform/privacy'
import { startPush } from '@/platform/push'
import { storage } from '@/platform/storage'
import { session } from '@/session'

/** Whoever is logged in has agreed on the login page. */
const consented = () => storage.get('privacy') === '1' || privacyAccepted() || session.loggedIn

/** Notices and counting begin with the user's consent, never before. */
export function startServices(): void {
  if (!consented()) return
  void startPush()
  startAnalytics()
}

/** On Android the question is the phone's own, and its answer stays with the phone. */
export function answerConsent(agreed: boolean): void {
  if (device.system === 'android') answerPrivacy(agreed)
  else storage.set('privacy', agreed ? '1' : '0')
  startServices()
}

/** The user takes his consent back: nothing more is counted, and the next start is a visitor's. */
export function withdrawConsent(): void {
  answerPrivacy(false)
  storage.set('privacy', '0')
  stopAnalytics()
}
