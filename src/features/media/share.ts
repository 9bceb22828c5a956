import { copyText } from '@/platform/device'
import { withLoading, showOnlyText } from '@/platform/feedback'
import { holding } from '@/platform/feedback/holds'
import { overApp } from '@/platform/feedback/over'
import { files, isLocal } from '@/platform/files'
import { download } from '@/platform/http'
import { share } from '@/platform/share'
import { useQuestion } from '@/lib/question'

export interface ShareRecord {
  title?: string
  /** The link that is shared or copied. */
  href?: string
  /** A short text below the title. */
  summary?: string
  /** 2: shares the picture in `imageUrl`; otherwise the link in `href`. */
  type?: number | string
  /** A local path or an address. */
  imageUrl?: string
  /** Shares this file instead. */
  file?: { name: string; url: string }
}

export type ShareButton = '微信好友' | '微信' | '微信朋友圈' | '朋友圈' | '复制链接'

export const sheet = useQuestion<ShareButton[], ShareButton>()
const start = overApp(() => import('./parts/ShareSheet.vue'))

/**
 * Lets the user share a link, a picture or a file. Answers the button that he has chosen, or undefined if he has closed
 * the sheet.
 *
 *     await sharePop({ title: '工单邀请', href: link }, ['微信好友', '复制链接'])
 */
export async function sharePop(
  record: ShareRecord,
  buttons: ShareButton[] = ['微信好友', '微信朋友圈', '复制链接'],
): Promise<ShareButton | undefined> {
  await start()
  // The files are loaded while the user chooses: browsers allow sharing only directly after the tap.
  const paths = fetchFiles(record)
  paths.catch(() => {})
  const leave = holding(() => sheet.answer())
  const button = await sheet.ask(buttons)
  leave()
  const { title, summary: text, href: url } = record
  if (button === '复制链接') await copyText(url ?? '', '链接已复制')
  else if (button)
    try {
      await share({ title, text, url, files: await withLoading('文件加载中', () => paths) })
    } catch {
      showOnlyText('文件加载失败')
    }
  return button
}

async function fetchFiles({ type, imageUrl, file }: ShareRecord): Promise<string[]> {
  const wanted = file ?? (Number(type) === 2 && imageUrl ? { name: '', url: imageUrl } : undefined)
  if (!wanted) return []
  if (isLocal(wanted.url)) return [wanted.url]
  const { path } = await download({ address: wanted.url })
  if (!path) throw { errMsg: '文件加载失败' }
  // The receiver sees the name of the file, so it is copied under the right one.
  return [wanted.name ? await files.copy(path, wanted.name, 'shared') : path]
}
