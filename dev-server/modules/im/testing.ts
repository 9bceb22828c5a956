import { phoneOf } from '../../testing'
import { users } from '../../who'
import { accessOf } from './model'

/** For unit tests: a phone that is logged in to the chat. `seen` is the last event number that it knows. */
export async function chatter(who: string, seen?: number) {
  const phone = await phoneOf(who)
  const account = `im${who}`
  const { token } = accessOf(users.get(phone.id)!)
  const { seq } = await phone.call('imLogin', { account, token, seen })
  await new Promise((resolve) => setTimeout(resolve, 5))
  return { ...phone, account, seq }
}
