import { showOnlyText } from '@/platform/feedback'
import { relaunch } from '@/platform/pages'
import { session } from './user'

/** Runs an action that needs an account; a visitor is sent to the login page. */
export function beforeCheckIsLogin(action: () => void): void {
  if (session.loggedIn) return action()
  relaunch('pages/login/login')
  showOnlyText('完成注册或登录APP,去解锁完整APP功能!')
}
