import { extensionOf, isImage } from '@/api/attachments'
import { device } from '@/platform/device'
import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import type { PreviewedFile, ViewedFile } from './declarations'
import { viewAttached } from './picture'

/**
 * Shows an attachment in what the phone has for its kind: the picture viewer, the player, a document page. There the
 * user can save it, where `saves` lets him.
 */
export function filePreview(name = '', url = '', saves = true): void {
  const extension = extensionOf(name)
  if (isImage(name)) return void viewAttached(name, url, saves)
  if (['MP4', 'WEBM', 'OGG'].includes(extension)) return void open('pages/common/videoPlay', { url, name })
  if (['ZIP', 'RAR'].includes(extension)) return showOnlyText('ZIP/RAR格式不可预览')
  openDocument({ title: name, url, saves })
}

/** Opens a document in the page that this phone has for it. The page's own line keeps what it shows for a reload. */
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
 * A shown file's name with its ending, which may stand behind the address alone. A new acceptance sheet has no name
 * yet but its code.
 */
export function fullName({ title, fileSrc, type }: ViewedFile): string {
  const [, code = '', ending = ''] = /[?&](?:attachCode|fileId)=([^&.]*)&?(\.\w+)?$/.exec(fileSrc) ?? []
  if (type === '创建电子验收单') return code + ending
  return title.includes('.') ? title : (title || code) + ending
}
