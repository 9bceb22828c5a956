import { subOrderSignIn } from '../src/api/smTask'
import { codeLogin } from '../src/api/user'
import type { Server } from './server'

export const account = '13900000001'

/** Somebody's own way to ask the server, beside his phone; logging in on a phone ends it. */
export async function asker({ url }: Server, phone = account) {
  let token = ''
  async function ask<T>({ address }: { address: string }, data: object): Promise<T> {
    const headers = { 'content-type': 'application/json', token }
    const answer = await fetch(url + address, { method: 'POST', headers, body: JSON.stringify(data) })
    return ((await answer.json()) as { data: T }).data
  }
  token = (await ask<{ token: string }>(codeLogin, { phone, verificationCode: '246810' })).token
  return { ask, token }
}

/** The engineer has signed in this morning at the site of an order of his own. With it comes a way to ask for him. */
export async function atWork(server: Server, networkName = '松涛图书馆新馆') {
  const { orderCode, workOrderCode } = await server.order(networkName)
  const { ask, token } = await asker(server)
  await ask(subOrderSignIn, {
    orderCode,
    workOrderCode,
    longitudeIn: 120.73859,
    latitudeIn: 31.27428,
    detailAddressIn: '江苏省苏州市吴中区星湖街',
    safetyPicture: 'a'.repeat(32),
    policyCreate: { engineerIds: [], engineers: [], workOrderCode, orderCode },
  })
  return { orderCode, workOrderCode, networkName, token, ask }
}
