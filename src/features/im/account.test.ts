import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { codeLogin } from '@/api/accounts'
import { nim } from '@/api/nim'
import { secrets } from '@/platform/storage'
import { logIn, removeUserCache } from '@/session'
import { logged } from '../../../dev-server/log'
import { playServer } from '../../../dev-server/testing'
import { users } from '../../../dev-server/who'
import { checkIMAccountStatus, imLogout, loginIM } from './account'
import { openGlobalListening } from './listeners'
import { imInfo } from './store'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn() }))
vi.mock('@/platform/feedback/holds', () => ({ letGo: vi.fn(), holding: (end: () => void) => end }))
vi.mock('@/platform/pages')

const asked = (name: string) => logged().filter(({ names }) => names.includes(name)).length

async function logInAs(account: string) {
  const { data } = await codeLogin({ phone: account, verificationCode: '246810' })
  logIn(data, 'code')
}

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
  openGlobalListening()
})
beforeEach(() => {
  imLogout()
  removeUserCache()
})

test('a stored account is enough; one that the service refuses is asked for anew', async () => {
  await logInAs('13900000001')
  await checkIMAccountStatus()
  await expect.poll(() => imInfo.loginStatus).toBe(1)
  expect(secrets.get('imInfo')?.account).toBe('im01')
  const checks = asked('checkAccount')

  imLogout()
  expect(imInfo).toMatchObject({ account: '', loginStatus: 2, unReadNum: 0 })
  secrets.set('imInfo', { account: 'im01', token: 'of yesterday' })
  await checkIMAccountStatus()
  expect(imInfo).toMatchObject({ account: 'im01', loginStatus: 1 })
  expect(asked('checkAccount')).toBe(checks + 1)
  expect(nim.loggedIn).toBe(true)
})

test('nobody gets an account by himself; two who ask at once are answered once', async () => {
  await logInAs('13900000011')
  await checkIMAccountStatus()
  expect(imInfo.loginStatus).toBe(2)
  expect(users.get('100011')!.imAccount).toBe('')

  expect(await Promise.all([loginIM(), loginIM()])).toEqual([true, true])
  expect(asked('registerAccount')).toBe(1)
  expect(imInfo).toMatchObject({ account: 'im100011', loginStatus: 1 })
})
