import { CallFailure } from '@/api/failure'
import { noNetwork } from '@/api/request'
import type { Said } from '@/lib/inPlace'
import type { Page } from '@/platform/pages'
import { showOnlyText } from '@/platform/feedback'

/** The addresses of pages whose user has read that there is no network. */
const told = new Set<string>()

/**
 * Refreshes content that a tab already shows. The user reads only once that there is no network, until it is back or he
 * pulls the page down.
 */
export async function calmly<T>({ address }: Pick<Page, 'address'>, ask: () => Promise<T>): Promise<T> {
  try {
    const answer = await ask()
    told.delete(address)
    return answer
  } catch (error) {
    const failure = error as CallFailure & Said
    if (failure.errMsg !== noNetwork) throw error
    failure.unsay?.()
    if (!told.has(address)) showOnlyText('没有网络，这里是上次的内容')
    told.add(address)
    throw new CallFailure('没有网络', failure.answer)
  }
}

/** The user has pulled the page down, and wants an answer. */
export const tellAgain = ({ address }: Pick<Page, 'address'>): unknown => told.delete(address)
