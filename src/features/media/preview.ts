import { extensionOf, isImage } from '@/api/attachments'
import { device } from '@/platform/device'
import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import type { PreviewedFile, ViewedFile } from './declarations'
import { viewAttached } from './picture'

/**
 * Opens an attachment in the viewer for its kind: pictures, videos or documents. The user can save it there if `saves`
 * allows it.
 */
export function filePreview(name = '', url = '', saves = true): void {
  const extension = extensionOf(name)
  if (isImage(name)) return void viewAttached(name, url, saves)
  if (['MP4', 'WEBM', 'OGG'].includes(extension)) return void open('pages/common/videoPlay', { url, name })
  if (['ZIP', 'RAR'].includes(extension)) return showOnlyText('ZIP/RAR格式不可预览')
  openDocument({ title: name, url, saves })
}

/** Opens a document in the page for this operating system. The page's channel keeps the document for a reload. */
export function openDocument({ title, url, saves }: PreviewedFile): void {
  const more = saves === false ? { saves } : {}
  if (device.system === 'ios')
    open('pages/page/filePreviewPage/filePreviewOfiOS').channel.emit('filePreviewDatazr', {
      title,
      url,
      ...more,
    })
  else {
    const fileSrc = `${url}&${title.slice(Math.max(0, title.lastIndexOf('.')))}`
    const data = { title, fileSrc, isFileDown: false, attacheUrl: url, ...more }
    open('pages/common/fileView').channel.emit('dataFun', { data })
  }
}

/**
 * The full file name. Its extension may be only in the address. A new acceptance bill has only a code in place of a
 * name.
 */
export function fullName({ title, fileSrc, type }: ViewedFile): string {
  const [, code = '', ending = ''] = /[?&](?:attachCode|fileId)=([^&.]*)&?(\.\w+)?$/.exec(fileSrc) ?? []
  if (type === '创建电子验收单') return code + ending
  return title.includes('.') ? title : (title || code) + ending
}
