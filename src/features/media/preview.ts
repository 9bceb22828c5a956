import { extensionOf, isImage } from '@/api/attachments'
import { device } from '@/platform/device'
import { emit } from '@/platform/events'
import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { viewPictures } from '@/platform/pictures'

/** Shows an attachment in what the phone has for its kind: the picture viewer, the player, a document page. */
export function filePreview(name = '', url = ''): void {
  const extension = extensionOf(name)
  if (isImage(name)) return void viewPictures([url])
  if (['MP4', 'WEBM', 'OGG'].includes(extension)) return void open('pages/common/videoPlay', { url, name })
  if (['ZIP', 'RAR'].includes(extension)) return showOnlyText('ZIP/RAR格式不可预览')

  if (device.system === 'ios') {
    const success = () => emit('filePreviewDatazr', { title: name, url })
    return void open('pages/page/filePreviewPage/filePreviewOfiOS', {}, { success })
  }
  const fileSrc = `${url}&${name.slice(Math.max(0, name.lastIndexOf('.')))}`
  const data = { title: name, fileSrc, isFileDown: false, attacheUrl: url }
  open('pages/common/fileView', {}, { success: ({ channel }) => channel.emit('dataFun', { data }) })
}
