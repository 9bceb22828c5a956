/*
 * Tests the messaging account against a play server, with the database in memory and feedback and
 * pages mocked. Each test logs a user in, calls the account functions and reads the outcome from
 * the shared `imInfo`. Only the client's state is reset between tests; the server is started once,
 * so what a test changes there can still be seen by the next ones.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { codeLogin } from '@/api/accounts'
import { nim } from '@/api/nim'
import { networkIsBack } from '@/lib/online'
import { secrets } from '@/platform/storage'
import { logIn, removeUserCache } from '@/session'
import { faults } from '../../../dev-server/faults'
import { logged } from '../../../dev-server/log'
import { post, teams } from '../../../dev-server/modules/im/model'
import { addMembers, removeMembers } from '../../../dev-server/modules/im/teams'
import { playServer } from '../../../dev-server/testing'
import { users } from '../../../dev-server/who'
import { checkIMAccountStatus, imLogout, loginIM } from './account'
import { getMessagesByConversationId } from './database/copies'
import { openGlobalListening } from './listeners'
import { imInfo } from './store'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn() }))
vi.mock('@/platform/feedback/holds', () => ({ letGo: vi.fn(), holding: (end: () => void) => end }))
vi.mock('@/platform/pages')
vi.mock('@/platform/database', () => import('@/platform/database/inMemory'))

/**
 * Counts the logged requests with this name, including those of earlier tests.
 */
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

test('uses the stored account, and requests a new one if the service refuses it', async () => {
  await logInAs('13900000001')
  await checkIMAccountStatus()
  await expect.poll(() => imInfo.loginStatus).toBe(1)
  expect(secrets.get('imInfo')?.account).toBe('im01')
  // Taken before the second login, so that only the requests caused by the refused token are
  // compared.
  const checks = asked('checkAccount')

  imLogout()
  expect(imInfo).toMatchObject({ account: '', loginStatus: 2, unReadNum: 0 })
  secrets.set('imInfo', { account: 'im01', token: 'of yesterday' })
  await checkIMAccountStatus()
  expect(imInfo).toMatchObject({ account: 'im01', loginStatus: 1 })
  expect(asked('checkAccount')).toBe(checks + 1)
  expect(nim.loggedIn).toBe(true)
})

test("no account is created without the user's consent, and two simultaneous logins create only one", async () => {
  await logInAs('13900000011')
  await checkIMAccountStatus()
  // The same status that `imLogout` leaves; the empty `imAccount` below shows that the server
  // hasn't created anything either.
  expect(imInfo.loginStatus).toBe(2)
  expect(users.get('100011')!.imAccount).toBe('')

  // The second call starts before the first has finished, so both have to share one registration.
  // The absolute count below holds only while no earlier test registers an account.
  expect(await Promise.all([loginIM(), loginIM()])).toEqual([true, true])
  expect(asked('registerAccount')).toBe(1)
  expect(imInfo).toMatchObject({ account: 'im100011', loginStatus: 1 })
})

test('a failed login is repeated', async () => {
  await logInAs('13900000001')
  // The fault strikes once, so the single call below succeeds only if it tries again by itself.
  faults().push({ key: 'imLogin', as: '500', times: 1 })
  await checkIMAccountStatus()
  expect(imInfo.loginStatus).toBe(1)
})

test('who was in a dead spot when he logged in can be reached once the network is back', async () => {
  await logInAs('13900000001')
  faults().push({ key: 'checkAccount', as: 'none', times: 1 })
  await checkIMAccountStatus()
  expect(imInfo.loginStatus).toBe(2)
  // Nothing here can be awaited, hence the polling for the new status.
  networkIsBack()
  await expect.poll(() => imInfo.loginStatus).toBe(1)
})

test('a user who rejoins a team also gets the messages that he has missed', async () => {
  await logInAs('13900000001')
  await checkIMAccountStatus()
  const team = teams.find(({ name }) => name === '华东区安装组')!
  const place = { kind: 2, target: team.teamId } as const
  const write = (text: string) => void post('im00', place, { messageType: 0, text })
  // Reads the local copy afresh at each poll. The key joins account, kind and target, so it has to
  // agree with `place`.
  const copy = async () =>
    (await getMessagesByConversationId(`im01|2|${team.teamId}`)).map(({ text }) => text)
  write('之前')
  // Makes sure that the first message is in the local copy before the membership changes.
  await expect.poll(copy).toContain('之前')
  removeMembers(team, 'im00', ['im01'])
  write('不在时')
  addMembers(team, 'im00', ['im01'])
  write('之后')
  // The copy has to end up with exactly these two entries, the second without text; neither 之前 nor
  // 不在时 is among them.
  await expect.poll(copy).toEqual(['之后', ''])
})
