import { formatImageUrl } from '@/api/attachments'
import type { LogPicture } from '@/api/records/resident'

/** The pictures of a log, which come as the text of a list. One that can't be read has none. */
export function picturesOf(logFile: string): { url: string; thumbUrl?: string }[] {
  try {
    const files = JSON.parse(logFile || '[]') as LogPicture[]
    return files.map(({ url, uid }) => ({ url, thumbUrl: uid && formatImageUrl(uid).thumbUrl }))
  } catch {
    return []
  }
}
