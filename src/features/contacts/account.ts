import { enterIM, imInfo } from '@/features/im'

/**
 * The user's chat account, which the server needs to find his contacts. The user is asked for his consent only the
 * first time. Later the lists work without the chat, and without a network they show their cached content.
 */
export async function ownAccount(): Promise<string> {
  if (!imInfo.account && !(await enterIM())) throw { errMsg: '暂时无法使用沟通' }
  return imInfo.account
}
