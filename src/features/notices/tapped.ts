import { showOnlyText } from '@/platform/feedback'
import { relaunch, topAddress } from '@/platform/pages'
import type { PushedNotice } from '@/platform/push'
import { storage } from '@/platform/storage'
import { session } from '@/session'
import { handlePushClick } from './leads'

const MOST = 100

/** Keeps what the phone was told. */
export function record({ title, content, extras: { pushTime, skipId } }: PushedNotice): void {
  const flag = session.user.userAccount + session.roleKind
  const one = { title, content, pushTime, flag, isRead: 0 as const, skipId }
  const kept = storage.get('pushDataList') ?? []
  // What nobody had read before the app was closed comes again.
  if (skipId && kept.some((other) => other.skipId === skipId)) return
  storage.set('pushDataList', [one, ...kept].slice(0, MOST))
}

const beforeLogin = ['pages/init/init', 'pages/init/guide', 'pages/login/login', 'pages/login/accountLogin']

/**
 * Opens the page of the notice that the user tapped, once. It waits until the app has its first page, and without a
 * login until its owner has come. `now`: it has just been tapped.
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
  // A login that has just succeeded opens its first page next.
  if (waits && session.loggedIn) return
  storage.remove('tappedNotice')
  if (!notice.to || notice.to === session.user.userAccount) handlePushClick(notice.extras)
  else if (now) showOnlyText('这条通知属于另一个账号，请切换账号后查看')
}
