import { desk } from '@/platform/desk'
import { launchedWith } from '@/platform/device/launch'
import { privacyAccepted } from '@/platform/privacy'
import { storage } from '@/platform/storage'
import { session, type Boot } from '@/session'
import { startServices } from './consent'
import { awardFirstLogin } from './firstLogin'
import CodeLogin from './pages/CodeLogin.vue'
import { firstPage } from './startPage'

export default {
  pages: { 'pages/login/login': CodeLogin },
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
    desk.logInAs = async (phone, code) => (await import('./logInAs')).logInAs(phone, code)
    desk.user = () => session.user.phone
    startServices()
    return awardFirstLogin()
  },
  login() {
    startServices()
    return awardFirstLogin()
  },
} satisfies Boot
