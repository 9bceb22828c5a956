import { getImgFieldsCeph, isFilm } from '@/api/attachments'
import type { ContentFile } from '@/api/records/content'
import type { OwnFile } from '@/features/media'

/** The list that a record keeps as JSON; empty where there is none. */
export function filesOf(text?: string | null): ContentFile[] {
  try {
    const list = JSON.parse(text || '[]') as ContentFile[] | null
    return Array.isArray(list) ? list : []
  } catch {
    return []
  }
}

/** As the server keeps what a form holds. */
export const textOfFiles = (files: OwnFile[]): string =>
  JSON.stringify(
    files.map(({ attachCode, url, name }) => ({ attachCode, downloadUrl: url, attachName: name })),
  )

/** A small version of a stored picture; others stay as they are. */
export function smallOf(address: string, width = 360, height = 270): string {
  const code = /attachCode=([^&]+)$/.exec(address)?.[1]
  return code && !isFilm(address)
    ? getImgFieldsCeph(decodeURIComponent(code), false, width, height).thumbUrl
    : address
}

/** For `PictureGrid`. */
export const picturesOf = (text?: string) =>
  filesOf(text).map(({ downloadUrl: url }) => ({ url, thumbUrl: smallOf(url, 240, 240) }))
