import { extensionOf, isImage } from '@/api/attachments'
import { device } from '@/platform/device'
import { emit } from '@/platform/events'
import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { viewPictures } from '@/platform/pictures'

/** What the pages that show a document are handed. */
export interface PreviewedFile {
  title: string
  url: string
}

/** What the page that shows an attachment on Android is handed. */
export interface ViewedFile {
  title: string
  /** The address, with the file's ending behind it. */
  fileSrc: string
  attacheUrl?: string
  isFileDown?: boolean
}

declare module '@/platform/pages' {
  interface ChannelMessages {
    /** To the page that shows an attachment; to the page of an explanation, its HTML. */
    dataFun: { data: ViewedFile | string }
    filePreviewDatazr: PreviewedFile
  }
}
declare module '@/platform/events' {
  interface AppEvents {
    filePreviewDatazr: PreviewedFile
  }
}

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
