import { getImgFieldsCeph } from '@/api/attachments'
import { uploadUrl } from '@/api/files'
import { picturesTo, type OwnFile } from '@/features/media'

export const sendPicture = picturesTo(uploadUrl)

/** A stored picture in the form that a picture field needs. */
export const storedPicture = (attachCode: string): OwnFile => ({
  attachCode,
  url: getImgFieldsCeph(attachCode).url,
  name: '照片.jpg',
})
