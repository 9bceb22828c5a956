/*
 * Runs the session against the development server inside the test, to see what calls get back and
 * what is left when tokens expire or a login ends. Each test starts logged in; where something is
 * to go wrong, it is set on the server's side through `mine()` or `faults()`, and the server's log
 * then tells how often a call went out. Pages and feedback are mocked, so opening the login page
 * shows only as a call of `relaunch`.
 */
import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import { endpoint } from '@/api/endpoint'
import { SERVER_URL } from '@/api/env'
import type { SessionRecord } from '@/api/records/account'
import { upload } from '@/api/upload'
import { codeLogin } from '@/api/accounts'
import { showOnlyText } from '@/platform/feedback'
import { emit } from '@/platform/events'
import { relaunch, renewTopPage } from '@/platform/pages'
import { secrets, storage } from '@/platform/storage'
import { getToken, logIn, logOut, removeUserCache, runHooks, session } from '@/session'
import { faults } from '../../dev-server/faults'
import { entries } from '../../dev-server/log'
import { on } from '../../dev-server/on'
import { playServer } from '../../dev-server/testing'
import { sessions } from '../../dev-server/who'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn() }))
vi.mock('@/platform/pages')
vi.mock('@/platform/files', () => ({ files: { read: async () => new Blob(['photo']) } }))

const whoAmI = endpoint<string, { firstLogin?: true }>('POST', SERVER_URL + '/test/who', 'status')
const keepPhoto = upload(SERVER_URL + '/test/photo', 'status', 'file')
const whose = endpoint<string, { token: string }>('POST', SERVER_URL + '/test/whose', 'status', {
  header: ({ token }) => ({ token }),
})
on(whoAmI, ({ user }) => user.name)
on(whose, ({ user }) => user.name)
on(keepPhoto, ({ files }) => [{ fileId: 'c0de', fileName: files[0]?.name, url: '/c0de' }])

const calls = (name: string) =>
  entries().filter(({ names, path }) => names.includes(name) || path.endsWith(name))
/**
 * Looked up at each call, since a refresh or a new login changes the token.
 */
const mine = () => sessions.find(({ token }) => token === getToken())!
/**
 * A call whose login has ended never settles, so after 50 ms without a result it counts as
 * "silent". One that merely takes longer would count as that, too.
 */
const settled = (promise: Promise<unknown>) =>
  Promise.race([
    promise.then(
      () => 'answered',
      () => 'failed',
    ),
    new Promise((resolve) => setTimeout(resolve, 50, 'silent')),
  ])

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
})

beforeEach(async () => {
  const { data } = await codeLogin({ phone: '13900000001', verificationCode: '246810' })
  logIn(data, 'code')
  // Emptied after the login, so that the counts cover only what follows it.
  entries().length = 0
  faults().length = 0
  vi.clearAllMocks()
})

