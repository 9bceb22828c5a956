import { formatImageUrl } from '@/api/attachments'
import type { LogPicture } from '@/api/records/resident'

/** The pictures of a log, which the server sends as a JSON text. Empty if that can't be parsed. */
export function picturesOf(logFile: string): { url: string; thumbUrl?: string }[] {
  try {
    const files = JSON.parse(logFile || '[]') as LogPicture[]
    return files.map(({ url, uid }) => ({ url, thumbUrl: uid && formatImageUrl(uid).thumbUrl }))
  } catch {
    return []
  }
}
