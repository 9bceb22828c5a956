import { getWikiBanner } from '@/api/feeds'
import type { WikiBanner } from '@/api/records/community'

/** Loads the banners of a place; after a failure the list is empty. */
export async function getBannerList(asked: {
  putLocation: string
  circleNo?: string
}): Promise<WikiBanner[]> {
  const answer = await getWikiBanner(asked, { quiet: true }).catch(() => undefined)
  return (answer?.ok && answer.data) || []
}
