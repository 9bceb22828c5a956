import { expect, test, vi } from 'vitest'
import { getShopUrl, setAppPv } from '../src/api/common'
import { endpoint, type Family } from '../src/api/endpoint'
import { noticeList, readingAllNotice } from '../src/api/notice'
import { as } from './call'
import { on, refuse, whole } from './on'
import { ask, logIn, playServer, turn } from './testing'

const families: [Family, good: object, refused: object][] = [
  ['status', { status: 0, data: [1] }, { status: 1, message: '不行' }],
  ['code', { code: '000', data: [1] }, { code: '999', msg: '不行' }],
  ['success', { success: true, data: [1] }, { success: false, message: '不行' }],
  ['any', { code: '000', status: 0, data: [1] }, { status: 1, message: '不行' }],
]
const open = { visitors: true } as const
for (const [family] of families)
  on(
    endpoint('POST', `/api/test/${family}`, family),
    ({ data }) =>
      data.no ? refuse('不行', data.code) : data.signs ? whole({ status: 995, data: '/sign' }) : [1],
    open,
  )
const named = endpoint<string, { name?: string; code?: string }>('POST', '/api/test/pair', 'status')
on(named, ({ data }) => `name ${data.name}`, open)
on(named, ({ data }) => `code ${data.code}`, { ...open, when: (data) => 'code' in data })
const behind = endpoint<string, string>('GET', '/api/test/tree/', 'any', { tail: (id) => id })
on(behind, ({ tail }) => tail, open)

await playServer()

test.each(families)(
  'an endpoint of the "%s" family answers as its callers expect',
  async (family, good, refused) => {
    const call = endpoint('POST', `/api/test/${family}`, family)
    expect(await ask(call)).toMatchObject(good)
    expect(await ask(call, { no: true })).toMatchObject(refused)
    expect(await ask(call, { no: true, code: 995 })).toMatchObject({ status: 995 })
    expect(await ask(call, { no: true, code: '888' })).toMatchObject({ code: '888' })
    expect(await ask(call, { signs: true })).toEqual({ status: 995, data: '/sign' })
  },
)

test('functions that share an address, or put something behind it, are told apart', async () => {
  expect(await ask(named, { name: 'a' })).toMatchObject({ data: 'name a' })
  expect(await ask(named, { code: 'b' })).toMatchObject({ data: 'code b' })
  expect(await (await fetch('/api/test/tree/%E5%8D%8E%E4%B8%9C')).json()).toMatchObject({ data: '华东' })
})

test('the address that ends in a blank answers with and without it', async () => {
  for (const address of [setAppPv.address.trim(), setAppPv.address.replace(' ', '%20')])
    expect((await fetch(address, { method: 'POST', body: '{"page":"pages/init/init"}' })).status).toBe(200)
})

test('the mall answers at an address of its own', async () => {
  const { token } = await logIn('01')
  expect(await ask(getShopUrl, { telephone: '' }, { token })).toMatchObject({ code: '00000' })
})

test('an address without a handler says so', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  const reply = await fetch('/api/test/nowhere', { method: 'POST' })
  expect([reply.status, await reply.json()]).toEqual([
    501,
    { message: '开发服务器尚未提供 /api/test/nowhere' },
  ])
  expect(warn).toHaveBeenCalled()
  warn.mockRestore()
})

test('a fault set by a name meets that many calls, for one account or all', async () => {
  const [{ token }, other] = [await logIn('01'), await logIn('02')]
  const scope = { publishStatus: 20, roleId: '', current: 1, pageSize: 10 } as const
  const call = (asker = token) => ask(noticeList, scope, { token: asker })
  await turn('fault', { key: 'noticeList', as: 'refuse', text: '稍后再试', times: 1, account: '13900000001' })
  expect(await call(other.token)).toMatchObject({ status: 0 })
  expect(await call()).toMatchObject({ status: 1, message: '稍后再试' })
  expect(await call()).toMatchObject({ status: 0 })
  await turn('fault', { key: 'noticeList', as: 'none', times: 1 })
  await expect(call()).rejects.toThrow('fetch failed')
})

test('notices are read by each user for himself, and only by whom they are for', async () => {
  const scope = { publishStatus: 20, roleId: '', current: 1, pageSize: 100 } as const
  const unread = async (account: string) =>
    (await as(account)(noticeList, scope)).list.filter(({ isRead }) => !isRead).length
  const [engineers, providers] = [await unread('13900000001'), await unread('13900000000')]
  expect(engineers).toBeGreaterThanOrEqual(35)
  expect(providers).toBeGreaterThan(engineers)
  await as('13900000001')(readingAllNotice, scope)
  expect([await unread('13900000001'), await unread('13900000000')]).toEqual([0, providers])
})
