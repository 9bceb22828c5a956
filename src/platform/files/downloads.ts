import { files } from './index'

/** Puts a copy of a file where the phone keeps its downloads, outside the app. Answers the folder's name. */
export async function saveToDownloads(path: string, name: string): Promise<string> {
  const link = document.createElement('a')
  link.href = await files.url(path)
  link.download = name
  link.click()
  return '下载'
}
