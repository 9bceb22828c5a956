import { secrets } from '@/platform/storage'
import { logOut } from '@/session'

/**
 * Logs the user out after a change of the password, since the server has ended all logins. The remembered password is
 * deleted, too.
 */
export function logInAgain(): true {
  secrets.remove('zraccountAndPs')
  logOut('密码已更新，请用新密码重新登录')
  return true
}

/** A phone number with its middle hidden, for screens that others may see. */
export const hiddenPhone = (phone = ''): string => phone.replace(/^(\d{3})\d{4}(?=\d{4}$)/, '$1****')
