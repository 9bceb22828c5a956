import { enterIM, imInfo } from '@/features/im'

/**
 * The user's chat account, under which the server knows his contacts. Only the first time he is asked for his consent:
 * later the lists need no chat, and show without a network what they showed last.
 */
export async function ownAccount(): Promise<string> {
  if (!imInfo.account && !(await enterIM())) throw { errMsg: '暂时无法使用沟通' }
  return imInfo.account
}
