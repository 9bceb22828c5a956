import { formatImageUrl } from '@/api/attachments'
import { getVideoByCover } from '@/api/files'
import { open } from '@/platform/pages'

/** A video is shown by its cover, whose code says so. */
export const isVideo = (address: string): boolean => address.includes('video_cover_')

/** The code in the address of a cover. */
function coverCodeOf(address: string): string {
  if (!address.includes('/thumbnail/')) return address.slice(address.indexOf('video_cover_'))
  const end = address.slice(address.lastIndexOf('/') + 1)
  return end.split('?')[0]!
}

/** Plays the video that belongs to a cover. */
export async function openVideo(address: string): Promise<void> {
  const coverCode = coverCodeOf(address)
  const { ok, data } = await getVideoByCover({ coverCode })
  if (!ok) return
  const cover = address.includes('/thumbnail/') ? formatImageUrl(coverCode).url : address
  open('pages/page/ecologicalCommunity/previewVideo', { url: data, cover })
}
