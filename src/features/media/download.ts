import { device } from '@/platform/device'
import { showLoading, showOnlyText } from '@/platform/feedback'
import { files } from '@/platform/files'
import { saveToDownloads } from '@/platform/files/downloads'
import { whyNotLoaded } from '@/platform/files/full'
import { download } from '@/platform/http'
import { keepInAlbum } from '@/platform/pictures'
import { storage } from '@/platform/storage'

export interface Downloaded {
  success: boolean
  path?: string
}

export const isPicture = (name: string) => /\.(png|jpe?g|gif|bmp|webp|svg|heic|heif)$/i.test(name)

/**
 * Saves a picture to the album, and any other file to the downloads. With `hint` the user reads where to find it. It
 * never rejects, and the user has read the result.
 */
export async function fileDownload(address: string, name: string, hint = false): Promise<Downloaded> {
  showLoading('正在下载...')
  let path: string
  try {
    const loaded = await download({ address, timeout: isPicture(name) ? 30_000 : undefined })
    if (loaded.status !== 200) {
      showOnlyText(`下载失败：${loaded.status}`, 3)
      await files.remove(loaded.path)
      return { success: false }
    }
    // Saved with its own name, so that the user can find it.
    path = await files.copy(loaded.path, name, 'downloads')
    await files.remove(loaded.path)
  } catch (failure) {
    showOnlyText(whyNotLoaded(failure), 3)
    return { success: false }
  }

  if (isPicture(name)) {
    if (!(await keepInAlbum(path))) return { success: false }
    showOnlyText(hint ? '已下载，可以在相册中查看下载内容' : '已保存到相册', 3)
  } else {
    const folder = await saveToDownloads(path, name)
    const place = hint && device.system === 'android' ? `已下载，可在${folder}文件夹查看下载内容` : '下载完成'
    showOnlyText(place, 3)
  }
  storage.set('IMFileStorageMap', { ...storage.get('IMFileStorageMap'), [address]: path })
  return { success: true, path }
}
