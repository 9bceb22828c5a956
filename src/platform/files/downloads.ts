import { files } from './index'

/** Saves a copy of a file into the phone's downloads, outside the app. Answers the folder's name. */
export async function saveToDownloads(path: string, name: string): Promise<string> {
  const link = document.createElement('a')
  link.href = await files.url(path)
  link.download = name
  link.click()
  return '下载'
}
