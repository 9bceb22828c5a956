import type { Boot } from '@/session'
import { startServices } from './consent'
import { awardFirstLogin } from './firstLogin'

export default {
  start() {
    startServices()
    return awardFirstLogin()
  },
  login() {
    startServices()
    return awardFirstLogin()
  },
} satisfies Boot
