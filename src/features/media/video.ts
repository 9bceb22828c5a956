import { formatImageUrl } from '@/api/attachments'
import { getVideoByCover } from '@/api/files'
import { open } from '@/platform/pages'

/** A video is represented by its cover, which is recognised by its code. */
export const isVideo = (address: string): boolean => address.includes('video_cover_')

/** The code of the cover in its address. */
function coverCodeOf(address: string): string {
  if (!address.includes('/thumbnail/')) return address.slice(address.indexOf('video_cover_'))
  const end = address.slice(address.lastIndexOf('/') + 1)
  return end.split('?')[0]!
}

/** Plays the video for a cover. */
export async function openVideo(address: string): Promise<void> {
  const coverCode = coverCodeOf(address)
  const { ok, data } = await getVideoByCover({ coverCode })
  if (!ok) return
  const cover = address.includes('/thumbnail/') ? formatImageUrl(coverCode).url : address
  open('pages/page/ecologicalCommunity/previewVideo', { url: data, cover })
}
