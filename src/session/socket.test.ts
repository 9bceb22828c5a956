/*
 * Drives the phone's socket against the dev server, from login to logout. Each test begins logged
 * in by code with one open connection and ends with the socket closed. The handler and the hook
 * registered below outlive single tests, so their shared results, `sum` and `confirmed`, start
 * afresh before each one.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { codeLogin } from '@/api/accounts'
import { socket } from '@/platform/socket'
import { storage } from '@/platform/storage'
import { logIn, removeUserCache, session } from '@/session'
import { faults } from '../../dev-server/faults'
import { hear, phonesOf, tell, whenSocket } from '../../dev-server/socket'
import { refuse } from '../../dev-server/on'
import { logIn as logInElsewhere, playServer, turn } from '../../dev-server/testing'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn() }))
vi.mock('@/platform/feedback/holds', () => ({ letGo: vi.fn() }))
vi.mock('@/platform/pages')

declare module '@/lib/socket' {
  interface SocketCalls {
    count: (data: { by: number }) => number
  }
  interface SocketEvents {
    counted: number
  }
}

let sum = 0
const confirmed: number[] = []
hear('count', ({ data: { by }, user }) => {
  if (by < 0) refuse(`${user.name}不能倒着数`, 7)
  return (sum += by)
})
whenSocket({ confirmed: (_, seq) => confirmed.push(seq) })

const account = '13900000001'
/**
 * Yields false until the phone's socket is open, then the server's number of connections for this
 * user, so 1 needs both sides to agree.
 */
const isOpen = () =>
  expect.poll(() => socket.state === 'open' && phonesOf(session.user.id).length, { timeout: 5000 }).toBe(1)

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
})

beforeEach(async () => {
  vi.clearAllMocks()
  faults().length = 0
  sum = 0
  confirmed.length = 0
  const { data } = await codeLogin({ phone: account, verificationCode: '246810' })
  logIn(data, 'code')
  await isOpen()
})

afterEach(async () => {
  removeUserCache()
  // Without this wait the next login could meet a connection that is still closing.
  await expect.poll(() => socket.state).toBe('closed')
})

test('the phone asks and is answered or refused, also after its token has expired', async () => {
  expect(await socket.call('count', { by: 2 })).toBe(2)
  await expect(socket.call('count', { by: -1 })).rejects.toEqual({ code: 7, message: '陆远航不能倒着数' })
  await turn('session', { account, do: 'expire' })
  // The refused call added nothing, so the sum is still 2: 2 + 3 = 5, then 5 + 1 = 6, in the order
  // of the calls.
  expect(await Promise.all([socket.call('count', { by: 3 }), socket.call('count', { by: 1 })])).toEqual([
    5, 6,
  ])
})

test('a lost answer fails its call, and the line comes back by itself', async () => {
  faults().push({ key: 'count', as: 'lost', times: 1 })
  await expect(socket.call('count', { by: 1 })).rejects.toMatchObject({ code: 192005 })
  await isOpen()
  // 2, not 1: the server had counted the first call, and only its answer was lost.
  expect(await socket.call('count', { by: 1 })).toBe(2)
})

test('an event is confirmed when its listeners are done, and not past one that failed', async () => {
  const heard: number[] = []
  const stop = socket.on('counted', async (number) => {
    // Waits 19, 18 and 17 ms: were the events handled side by side, 3 would be heard first.
    await new Promise((resolve) => setTimeout(resolve, 20 - number))
    heard.push(number)
    if (number === 2) throw new Error('the disk is full')
  })
  for (const number of [1, 2, 3]) tell(session.user.id, 'counted', number, number)
  await expect.poll(() => heard).toEqual([1, 2, 3])
  // 3 was handled without an error but comes after the failed 2, so it stays unconfirmed too.
  expect(confirmed).toEqual([1])

  await turn('network', { account, off: true })
  await expect.poll(() => socket.state).not.toBe('open')
  await turn('network', { account, off: false })
  await isOpen()
  tell(session.user.id, 'counted', 4, 4)
  await expect.poll(() => confirmed).toEqual([1, 4])
  stop()
})

test('a login elsewhere ends this one, with one message', async () => {
  // Kept now, because `session.user` is emptied when the login ends.
  const { id } = session.user
  const ended = vi.fn()
  socket.on('loginEnded', ended)
  await logInElsewhere('01')
  await expect.poll(() => session.loggedIn, { timeout: 5000 }).toBe(false)
  expect(ended).toHaveBeenCalledExactlyOnceWith('elsewhere')
  expect(storage.get('endedBecause')).toBe('您的账号在其他设备已登录，请重新登录')
  await expect.poll(() => phonesOf(id)).toEqual([])
})

test('a notice that is faster than its listener reaches it all the same', async () => {
  const notice = { id: '1', title: '公告', content: '', extras: { noticeType: 9 } }
  tell(session.user.id, 'pushed', notice)
  // By its answer the notice is there, too.
  await socket.call('count', { by: 1 })
  const heard: unknown[] = []
  // Unsubscribes at once, so the waiting notice must be handed over during `on` itself.
  socket.on('pushed', (one) => heard.push(one))()
  expect(heard).toEqual([notice])
})
