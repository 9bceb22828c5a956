import { getFileInfo } from '@/api/im'
import type { FileRights } from '@/api/records/contact'
import type { Attachment, Message } from '@/api/records/im'
import { filePreview } from '@/features/media'
import { msgType } from '@/lib/im/message'
import { withLoading, showOnlyText } from '@/platform/feedback'

const uses = {
  download: { operateType: 1, right: 'fileDownloadSet' },
  forward: { operateType: 2, right: 'fileForwardSet' },
  share: { operateType: 3, right: 'fileShareSet' },
  preview: { operateType: 4, right: 'previewSet' },
} as const satisfies Record<string, { operateType: number; right: keyof FileRights }>

/** The full name of a file. Some names already contain the extension. */
export const fileName = ({ name = '', ext = '' }: Attachment = {}): string =>
  name.toLowerCase().endsWith(ext.toLowerCase()) ? name : name + ext

/** Whether the user has this right for a file in a chat, given by its address. If not, he reads so. */
export const checkFile = async (url: string, use: keyof typeof uses): Promise<boolean> =>
  !!(await rightsTo(url, use))

/** Shows a file of a chat if the user has the right to see it. With the right to download he can also save it there. */
export async function previewFile(name: string, url: string): Promise<void> {
  const rights = await rightsTo(url, 'preview')
  if (rights) filePreview(name, url, rights.fileDownloadSet === '1')
}

async function rightsTo(url: string, use: keyof typeof uses): Promise<FileRights | undefined> {
  const { operateType, right } = uses[use]
  // After a failed request the user has already read the error.
  const answer = await withLoading('', () => getFileInfo({ url, operateType })).catch(() => undefined)
  if (!answer?.ok) return undefined
  if (answer.data[right] === '1') return answer.data
  showOnlyText('暂无查看权限，请联系系统管理员处理')
  return undefined
}

/** Whether all of these messages can be forwarded. The right is checked for each file among them. */
export async function mayForward(
  messages: readonly Pick<Message, 'messageType' | 'attachment'>[],
): Promise<boolean> {
  for (const { messageType, attachment } of messages)
    if (messageType === msgType.file && !(await checkFile(attachment?.url ?? '', 'forward'))) return false
  return true
}
