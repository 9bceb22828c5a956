import { getImgFieldsCeph, isFilm } from '@/api/attachments'
import type { ContentFile } from '@/api/records/content'
import type { OwnFile } from '@/features/media'

/** Parses a list of files that a record contains as JSON; invalid or missing JSON counts as an empty list. */
export function filesOf(text?: string | null): ContentFile[] {
  try {
    const list = JSON.parse(text || '[]') as ContentFile[] | null
    return Array.isArray(list) ? list : []
  } catch {
    return []
  }
}

/** The files of a form as JSON, in the form that the server stores. */
export const textOfFiles = (files: OwnFile[]): string =>
  JSON.stringify(
    files.map(({ attachCode, url, name }) => ({ attachCode, downloadUrl: url, attachName: name })),
  )

/** The address of a thumbnail, if the picture is stored on the server; other addresses are returned unchanged. */
export function smallOf(address: string, width = 360, height = 270): string {
  const code = /attachCode=([^&]+)$/.exec(address)?.[1]
  return code && !isFilm(address)
    ? getImgFieldsCeph(decodeURIComponent(code), false, width, height).thumbUrl
    : address
}

/** The pictures in the form that `PictureGrid` needs. */
export const picturesOf = (text?: string) =>
  filesOf(text).map(({ downloadUrl: url }) => ({ url, thumbUrl: smallOf(url, 240, 240) }))
