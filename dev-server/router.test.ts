import { expect, test, vi } from 'vitest'
import { setAppPv } from '../src/api/accounts'
import { getShopUrl } from '../src/api/mall'
import { endpoint, type Family } from '../src/api/endpoint'
import { noticeList, readingAllNotice } from '../src/api/notices'
import { as } from './call'
import { respond } from './main'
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

const repair = endpoint<unknown, object>('POST', '/api/test/repair', 'status')
on(repair, ({ data }) => data, {
  ...open,
  stores: {
    name: 'text',
    'count?': 'number',
    'urgent?': 'flag',
    'form?': 'jsonRecord',
    'files?': 'jsonList',
    'rows?': [{ id: 'text' }],
  },
})
const counted = endpoint<number>('POST', '/api/test/counted', 'status')
let count = 0
on(counted, () => ++count, open)

await playServer()

test.each(families)(
  'an endpoint of the "%s" family answers as its callers expect',
  async (family, good, refused) => {
    const call = endpoint<unknown, { no?: true; code?: string | number; signs?: true }>(
      'POST',
      `/api/test/${family}`,
      family,
    )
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

test.each([
  [
    { name: 5, count: '2', urgent: 'true' },
    { name: '5', count: 2, urgent: true },
  ],
  [
    { name: '', count: '', rows: null, more: [1] },
    { name: '', more: [1] },
  ],
  [
    { name: 'a', rows: [{ id: 7 }], form: '{}', files: '[{}]' },
    { name: 'a', rows: [{ id: '7' }], form: '{}', files: '[{}]' },
  ],
  [{}, '提交的内容不完整：缺少 name'],
  [{ name: {} }, '提交的内容有误：name 应为文本'],
  [{ name: 'a', count: 'many' }, '提交的内容有误：count 应为数字'],
  [{ name: 'a', urgent: 1 }, '提交的内容有误：urgent 应为 true 或 false'],
  [{ name: 'a', form: '{' }, '提交的内容有误：form 应为一组字段的 JSON 文本'],
  [{ name: 'a', form: 'null' }, '提交的内容有误：form 应为一组字段的 JSON 文本'],
  [{ name: 'a', files: '[null]' }, '提交的内容有误：files 应为列表的 JSON 文本'],
  [{ name: 'a', rows: 'b' }, '提交的内容有误：rows 应为列表'],
  [{ name: 'a', rows: [{ id: '1' }, null] }, '提交的内容有误：rows[1] 应为一组字段'],
  [{ name: 'a', rows: [{ id: '1' }, { id: [] }] }, '提交的内容有误：rows[1].id 应为文本'],
])('what is stored has its kind: %j', async (given, wanted) => {
  const { data, message } = await ask(repair, given)
  expect(data ?? message).toEqual(wanted)
})

test('what a user sends again under its id is done once, and he learns which try it was', async () => {
  const { token } = await logIn('01')
  const send = (id: string, from?: string) =>
    ask(counted, {}, { 'request-id': id, ...(from && { token: from }) })
  const [first, second] = await Promise.all([send('a.1', token), send('a.2', token)])
  expect([first.data, second.data]).toEqual([1, 1])
  expect([first, second]).toMatchObject([{}, { repeats: 'a.1' }])
  expect(first).not.toHaveProperty('repeats')
  // Visitors are nobody: one could ask for the answer that another got.
  expect([(await send('a.1')).data, (await send('a.1')).data]).toEqual([2, 3])
})

test('a body of null is an empty one', async () => {
  expect(await (await fetch(repair.address, { method: 'POST', body: 'null' })).json()).toMatchObject({
    message: '提交的内容不完整：缺少 name',
  })
})

test('more text than any page sends is not read', async () => {
  const body = JSON.stringify({ name: 'x'.repeat(9_000_000) })
  expect((await fetch(repair.address, { method: 'POST', body })).status).toBe(413)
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

test('behind a web server it answers under the names it was given, with addresses as phones know them', async () => {
  vi.stubEnv('SHOWN_AT', 'weitu.example,pages.weitu.example')
  const ask = (host: string) =>
    respond(
      new Request(`http://${host}/api/basicinfo/version/getOne?type=1`, {
        headers: { origin: `https://${host}`, 'x-forwarded-proto': 'https' },
      }),
    )
  expect(await (await ask('weitu.example'))!.json()).toMatchObject({
    data: { url: expect.stringMatching('^https://weitu.example/system/') },
  })
  expect((await ask('elsewhere.example'))!.status).toBe(403)
  vi.unstubAllEnvs()
})
