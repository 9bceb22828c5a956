import { getFileInfo } from '@/api/im'
import type { FileRights } from '@/api/records/contact'
import type { Message } from '@/api/records/im'
import { msgType } from '@/lib/im/message'
import { during, showOnlyText } from '@/platform/feedback'

const uses = {
  download: { operateType: 1, right: 'fileDownloadSet' },
  forward: { operateType: 2, right: 'fileForwardSet' },
  share: { operateType: 3, right: 'fileShareSet' },
  preview: { operateType: 4, right: 'previewSet' },
} as const satisfies Record<string, { operateType: number; right: keyof FileRights }>

/** Whether the user may do this with a file of a chat, by its address. He reads it when he may not. */
export async function checkFile(url: string, use: keyof typeof uses): Promise<boolean> {
  const { operateType, right } = uses[use]
  // Who gets no answer has read so.
  const answer = await during('', () => getFileInfo({ url, operateType })).catch(() => undefined)
  if (!answer?.ok) return false
  if (answer.data[right] === '1') return true
  showOnlyText('暂无查看权限，请联系系统管理员处理')
  return false
}

/** Whether all of these messages may be forwarded: each file among them is asked for. */
export async function mayForward(
  messages: readonly Pick<Message, 'messageType' | 'attachment'>[],
): Promise<boolean> {
  for (const { messageType, attachment } of messages)
    if (messageType === msgType.file && !(await checkFile(attachment?.url ?? '', 'forward'))) return false
  return true
}
