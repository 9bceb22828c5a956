import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { session } from './user'

/** Runs an action that needs an account; a visitor is sent to the login page, which leads back here. */
export function beforeCheckIsLogin(action: () => void): void {
  if (session.loggedIn) return action()
  open('pages/login/login')
  showOnlyText('完成注册或登录APP,去解锁完整APP功能!')
}
