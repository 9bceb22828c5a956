import { watch } from 'vue'
import { codeLogin, loginout, newRegisterV3, phoneResetPasswordSendCode } from '@/api/accounts'
import { relaunch } from '@/platform/pages'
import { answerPrivacy } from '@/platform/privacy'
import { storage } from '@/platform/storage'
import { logOut, session } from '@/session'
import { enter } from './enter'

/** Settles when the login has ended. Who logged in elsewhere learns it by his next call, which isn't answered then. */
const sentOut = () =>
  new Promise<void>((resolve) => {
    const stop = watch(
      () => session.loggedIn,
      () => {
        stop()
        resolve()
      },
    )
  })

/** For a desk: changes to another person at once, on the way that the code login takes. */
export async function logInAs(phone: string, verificationCode: string): Promise<void> {
  answerPrivacy(true)
  storage.set('launchFlag', true)
  if (session.loggedIn) await Promise.race([loginout().catch(() => {}), sentOut()])
  if (session.loggedIn) logOut()
  else relaunch('pages/login/login')

  const request = { phone, verificationCode, pushId: '' }
  await phoneResetPasswordSendCode({ phone, sendCodeType: '60' })
  if (!(await newRegisterV3({ ...request, code: storage.get('invitation') })).ok) return
  const answer = await codeLogin(request)
  if (answer.ok) await enter(answer.data, 'code')
}
