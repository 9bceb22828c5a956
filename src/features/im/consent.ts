import { askPrivacy } from '@/features/consent'
import { during, showOnlyText } from '@/platform/feedback'
import { secrets, storage } from '@/platform/storage'
import { beforeCheckIsLogin, session } from '@/session'
import { loginIM } from './account'
import { imInfo } from './store'

const SUMMARY = 24

/** He has said yes, whatever came of it. */
export const saidYes = (): boolean => storage.get('QXIMPrivacyKey') === true

/** Whether the user has agreed to the chat on this phone, and has an account there. */
export const agreedToIM = (): boolean => saidYes() && !!secrets.get('imInfo')?.account

/** Who has agreed since the app began: when his first login fails, he needn't agree again. */
let agreedBy = ''

/**
 * Asks for the user's consent where it is missing, and logs him in. Answers whether the chat can be used: what
 * he wanted from it goes on then.
 */
export async function enterIM(): Promise<boolean> {
  if (!session.loggedIn) {
    beforeCheckIsLogin(() => {})
    return false
  }
  const { userAccount } = session.user
  if (!agreedToIM() && !(saidYes() && agreedBy === userAccount)) {
    // Somebody else may have agreed on this phone.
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
  const entered = await during('', () => loginIM(account, token))
  if (!entered) showOnlyText('沟通暂时无法连接，请确认网络后重试')
  return entered
}
