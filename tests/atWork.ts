import { readFileSync } from 'node:fs'
import { getSopList, saveSopResult } from '../src/api/sop'
import { fileUnloginUpload } from '../src/api/files'
import { subOrderSignIn } from '../src/api/attendance'
import { codeLogin } from '../src/api/accounts'
import type { Endpoint } from '../src/api/endpoint'
import type { Phone } from './phone'
import type { Server } from './server'

export const account = '13900000001'

/** The server takes a call only with all that its type says. */
type Ask = <T, D>(endpoint: Endpoint<T, D>, data: D) => Promise<T>

/** Somebody's own way to ask the server, beside his phone; logging in on a phone ends it. */
export async function asker({ url }: Server, phone = account) {
  let token = ''
  const ask: Ask = async <T, D>({ address, method }: Endpoint<T, D>, data: D): Promise<T> => {
    const headers = { 'content-type': 'application/json', token }
    const answer =
      method === 'GET'
        ? await fetch(`${url + address}?${new URLSearchParams(data as Record<string, string>)}`, { headers })
        : await fetch(url + address, { method, headers, body: JSON.stringify(data) })
    return ((await answer.json()) as { data: T }).data
  }
  token = (await ask(codeLogin, { phone, verificationCode: '246810' })).token
  return { ask, token }
}

/** The engineer has signed in this morning at the site of an order of his own. With it comes a way to ask for him. */
export async function atWork(
  server: Server,
  networkName = '松涛图书馆新馆',
  more: Parameters<Server['order']>[1] = {},
) {
  const codes = await server.order(networkName, more)
  const { ask, token } = await asker(server)
  await arrive(ask, codes)
  return { ...codes, networkName, token, ask }
}

/** Signs in at the site of a work order. */
export const arrive = (ask: Ask, codes: { orderCode: string; workOrderCode: string }) =>
  ask(subOrderSignIn, {
    ...codes,
    userId: '',
    longitudeIn: 120.73859,
    latitudeIn: 31.27428,
    addressIdIn: '',
    addressIn: '星湖街',
    detailAddressIn: '江苏省苏州市吴中区星湖街',
    ascentState: 0,
    safetyPicture: 'a'.repeat(32),
    isOverage: 0,
    dataVersion: 0,
    policyCreate: { engineerIds: [], engineers: [], ...codes },
  })

/** Goes from a tab page to the film recorder for a step of the order at this site. `ready` runs before it opens. */
export async function openRecorder(
  phone: Phone,
  site: string,
  ready?: () => Promise<unknown>,
): Promise<void> {
  await phone.tap('工单')
  await phone.tap(new RegExp(site))
  await phone.tap('继续任务')
  const step = phone.page.locator('.item', { hasText: '现场清理' })
  await step.getByRole('button', { name: '添加' }).tap()
  await phone.tap('上传视频')
  await ready?.()
  await phone.tap('拍视频')
}

/** Adds a photo to a step, as somebody beside the phones. */
export async function addPhoto(
  { url }: Server,
  { ask, token }: Awaited<ReturnType<typeof asker>>,
  itemId: string,
): Promise<void> {
  const body = new FormData()
  body.set('file', new File([readFileSync('tests/photo.jpg')], 'photo.jpg', { type: 'image/jpeg' }))
  const sent = await fetch(url + fileUnloginUpload.address, { method: 'POST', headers: { token }, body })
  const { data } = (await sent.json()) as { data: { uid: string }[] }
  await ask(saveSopResult, { itemId, attachCode: data[0]!.uid, aiQualityState: false })
}

/** A helper takes the photos of the required steps, those that were sent back too. */
export async function prove(orderCode: string, server: Server, helper = '13900000011') {
  const own = await asker(server, helper)
  for (const feedbackType of ['1', '2', '3'])
    for (const { itemList } of await own.ask(getSopList, { taskNo: orderCode, feedbackType }))
      for (const { id } of itemList.filter((item) => item.feedbackRequiredFlag === '1'))
        await addPhoto(server, own, id)
}
