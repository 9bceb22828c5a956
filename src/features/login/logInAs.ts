import { codeLogin, loginout, newRegisterV3, phoneResetPasswordSendCode } from '@/api/user'
import { answerPrivacy } from '@/platform/privacy'
import { storage } from '@/platform/storage'
import { removeUserCache, session } from '@/session'
import { enter } from './enter'

/** For a desk: changes to another person at once, on the way that the code login takes. */
export async function logInAs(phone: string, verificationCode: string): Promise<void> {
  if (session.loggedIn) {
    await loginout().catch(() => {})
    removeUserCache()
  }
  answerPrivacy(true)
  storage.set('launchFlag', true)
  const request = { phone, verificationCode, pushId: '' }
  await phoneResetPasswordSendCode({ phone, sendCodeType: '60' })
  if (!(await newRegisterV3(request)).ok) return
  const answer = await codeLogin(request)
  if (answer.ok) await enter(answer.data, 'code')
}
