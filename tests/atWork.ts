import { subTaskList } from '../src/api/order'
import type { WorkOrderItem } from '../src/api/records/workOrder'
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

/** The engineer has signed in at the site of his first order this morning. With it comes a way to ask for him. */
export async function atWork(server: Server) {
  const { ask, token } = await asker(server)
  const { list } = await ask<{ list: WorkOrderItem[] }>(subTaskList, { current: 1, pageSize: 1 })
  const { orderCode, workOrderCode } = list[0]!
  await ask(subOrderSignIn, {
    orderCode,
    workOrderCode,
    longitudeIn: 120.73859,
    latitudeIn: 31.27428,
    detailAddressIn: '江苏省苏州市吴中区星湖街',
    safetyPicture: 'a'.repeat(32),
    policyCreate: { engineerIds: [], engineers: [], workOrderCode, orderCode },
  })
  return { ...list[0]!, token, ask }
}
