import type { NoticeAttachment } from '@/api/records/notice'
import { device } from '@/platform/device'
import { open } from '@/platform/pages'

/** Opens a document in the page for this operating system that notices use. */
export function openDocument({ fileName, url }: NoticeAttachment): void {
  const page = device.system === 'ios' ? 'filePreviewPage' : 'androidFilePreview'
  open(`pages/page/filePreviewPage/${page}`).channel.emit('filePreviewDatazr', { title: fileName ?? '', url })
}
