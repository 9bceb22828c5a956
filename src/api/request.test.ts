import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { useLoad } from '@/lib/load'
import { hideLoading, showOnlyText } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { faults } from '../../dev-server/faults'
import { on } from '../../dev-server/on'
import { logIn, playServer } from '../../dev-server/testing'
import { endpoint, type Endpoint } from './endpoint'
import { SERVER_URL } from './env'
import { newRequestId } from './request'
import { setToken } from './token'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn() }))

interface Heard {
  headers: Record<string, string>
  data: unknown
  tail: string
}

const echo = endpoint<Heard>('POST', SERVER_URL + '/test/echo', 'code')
const ownHeader = endpoint<Heard, { token: string }>('POST', SERVER_URL + '/test/own', 'code', {
  header: (data) => ({ token: data.token }),
})
const byPath = endpoint<Heard, { keyword: string }>('GET', SERVER_URL + '/test/path/', 'code', {
  tail: (_data, path = '') => path,
  sendsData: true,
})
const byValue = endpoint<Heard, { code: string }>('GET', SERVER_URL + '/test/value/', 'code', {
  tail: ({ code }) => code,
})
const count = endpoint<number>('POST', SERVER_URL + '/test/count', 'code')

for (const one of [echo, ownHeader, byPath, byValue] as Endpoint<Heard>[])
  on(one, ({ headers, data, tail }) => ({ headers: Object.fromEntries(headers), data, tail }), {
    visitors: true,
  })
let counted = 0
on(count, () => ++counted)

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
})
beforeEach(() => {
  faults().length = 0
  vi.clearAllMocks()
})

it('tells the server about the phone, the role and the province', async () => {
  setToken('t0ken')
  storage.set('roleCode', 'PSOT-1')
  storage.set('userLocationInfo', '河南')
  expect((await echo()).data.headers).toMatchObject({
    token: 't0ken',
    'c-role': 'PSOT-1',
    'x-province': encodeURIComponent('河南'),
    'x-channel': 'unknown',
    'x-phonetype': '1',
    'qx-source': 'WTP-APP',
  })
  const { headers } = (await ownHeader({ token: 'other' })).data
  expect(headers).toMatchObject({ token: 'other' })
  expect(headers).not.toHaveProperty('c-role')
})

it('puts behind an address what belongs there', async () => {
  expect((await byPath({ keyword: '门' }, 'a/b')).data).toMatchObject({
    tail: 'a/b',
    data: { keyword: '门' },
  })
  expect((await byValue({ code: '20' })).data).toMatchObject({ tail: '20', data: {} })
})

it('does once what is sent again under the same id', async () => {
  setToken((await logIn('01')).token)
  const requestId = newRequestId()
  faults().push({ key: '*', as: 'lost', times: 1 })
  await expect(count({}, { requestId })).rejects.toMatchObject({ errMsg: '访问失败,请确认网络连接!' })
  expect((await count({}, { requestId })).data).toBe(1)
  expect((await count({}, { requestId: newRequestId() })).data).toBe(2)
})

it.each([
  ['500', '', '服务器开小差了！'],
  ['500', '维护中', '维护中'],
  ['003', '不必显示', ''],
  ['none', '', '访问失败,请确认网络连接!'],
] as const)('without a usable answer (%s "%s") the call fails and says "%s"', async (as, text, errMsg) => {
  faults().push({ key: '*', as, text })
  // The user reads it a moment later, when it is known that the page doesn't show it itself.
  const moment = () => new Promise((resolve) => setTimeout(resolve, 5))
  await moment()
  vi.clearAllMocks()
  await expect(echo()).rejects.toMatchObject({ errMsg })
  await moment()
  expect(vi.mocked(showOnlyText).mock.calls).toEqual(errMsg ? [[errMsg]] : [])
  if (!errMsg) expect(hideLoading).toHaveBeenCalled()
  vi.clearAllMocks()
  await expect(echo({}, { quiet: true })).rejects.toMatchObject({ errMsg })
  expect(showOnlyText).not.toHaveBeenCalled()
  // What a page loads first tells its failure in its place, also of a second call on the way.
  const load = useLoad(async () => (await moment(), echo()), { now: false })
  await load.load()
  await moment()
  expect(load.error).toBe(errMsg || '加载失败')
  expect(showOnlyText).not.toHaveBeenCalled()
})
