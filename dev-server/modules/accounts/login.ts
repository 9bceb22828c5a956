import {
  appReflush,
  codeLogin,
  loginout,
  newLogin,
  newRegisterV3,
  phoneResetPasswordSendCode,
} from '../../../src/api/accounts'
import { now } from '../../clock'
import { on, refuse, type VisitorCall } from '../../on'
import { newId } from '../../store'
import {
  end,
  IDLE_LIFE,
  openSession,
  renew,
  sessionToRenew,
  users,
  who,
  type Session,
  type User,
} from '../../who'
import { decrypted, matches } from './password'
import { ROLES } from './roles'

/** No text message is ever sent: this code is valid for every phone. */
const SMS_CODE = '246810'

const PHONE = /^1[3-9]\d{9}$/

export function phoneOf(data: { phone?: unknown }): string {
  const phone = String(data.phone ?? '').trim()
  return PHONE.test(phone) ? phone : refuse('请输入正确的手机号')
}

export function checkCode(data: { verificationCode?: unknown }): void {
  if (String(data.verificationCode ?? '').trim() !== SMS_CODE) refuse('验证码错误，请重新输入')
}

/**
 * The user with this phone number. The number may have changed since the account was created, while the account's name
 * stays the same. The old number then leads to no account, and not to a new one either.
 */
export function ownerOf(phone: string): User | undefined {
  const owner = users.find((one) => one.phone === phone && one.roleList.length > 0) ?? who(phone)
  if (owner?.closed) refuse('该账号已注销，无法登录')
  if (owner && owner.phone !== phone) refuse('该手机号已更换，请使用新手机号登录')
  return owner
}

/**
 * Sets a cookie that authorises picture requests, since picture tags can't send a token. It lives as long as the login
 * can. The simulated phones in one browser share their cookies, and so do all ports of this machine; so the cookie's
 * name contains both.
 */
function openPictures({ picture }: Session, { headers, origin, out }: VisitorCall<unknown>): void {
  const phone = (headers.get('x-phone-name') ?? '1').replace(/[^\w-]/g, '')
  const port = origin.split(':')[2] ?? ''
  const life = `Max-Age=${IDLE_LIFE / 1000}`
  out.append('set-cookie', `picture_${phone}_${port}=${picture}; ${life}; Path=/; HttpOnly; SameSite=Strict`)
}

/** The answer to both kinds of login. */
function loggedIn(user: User, call: VisitorCall<unknown>) {
  const session = openSession(user)
  openPictures(session, call)
  const { token, reflushToken } = session
  return { token, reflushToken, user: shown(user) }
}

function shown(user: User) {
  const { password: _, closed: __, left: ___, ...known } = user
  return known
}

on(phoneResetPasswordSendCode, ({ data }) => void phoneOf(data), { visitors: true })

// Known numbers are accepted here, too: the login that follows checks the code again.
on(
  newRegisterV3,
  ({ data }) => {
    const phone = phoneOf(data)
    checkCode(data)
    const known = ownerOf(phone)
    // An engineer who has registered without an invitation can still use one later.
    if (known && !known.supplierId && isInvitation(data.code)) known.code = data.code
    return (known ?? register(phone, data.code)).id
  },
  { visitors: true },
)

on(
  codeLogin,
  (call) => {
    const phone = phoneOf(call.data)
    checkCode(call.data)
    return loggedIn(ownerOf(phone) ?? refuse('该手机号尚未注册'), call)
  },
  { visitors: true },
)

on(
  newLogin,
  (call) => {
    const { data } = call
    const name = String(data.userAccount ?? '').trim()
    const user = PHONE.test(name) ? users.find((one) => one.phone === name) : who(name)
    // The same message for both cases, so that it doesn't reveal who has an account.
    if (!user || user.closed || !matches(decrypted(data.userPassword) ?? '', user.password))
      refuse('账号或密码错误')
    return loggedIn(user, call)
  },
  { visitors: true },
)

/** Only the refresh token is checked. The answer is never "expired", which would start another renewal. */
on(
  appReflush,
  (call) => {
    const session = sessionToRenew(call.data.reflushToken)
    if (!session || session.last || session.ended === 'logout') refuse('登录已失效，请重新登录', 99996)
    if (session.ended === 'elsewhere') refuse('您的账号在其他设备已登录，请重新登录', 99998)
    if (session.ended === 'idle' || now() - session.used > IDLE_LIFE)
      refuse('由于您长时间未操作，为确保安全，请重新登录', 99997)
    openPictures(session, call)
    return renew(session)
  },
  { visitors: true },
)

on(loginout, ({ session }) => {
  end(session, 'logout')
  return true
})

const isInvitation = (code: unknown): code is string => typeof code === 'string' && /^\w{1,20}$/.test(code)

/**
 * Creates an account for a new number, as an engineer who takes no orders yet. An invitation that was used for the
 * registration is stored.
 */
function register(phone: string, invitation: unknown): User {
  const id = newId()
  return users.add({
    id,
    userAccount: phone,
    domainAccount: `wt${phone.slice(-8)}`,
    name: `用户${phone.slice(-4)}`,
    shortName: `用户${phone.slice(-4)}`,
    phone,
    supplierId: '',
    supplierName: '',
    isTemporary: '0',
    isThird: '1',
    roleList: [ROLES.noOrders],
    createTime: now(),
    ...(isInvitation(invitation) && { code: invitation }),
  })
}
