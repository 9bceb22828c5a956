import { watch } from 'vue'
import { codeLogin, loginout, newRegisterV3, phoneResetPasswordSendCode } from '@/api/accounts'
import { relaunch } from '@/platform/pages'
import { answerPrivacy } from '@/platform/privacy'
import { storage } from '@/platform/storage'
import { logOut, session } from '@/session'
import { enter } from './enter'

/**
 * Resolves when the login has ended. If the user has logged in elsewhere meanwhile, the logout request gets no answer,
 * so this is needed to continue.
 */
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

/** For the simulated phone: logs in as another person, in the same way as the login by code. */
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
