import { beforeEach, expect, test } from 'vitest'
import { LOGIN_KEY } from '../src/api/env'
import { messageCount } from '../src/api/notices'
import { appReflush, codeLogin, loginout, newLogin } from '../src/api/accounts'
import { checkEngineerStatus } from '../src/api/people'
import { reset } from './scenarios'
import { ask, logIn, playServer, turn } from './testing'

await playServer()
beforeEach(() => reset())

const renewal = (reflushToken: unknown) =>
  ask(appReflush, { reflushToken, userAccount: '', token: '' } as never)

test('a login opens what needs one, and closes with the logout', async () => {
  expect(await ask(messageCount)).toMatchObject({ status: 1401 })
  const { token, reflushToken } = await logIn('01')
  expect(await ask(messageCount, {}, { token })).toMatchObject({ status: 0 })
  await ask(loginout, {}, { token })
  expect(await ask(messageCount, {}, { token })).toMatchObject({ status: 1401 })
  expect(await renewal(reflushToken)).not.toMatchObject({ status: 0 })
})

test('an expired token is renewed by the refresh token alone, again when the answer got lost', async () => {
  const { token, reflushToken } = await logIn('01')
  await turn('session', { account: '13900000001', do: 'expire' })
  expect(await ask(messageCount, {}, { token })).toMatchObject({ status: 1401 })

  await renewal(reflushToken)
  const { status, data } = await renewal(reflushToken)
  expect(status).toBe(0)
  const renewed = data as { token: string; reflushToken: string }
  expect(await ask(messageCount, {}, { token: renewed.token })).toMatchObject({ status: 0 })
  expect(await renewal(reflushToken)).not.toMatchObject({ status: 0 })
  expect(await renewal(renewed.reflushToken)).toMatchObject({ status: 0 })
})

test.each([
  ['elsewhere', 99998],
  ['idle', 99997],
])('a session that ended by "%s" says so at its renewal', async (how, status) => {
  const { token, reflushToken } = await logIn('01')
  if (how === 'elsewhere') await logIn('01')
  else await turn('clock', { by: 40 * 86_400_000 })
  expect(await ask(messageCount, {}, { token })).toMatchObject({ status: 1401 })
  expect(await renewal(reflushToken)).toMatchObject({ status })
})

test('a password is taken encrypted only, and never shows in the log', async () => {
  const { JSEncrypt } = await import('jsencrypt')
  const lock = new JSEncrypt()
  lock.setPublicKey(LOGIN_KEY)
  const asked = (userPassword: unknown, userAccount = '13900000000') =>
    ask(newLogin, { userAccount, userPassword } as never)
  const userPassword = lock.encrypt('Veitu_8351')
  expect(await asked(userPassword)).toMatchObject({ status: 0, data: { user: { name: '沈慕白' } } })
  for (const wrong of ['Veitu_8351', lock.encrypt('veitu_8351'), ''])
    expect(await asked(wrong)).toMatchObject({ status: 1, message: '账号或密码错误', data: null })
  expect(await asked(userPassword, 'qx900001')).toMatchObject({ status: 1, message: '账号或密码错误' })
  expect(JSON.stringify(await turn('log'))).not.toContain(userPassword)
})

test('a new number is registered on the way in, with a wrong code nothing happens', async () => {
  const asked = { phone: '13511112222', verificationCode: '246810', pushId: '' }
  expect(await ask(codeLogin, { ...asked, verificationCode: '111111' })).toMatchObject({ status: 1 })
  const { user } = await logIn(asked.phone)
  expect(user).toMatchObject({ userAccount: asked.phone, roleList: [{ roleDistribute: '6' }] })
})

test('nobody learns of a stranger’s application', async () => {
  const { token } = await logIn('07')
  const asked = (userAccount: string) => ask(checkEngineerStatus, { userAccount }, { token })
  expect(await asked('wt07')).toMatchObject({ status: 0 })
  expect(await asked('wt06')).toMatchObject({ status: 1 })
})

test('only the app on this machine gets in', async () => {
  const from = (headers: Record<string, string>, url = '/dev/accounts') => fetch(url, { headers })
  expect((await from({})).status).toBe(200)
  expect((await from({ origin: 'https://elsewhere.example' })).status).toBe(403)
  expect((await from({ 'sec-fetch-site': 'cross-site', 'sec-fetch-mode': 'no-cors' })).status).toBe(403)
})
