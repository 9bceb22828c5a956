import { copyText } from '../device'
import { confirmBox, hideLoading, showLoading, showOnlyText } from '../feedback'
import { files } from '../files'
import { saveToDownloads } from '../files/downloads'
import { download } from '../http'

export interface Shared {
  title?: string
  text?: string
  url?: string
  /** Local paths. */
  files?: string[]
}

const nameOf = (path: string) => path.split('/').pop()!

/**
 * Shares files or a link with another app by the share sheet. Where the browser can't, as most can't with tables and
 * archives, it copies the link or saves the files instead, and says so.
 */
export async function share({ files: paths = [], ...rest }: Shared): Promise<void> {
  const url = rest.url && new URL(rest.url, location.href).href
  const shared: ShareData = { ...rest, url }
  if (paths.length) shared.files = await Promise.all(paths.map(open))
  if (navigator.canShare?.(shared))
    await handOn(shared).catch((error: Error) => {
      // The user closed the share sheet.
      if (error.name !== 'AbortError') showOnlyText('分享失败，请重试')
    })
  else if (url) await copyText(url, '此设备不能直接分享，链接已复制')
  else if (paths.length) {
    const [folder] = await Promise.all(paths.map((path) => saveToDownloads(path, nameOf(path))))
    showOnlyText(`此设备不能直接分享，文件已保存到${folder}`, 3)
  } else showOnlyText('此设备不能分享')
}

/**
 * Opens the share sheet. Browsers allow that only shortly after a tap, so when loading took too long, the user is
 * asked to tap once more.
 */
async function handOn(shared: ShareData): Promise<void> {
  try {
    await navigator.share(shared)
  } catch (error) {
    if ((error as Error).name !== 'NotAllowedError') throw error
    const { confirm } = await confirmBox({ content: '已准备好，可以分享了', confirmText: '分享' })
    if (confirm) await navigator.share(shared)
  }
}

async function open(path: string): Promise<File> {
  const content = await files.read(path)
  return new File([content], nameOf(path), { type: content.type })
}

/**
 * Whether a file of this type can be opened in the browser. It would have the app's own origin, so scripts in web
 * pages or SVG drawings could read what the app stores.
 */
const isHarmless = (type: string): boolean =>
  /^(application\/pdf|text\/plain|(image|audio|video)\/.+)$/.test(type) && !type.includes('svg')

/** Loads a file and shares it if it is a picture, else opens it. Types that could run scripts are saved. */
export async function shareOrOpenFile(address = '', link = '', name = '', extension = ''): Promise<void> {
  showLoading('文件加载中')
  const { path } = await download({ address }).catch(() => ({ path: '' }))
  hideLoading()
  if (!path) return showOnlyText('文件加载失败')
  const kind = (extension || name.split('.').pop()!).toUpperCase()
  if (['PNG', 'JPG', 'JPEG'].includes(kind))
    return share({ title: name, url: link || undefined, files: [path] })
  const { type } = await files.read(path)
  if (!isHarmless(type)) {
    const folder = await saveToDownloads(path, name || nameOf(path))
    return showOnlyText(`文件已保存到${folder}`)
  }
  if (!window.open(await files.url(path), '_blank')) showOnlyText('文件打开失败')
}
