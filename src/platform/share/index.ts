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
 * Hands something to another app. A browser that can't do so, as most can't with tables and archives, copies the link
 * or saves the files instead, and says so.
 */
export async function share({ files: paths = [], ...rest }: Shared): Promise<void> {
  const url = rest.url && new URL(rest.url, location.href).href
  const shared: ShareData = { ...rest, url }
  if (paths.length) shared.files = await Promise.all(paths.map(open))
  if (navigator.canShare?.(shared))
    await handOn(shared).catch((error: Error) => {
      // Leaving the phone's sheet is no failure.
      if (error.name !== 'AbortError') showOnlyText('分享失败，请重试')
    })
  else if (url) await copyText(url, '此设备不能直接分享，链接已复制')
  else if (paths.length) {
    const [folder] = await Promise.all(paths.map((path) => saveToDownloads(path, nameOf(path))))
    showOnlyText(`此设备不能直接分享，文件已保存到${folder}`, 3)
  } else showOnlyText('此设备不能分享')
}

/** The phone's sheet opens only soon after a tap: what took longer to load needs another one. */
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

/** A browser shows a file under this app's own address, so a page or drawing could read what the app keeps. */
const isHarmless = (type: string): boolean =>
  /^(application\/pdf|text\/plain|(image|audio|video)\/.+)$/.test(type) && !type.includes('svg')

/** Loads a file, then shares it when it is a picture, and opens it otherwise; what could do harm there is saved. */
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
