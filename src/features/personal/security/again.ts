import { secrets } from '@/platform/storage'
import { logOut } from '@/session'

/** A new password ends every login: the user logs in with it. The one that the phone remembered is worth nothing. */
export function logInAgain(): true {
  secrets.remove('zraccountAndPs')
  logOut('密码已更新，请用新密码重新登录')
  return true
}

/** The number with its middle hidden, for screens that others may see. */
export const hiddenPhone = (phone = ''): string => phone.replace(/^(\d{3})\d{4}(?=\d{4}$)/, '$1****')
