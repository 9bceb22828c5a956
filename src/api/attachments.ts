import { IMAGE_URL, OGM_URL, personImg, SERVER_URL, WEB_SERVER_URL } from './env'

/** Stored files are identified by a code. These functions build the URLs that show or download a file. */
export interface Attachment {
  attachCode: string
  url: string
  thumbUrl: string
}

const own = (code: string) => encodeURIComponent(code)
const thirdParty = `${SERVER_URL}/thirdparty-z/thirdpart/att/file/uploadServices`

/** The file on the attachment host; `authenticated` for files that only a logged-in user may see. */
export const getDownloadUrlCeph = (code: string, authenticated = false): string =>
  code && `${IMAGE_URL}/common/${authenticated ? 'cephFile' : 'noAuth'}/download?attachCode=${own(code)}`

/** The same with a thumbnail. */
export function getImgFieldsCeph(code: string, authenticated = false, w = 120, h = 120): Attachment {
  if (!code) return { attachCode: '', url: '', thumbUrl: '' }
  const thumbnail = `${IMAGE_URL}/common/${authenticated ? 'cephFile' : 'noAuth'}/thumbnail`
  return {
    attachCode: code,
    url: getDownloadUrlCeph(code, authenticated),
    thumbUrl: `${thumbnail}/${own(code)}?w=${w}&h=${h}`,
  }
}

/** The URL of somebody's avatar, in the largest size that is shown. */
export const avatarPicture = (code?: string | null): string =>
  getImgFieldsCeph(code ?? '', false, 240, 240).thumbUrl

/** A file of the main host, with a thumbnail. */
export const formatImageUrl = (code: string): Attachment => ({
  attachCode: code,
  url: `${thirdParty}/download?fileId=${own(code)}`,
  thumbUrl: `${thirdParty}/thumbnail/${own(code)}?mode=5&w=120&h=120`,
})

/** The code in a thumbnail's address. */
export const formatFileCodeWithThumbUrl = (thumbUrl: string): string =>
  decodeURIComponent(thumbUrl.split('?')[0]!.split('/').at(-1)!)

/** A file of the project management. */
export const getFileUrl = (code: string): string => `${SERVER_URL}/ogm/file/download?attachCode=${own(code)}`

/** A file of the web server, as forms keep them. */
export const systemFile = (code: string): string =>
  `${WEB_SERVER_URL}system/file/download?attachCode=${own(code)}`

/** A file of the attachment service. */
export const serviceFile = (code: string): string =>
  `${OGM_URL}/thirdpart/file/download?attachCode=${own(code)}`

/** A picture of the attachment service: 520 wide in lists and forms, 820 in previews, 1080 in full view. */
export const servicePicture = (code: string, width: 520 | 820 | 1080 = 520): string =>
  `${OGM_URL}/thirdpart/att/file/uploadServices/thumbnail/${own(code)}?mode=3&w=${width}`

/** A picture that the profile pages uploaded. */
export const personPicture = (code: string): string => personImg + own(code)

/** A preview picture of a film at its first second, made by the film's server. */
export const snapshotOf = (film: string, width = 343, height = 186): string =>
  `${film}${film.includes('?') ? '&' : '?'}x-oss-process=video/snapshot,t_1000,f_png,w_${width},h_${height},ar_h`

/** Whether a file plays. */
export const isFilm = (name: string): boolean =>
  ['MP4', 'M4V', 'MOV', 'WEBM', 'OGG', '3GP'].includes(extensionOf(name))

/** The extension of a file's name, in capitals; the whole name when it has none. */
export const extensionOf = (name: string): string => name.split('.').at(-1)!.toUpperCase()

/** Whether a file shows in the picture viewer. */
export const isImage = (name: string): boolean => ['JPG', 'PNG', 'JPEG'].includes(extensionOf(name))
