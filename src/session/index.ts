import '@/api/request'
import '@/api/sendFile'
import { hangIn } from './boot'
import { countPages, onlineTracking, retryPendingReports } from './tracking'

export { getToken } from '@/api/token'
export { hangIn, runBoots, type Boot } from './boot'
export { logOut, removeUserCache } from './logout'
export { UserRole } from './roles'
export { chooseRole, logIn, restore, session, setRole, setUser, switchRole } from './user'

hangIn([
  {
    start() {
      countPages()
      retryPendingReports()
    },
    show: () => onlineTracking('online'),
    hide: () => onlineTracking('offline'),
  },
])
