import { askPrivacy } from '@/features/consent'
import { withLoading, showOnlyText } from '@/platform/feedback'
import { secrets, storage } from '@/platform/storage'
import { beforeCheckIsLogin, session } from '@/session'
import { loginIM } from './account'
import { imInfo } from './store'

const SUMMARY = 24

/** The user has given his consent, even if the login failed afterwards. */
export const saidYes = (): boolean => storage.get('QXIMPrivacyKey') === true

/** Whether the user has given his consent on this phone, and has a chat account. */
export const agreedToIM = (): boolean => saidYes() && !!secrets.get('imInfo')?.account

/** The user who has given his consent since the start of the app. If his first login fails, he isn't asked again. */
let agreedBy = ''

/** Asks for the user's consent if it is missing, and logs him in to the chat. Answers whether the chat can be used. */
export async function enterIM(): Promise<boolean> {
  if (!session.loggedIn) {
    beforeCheckIsLogin(() => {})
    return false
  }
  const { userAccount } = session.user
  if (!agreedToIM() && !(saidYes() && agreedBy === userAccount)) {
    // The stored consent may be another user's.
    storage.remove('QXIMPrivacyKey')
    const agreed = await askPrivacy(SUMMARY, {
      key: 'QXIMPrivacyKey',
      value: true,
      title: '沟通-隐私政策概要',
    })
    if (!agreed) {
      storage.set('QXIMPrivacyKey', false)
      return false
    }
    agreedBy = userAccount
  }
  if (imInfo.loginStatus === 1) return true
  const { account, token } = secrets.get('imInfo') ?? {}
  const entered = await withLoading('', () => loginIM(account, token))
  if (!entered) showOnlyText('沟通暂时无法连接，请确认网络后重试')
  return entered
}
