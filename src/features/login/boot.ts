import { desk } from '@/platform/desk'
import { session, type Boot } from '@/session'
import { startServices } from './consent'
import { awardFirstLogin } from './firstLogin'

export default {
  start() {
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
