import '@/api/findAddress'
import '@/api/request'
import '@/api/sendFile'
import { hangIn } from './boot'
import { closeLine, openLine } from './line'
import { countPages, onlineTracking, retryPendingReports } from './tracking'

export { getToken } from '@/api/token'
export { firstPage, hangIn, hung, mayOpenTab, runBoots, type Boot } from './boot'
export { dropDraft, useDraft, type Draft } from './drafts'
export { beforeCheckIsLogin } from './guard'
export { openLine } from './line'
export { logOut, removeUserCache } from './logout'
export { UserRole } from '@/lib/roles'
export { ADMIN_ROLE, isApplicant, takesNoOrders } from './roles'
export { getNotReadCount, tabBarList, updateTabBarList, type Tab } from './tabs'
export { actionUniversalReport, qx_actionReport } from './tracking'
export { chooseRole, logIn, restore, session, setRole, setUser, switchRole } from './user'

hangIn([
  {
    start() {
      countPages()
      // Runs after the first page has loaded.
      setTimeout(retryPendingReports, 800)
    },
    login: openLine,
    logout: closeLine,
    show() {
      onlineTracking('online')
      setTimeout(openLine, 1500)
    },
    hide: () => onlineTracking('offline'),
  },
])
