import { copyText } from '@/platform/device'
import { during, showOnlyText } from '@/platform/feedback'
import { holding } from '@/platform/feedback/holds'
import { overApp } from '@/platform/feedback/over'
import { files, isLocal } from '@/platform/files'
import { download } from '@/platform/http'
import { share } from '@/platform/share'
import { useQuestion } from '@/lib/question'

export interface ShareRecord {
  title?: string
  /** What is linked to, and copied. */
  href?: string
  /** A short text under the title. */
  summary?: string
  /** 2: the picture in `imageUrl` itself; else the page in `href`. */
  type?: number | string
  /** Local, or on a server. */
  imageUrl?: string
  /** A file to be sent itself. */
  file?: { name: string; url: string }
}

export type ShareButton = '微信好友' | '微信' | '微信朋友圈' | '朋友圈' | '复制链接'

export const sheet = useQuestion<ShareButton[], ShareButton>()
const start = overApp(() => import('./parts/ShareSheet.vue'))

/**
 * Lets the user share a page, a picture or a file, over whatever page he is on. Answers the button that he chose;
 * nothing when he left.
 *
 *     await sharePop({ title: '工单邀请', href: link }, ['微信好友', '复制链接'])
 */
export async function sharePop(
  record: ShareRecord,
  buttons: ShareButton[] = ['微信好友', '微信朋友圈', '复制链接'],
): Promise<ShareButton | undefined> {
  await start()
  // Fetched while he chooses: a phone shares only what is there right after the tap.
  const paths = fetchFiles(record)
  paths.catch(() => {})
  const leave = holding(() => sheet.answer())
  const button = await sheet.ask(buttons)
  leave()
  const { title, summary: text, href: url } = record
  if (button === '复制链接') await copyText(url ?? '', '链接已复制')
  else if (button)
    try {
      await share({ title, text, url, files: await during('文件加载中', () => paths) })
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
  // Others see the name under which it arrives.
  return [wanted.name ? await files.copy(path, wanted.name, 'shared') : path]
}
