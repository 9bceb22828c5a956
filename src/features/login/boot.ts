import { desk } from '@/platform/desk'
import { session, type Boot } from '@/session'
import { logInAs } from '.'
import { startServices } from './consent'
import { awardFirstLogin } from './firstLogin'

export default {
  start() {
    desk.logInAs = logInAs
    desk.user = () => session.user.phone
    startServices()
    return awardFirstLogin()
  },
  login() {
    startServices()
    return awardFirstLogin()
  },
} satisfies Boot
