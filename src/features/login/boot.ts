/*
 * Connects login to the app's life cycle: it picks the first page, takes up an invitation from the
 * launch link and starts the services that need consent. An invitation is stored for a visitor,
 * but goes straight into the session of a logged-in applicant.
 */
import { desk } from '@/platform/desk'
import { launchedWith } from '@/platform/device/launch'
import { open, painted } from '@/platform/pages'
import { privacyAccepted } from '@/platform/privacy'
import { storage } from '@/platform/storage'
import { isApplicant, session, setUser, type FeatureHooks } from '@/session'
import { startServices } from './consent'
import { addPointsByFirstLogin } from './firstLogin'
import CodeLogin from './pages/CodeLogin.vue'
import { firstPage } from './startPage'

export default {
  pages: { 'pages/init/guide': () => import('./pages/Guide.vue'), 'pages/login/login': CodeLogin },
  begin: () =>
    firstPage({
      guidePassed: !!storage.get('launchFlag'),
      loggedIn: session.loggedIn,
      privacy: storage.get('privacy'),
      promptAccepted: privacyAccepted(),
      baseId: session.roleNumber,
      invited: !!launchedWith('registerCode'),
    }),
  start() {
    const invitation = launchedWith('registerCode')
    if (invitation && !session.loggedIn) storage.set('invitation', invitation)
    // A user who has already registered without the invitation is sent to the application.
    if (invitation && session.loggedIn && isApplicant(session.roleKind)) {
      // The code is put into the session before the application page opens. The wait isn't
      // awaited, so the steps below run meanwhile.
      setUser({ code: invitation })
      void painted(1500).then(() => open('pages/login/recruit'))
    }
    desk.logInAs = async (phone, code) => (await import('./logInAs')).logInAs(phone, code)
    desk.user = () => session.user.phone
    startServices()
    return addPointsByFirstLogin()
  },
  // Services are started again here because being logged in counts as consent, which may have been
  // lacking at `start`.
  login() {
    startServices()
    return addPointsByFirstLogin()
  },
} satisfies FeatureHooks
