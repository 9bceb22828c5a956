import type { LoginAnswer } from '@/api/records/account'
import { checkEngineerStatus } from '@/api/people'
import { JOINING } from '@/api/records/account'
import { isForPc } from '@/lib/roles'
import { umupload } from '@/platform/analytics'
import { showOnlyText } from '@/platform/feedback'
import { open, pageBelow, relaunch, switchTab } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { isApplicant, logIn, session, UserRole } from '@/session'
import { pageAfterLogin } from './startPage'

/** Stores the server's answer to a login, and opens the user's first page. Answers whether the login page closes. */
export async function enter(answer: LoginAnswer | null, by: 'code' | 'password'): Promise<boolean> {
  if (!answer?.token || !answer.user) {
    showOnlyText('登录失败，请稍后重试')
    return false
  }
  if (!logIn(answer, by)) {
    const onPc = answer.user.roleList?.some(({ roleName }) => isForPc(roleName))
    const told = onPc
      ? '服务商财务请登录维途PC端操作，手机上没有可用的角色'
      : '该账号暂无配置角色，请联系管理员添加'
    showOnlyText(told, 3)
    return false
  }
  umupload('login', { account: session.user.userAccount })
  storage.remove('loginCodeSent')
  const invited = !!storage.get('invitation')
  storage.remove('invitation')
  // An invited user continues with his application.
  if (session.roleKind === UserRole.NON_ORDER_ENGINEER && (invited || (await hasApplied()))) {
    open('pages/login/recruit')
    return false
  }
  // The page that the user was reading when he was asked to log in.
  const before = pageBelow('pages/login/login')
  relaunch(pageAfterLogin(session.roleKind))
  // The recruitment page is only for those who aren't engineers yet.
  if (before && (before.address !== 'pages/login/recruit' || isApplicant(session.roleKind)))
    open(before.address, before.query as never)
  return true
}

/** Whether the user has an open application to become an engineer. */
async function hasApplied(): Promise<boolean> {
  try {
    const { ok, data } = await checkEngineerStatus(
      { userAccount: session.user.domainAccount },
      { quiet: true },
    )
    const key = String(data?.key)
    return ok && (key === JOINING.inReview || key === JOINING.returned)
  } catch {
    return false
  }
}

/** The user may return to the login page from his application. If he is logged in, his own tab opens instead. */
export function leaveIfLoggedIn(): void {
  if (session.loggedIn) switchTab('pages/page/personal/personalCenter/index')
}
