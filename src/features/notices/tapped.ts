import { showOnlyText } from '@/platform/feedback'
import { relaunch, topAddress } from '@/platform/pages'
import type { PushedNotice } from '@/platform/push'
import { storage } from '@/platform/storage'
import { session } from '@/session'
import { handlePushClick } from './leads'

const MOST = 100

/** Stores a notice that the phone has received. */
export function record({ title, content, extras: { pushTime, skipId } }: PushedNotice): void {
  const flag = session.user.userAccount + session.roleKind
  const one = { title, content, pushTime, flag, isRead: 0 as const, skipId }
  const kept = storage.get('pushDataList') ?? []
  // Unread notices are delivered again after a restart of the app.
  if (skipId && kept.some((other) => other.skipId === skipId)) return
  storage.set('pushDataList', [one, ...kept].slice(0, MOST))
}

const beforeLogin = ['pages/init/init', 'pages/init/guide', 'pages/login/login', 'pages/login/accountLogin']

/**
 * Opens the page of the notice that the user has tapped. It waits for the first page of the app, and for the login of
 * the notice's receiver. `now`: the user has tapped it just now.
 */
export function openTapped(now = false): void {
  const notice = storage.get('tappedNotice')
  const top = topAddress()
  if (!notice || !top) return
  const waits = beforeLogin.includes(top)
  if (notice.to && !session.loggedIn) {
    if (!now) return
    if (!waits) relaunch('pages/login/login')
    return showOnlyText('请先登录，登录后会打开这条通知')
  }
  // After a login the app opens its first page, and then calls this again.
  if (waits && session.loggedIn) return
  storage.remove('tappedNotice')
  if (!notice.to || notice.to === session.user.userAccount) handlePushClick(notice.extras)
  else if (now) showOnlyText('这条通知属于另一个账号，请切换账号后查看')
}
