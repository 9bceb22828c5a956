/*
 * Opens a preview page and hands it the file by an event, since the address carries no data about
 * it.
 */
import type { NoticeAttachment } from '@/api/records/notice'
import type { PreviewedFile } from '@/features/media'
import { device } from '@/platform/device'
import { emit } from '@/platform/events'
import { open } from '@/platform/pages'

/** Opens a document in the page that this phone has for it. */
export function openDocument({ fileName, url }: NoticeAttachment): void {
  const file: PreviewedFile = { title: fileName ?? '', url }
  // On iOS the file goes through the opened page's own channel. Elsewhere it is a general event,
  // which waits for `success` so that it isn't sent before the page has opened.
  if (device.system === 'ios')
    open('pages/page/filePreviewPage/filePreviewPage').channel.emit('filePreviewDatazr', file)
  else
    open(
      'pages/page/filePreviewPage/androidFilePreview',
      {},
      { success: () => emit('filePreviewDatazr', file) },
    )
}