describe('an expired login', () => {
  it('is renewed once for all who wait, and each call is sent once more', async () => {
    const old = getToken()
    mine().expires = 0
    const answers = await Promise.all([whoAmI(), whoAmI(), whoAmI(), whoAmI(), keepPhoto('phone:/a/b.jpg')])

    expect(answers.slice(0, 4).map((answer) => 'data' in answer && answer.data)).toEqual(
      Array(4).fill('陆远航'),
    )
    expect(answers[4]).toEqual({ code: 'c0de', name: 'b.jpg', url: '/c0de' })
    expect(calls('appReflush')).toHaveLength(1)
    // Each of the four calls is refused once and sent again: 4 + 4. The photo goes out twice for
    // the same reason.
    expect(calls('/test/who')).toHaveLength(8)
    expect(calls('/test/photo')).toHaveLength(2)
    expect(renewTopPage).toHaveBeenCalledOnce()
    expect(getToken()).not.toBe(old)
    expect(showOnlyText).not.toHaveBeenCalled()
  })

  it('is not renewed again for a call that hears of it late', async () => {
    mine().expires = 0
    // The refusal of `getRole` comes after 60 ms, when `whoAmI` has already brought new tokens. It
    // must be repeated with those and not cause a second refresh; the fault hits only once, so the
    // repeat gets through.
    faults().push({ key: 'getRole', as: '1401', delay: 60, times: 1 })
    const { getRole } = await import('@/api/people')
    const late = getRole()
    await whoAmI()
    await late.catch(() => {})
    expect(calls('appReflush')).toHaveLength(1)
    expect(calls('getRole')).toHaveLength(2)
  })

  it('fails the calls like any other, and ends nothing, while the server is out of reach', async () => {
    mine().expires = 0
    faults().push({ key: 'appReflush', as: 'none', times: 1 })
    const tries = await Promise.allSettled([whoAmI(), whoAmI()])
    expect(
      tries.map((one) => one.status === 'rejected' && (one.reason as { errMsg: string }).errMsg),
    ).toEqual(Array(2).fill('访问失败,请确认网络连接!'))
    expect(session.loggedIn).toBe(true)
    expect(relaunch).not.toHaveBeenCalled()
    // `renew` forgets a failed refresh, so this call starts another one though the token is the
    // same.
    expect((await whoAmI()).data).toBe('陆远航')
  })

  it.each([
    ['elsewhere', '您的账号在其他设备已登录，请重新登录'],
    ['idle', '由于您长时间未操作，为确保安全，请重新登录'],
    ['logout', '退出登录，为确保安全，请重新登录'],
  ] as const)('ended by "%s" leads to the login page with one message', async (ended, message) => {
    Object.assign(mine(), { expires: 0, ended })
    const asked = [whoAmI(), whoAmI(), whoAmI()]
    expect(await Promise.all(asked.map(settled))).toEqual(Array(3).fill('silent'))
    // The login is over by now, so the listener does nothing and `relaunch` stays at one call.
    emit('reLogin', { show: false })
    expect(storage.get('endedBecause')).toBe(message)
    expect(vi.mocked(relaunch).mock.calls).toEqual([['pages/login/login']])
    expect(session.loggedIn).toBe(false)

    // The refresh that ended the old login must not stand in the way of renewing the next one.
    const { data } = await codeLogin({ phone: '13900000001', verificationCode: '246810' })
    logIn(data, 'code')
    mine().expires = 0
    expect((await whoAmI()).data).toBe('陆远航')
  })

  it("isn't taken in place of another that a call carries", async () => {
    expect((await whose({ token: getToken() })).data).toBe('陆远航')
    // New session tokens wouldn't help a call that brings its own, so the refusal is handed back
    // and the call isn't repeated.
    expect(await whose({ token: 'expired' })).toMatchObject({ ok: false, status: 1401 })
    expect(calls('/test/whose')).toHaveLength(2)
  })

  it('ends at once for a call that says so', async () => {
    mine().expires = 0
    // Takes the `endsLogin` way: `logOut` without asking for tokens first.
    expect(await settled(whoAmI({ firstLogin: true }))).toBe('silent')
    expect(calls('appReflush')).toHaveLength(0)
    expect(storage.get('endedBecause')).toMatch('长时间未操作')
  })

  it('is looked at when somebody hears that it may be over', async () => {
    // The token hasn't expired here. The event alone makes `renew` ask the server, whose refusal
    // then logs out.
    mine().ended = 'elsewhere'
    emit('reLogin', { show: false })
    await vi.waitFor(() => expect(relaunch).toHaveBeenCalledOnce())
  })
})

describe('a logout', () => {
  it('leaves nothing of the login behind, and what is answered later reaches nobody', async () => {
    storage.set('userInfo', { name: '陆远航' })
    secrets.set('imInfo', { account: 'a', token: 'b' })
    const late = whoAmI()
    logOut()
    expect(await settled(late)).toBe('silent')
    expect(getToken()).toBe('')
    // A logout without a message also removes `endedBecause`, so it isn't among the keys left.
    expect([...storage.keys(), ...secrets.keys()].sort()).toEqual(['pendingReports', 'wtp_token'])
    expect(relaunch).toHaveBeenCalledWith('pages/login/login')
  })

  it('drops new tokens that arrive after it', async () => {
    mine().expires = 0
    faults().push({ key: 'appReflush', as: 'late', delay: 30 })
    const waiting = whoAmI()
    // Looks every millisecond, because the logout has to fall into the 30 ms before the tokens
    // arrive.
    await vi.waitFor(() => expect(calls('appReflush')).toHaveLength(1), { interval: 1 })
    removeUserCache()
    expect(await settled(waiting)).toBe('silent')
    expect(getToken()).toBe('')
  })

  it("tells the server under the old login that the user left, and knows of the server's answer", async () => {
    runHooks('hide')
    // A use of the app is named by the millisecond in which it began.
    await new Promise((resolve) => setTimeout(resolve, 2))
    runHooks('show')
    logOut()
    // `removeUserCache` reports the end of use before it drops answers and forgets the user; the
    // answer to that report must still get through, or the list would never empty.
    await vi.waitFor(() => expect(storage.get('pendingReports')).toEqual([]))
    const records = calls('reportActiveLog').map(({ user, data }) => ({ user, ...(data as SessionRecord) }))
    const left = records.at(-1)!
    expect(left).toMatchObject({ user: '100001', saveType: '2', userAccount: '13900000001' })
    expect(records.filter(({ useKey }) => useKey === left.useKey).map(({ saveType }) => saveType)).toEqual([
      '1',
      '2',
    ])
  })
})
