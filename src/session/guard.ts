import { showOnlyText } from '@/platform/feedback'
import { relaunch } from '@/platform/pages'
import { session } from './user'

/** Does what only a user with an account can do; a visitor is led to the login. */
export function beforeCheckIsLogin(action: () => void): void {
  if (session.loggedIn) return action()
  relaunch('pages/login/login')
  showOnlyText('完成注册或登录APP,去解锁完整APP功能!')
}
