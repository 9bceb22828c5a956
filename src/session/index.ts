/*
 * Gives the app one entrance to the session code and, on being loaded, registers the session's own
 * hooks. `runHooks` calls them in the order of registration: login and logout open and close the
 * socket, and coming to the foreground or leaving it is reported.
 */
import '@/api/findAddress'
import '@/api/request'
import '@/api/sendFile'
import { addHooks } from './hooks'
import { closeSocket, openSocket } from './socket'
import { countPages, onlineTracking, retryPendingReports } from './tracking'

export { getToken } from '@/api/token'
export { firstPage, addHooks, registered, mayOpenTab, runHooks, type FeatureHooks } from './hooks'
export { dropDraft, useDraft, type Draft } from './drafts'
export { beforeCheckIsLogin } from './guard'
export { openSocket } from './socket'
export { logOut, removeUserCache } from './logout'
export { UserRole } from '@/lib/roles'
export { ADMIN_ROLE, isApplicant, takesNoOrders } from './roles'
export { getNotReadCount, hasTab, tabBarList, updateTabBarList, type Tab } from './tabs'
export { actionUniversalReport, qx_actionReport } from './tracking'
export { chooseRole, logIn, restore, session, setRole, setUser, switchRole } from './user'

addHooks([
  {
    start() {
      countPages()
      // Runs after the first page has loaded.
      setTimeout(retryPendingReports, 800)
    },
    login: openSocket,
    logout: closeSocket,
    // Runs on every return to the foreground, so `openSocket` is called repeatedly, not just after
    // a login.
    show() {
      onlineTracking('online')
      setTimeout(openSocket, 1500)
    },
    hide: () => onlineTracking('offline'),
  },
])
