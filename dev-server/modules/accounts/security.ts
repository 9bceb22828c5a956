import {
  personalResetPsd,
  personalsendcode,
  cancelAccount,
  changePassword,
  mobileBindCheckCode,
  mobileBindSendCode,
  phoneResetPassword,
} from '../../../src/api/accounts'
import { passwordFault } from '../../../src/lib/password'
import { on, refuse } from '../../on'
import { end, sessions, users, who, type User } from '../../who'
import { checkCode, ownerOf, phoneOf } from './login'
import { decrypted, hashOf, matches } from './password'

/** Sets a new password and ends all logins of the user, also the one of this phone. */
function renewPassword(user: User, sent: unknown): void {
  const password = decrypted(sent) ?? refuse('密码无法识别，请重试')
  const fault = passwordFault(password)
  if (fault) refuse(fault)
  if (matches(password, user.password)) refuse('新密码不能与原密码相同')
  user.password = hashOf(password)
  endSessions(user)
}

function endSessions(user: User): void {
  for (const one of sessions.filter(({ userId }) => userId === user.id)) end(one, 'logout')
}

on(changePassword, ({ data, user }) => {
  if (!matches(decrypted(data.oldPassword) ?? '', user.password)) refuse('原密码错误')
  renewPassword(user, data.newPassword)
})

// The code for resetting the password, with or without a login. The requests for a new phone number have the same
// addresses, but contain `phone`.
on(personalsendcode, () => {}, { when: (data) => !('phone' in data) })
on(
  personalResetPsd,
  ({ data, user }) => {
    checkCode(data)
    renewPassword(user, data.newPassword)
  },
  { when: (data) => 'newPassword' in data },
)
on(
  phoneResetPassword,
  ({ data }) => {
    const phone = phoneOf(data)
    checkCode(data)
    renewPassword(ownerOf(phone) ?? refuse('该手机号尚未注册'), data.newPassword)
  },
  { visitors: true },
)

// ---- New phone number ----

/** Checks that nobody uses this number for his login, or has used it before. */
function freePhone(user: User, data: { phone?: unknown }): string {
  const phone = phoneOf(data)
  const owner = users.find((one) => one.phone === phone && one.roleList.length > 0) ?? who(phone)
  if (owner && owner.id !== user.id) refuse('该手机号已被其他账号使用')
  return phone
}

on(
  mobileBindSendCode,
  ({ data, user }) => {
    if (freePhone(user, data) === user.phone) refuse('新手机号与当前手机号相同')
  },
  { when: (data) => 'phone' in data },
)
// The user's present number is accepted, too, since the answer to the first request may have got lost.
on(
  mobileBindCheckCode,
  ({ data, user }) => {
    const phone = freePhone(user, data)
    checkCode(data)
    user.phone = phone
  },
  { when: (data) => 'phone' in data },
)

// ---- Deleting the account ----

/** Reasons why an account can't be deleted, as texts for the user. Other modules add theirs. */
export const holdsAccount: ((user: User) => string | undefined)[] = []
/** Called after an account was deleted. */
export const whenClosed: ((user: User) => void)[] = []

on(cancelAccount, ({ user }) => {
  for (const why of holdsAccount) {
    const words = why(user)
    if (words) refuse(words)
  }
  for (const follow of whenClosed) follow(user)
  user.closed = true
  endSessions(user)
})
