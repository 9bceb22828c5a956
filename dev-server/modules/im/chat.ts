import type { ImCalls } from '../../../src/api/records/im'
import { IM_CODE } from '../../../src/api/records/im'
import { hear, type Phone } from '../../socket'
import { refuse } from '../../on'
import { chatPhones } from './model'

interface Asked<M extends keyof ImCalls> {
  data: Parameters<ImCalls[M]>[0]
  /** The account of the caller. */
  account: string
  phone: Phone
}

/** Registers the handler of a chat function, for phones that are logged in to the chat. */
export function chat<M extends keyof ImCalls>(
  name: M,
  run: (asked: Asked<M>) => ReturnType<ImCalls[M]> | Promise<ReturnType<ImCalls[M]>>,
): void {
  hear(name, (({ data, phone }: { data: Asked<M>['data']; phone: Phone }) => {
    const account = chatPhones().get(phone.socket)?.account ?? refuse('沟通未登录', IM_CODE.badLogin)
    return run({ data, account, phone })
  }) as never)
}
