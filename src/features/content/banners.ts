import { getWikiBanner } from '@/api/feeds'
import type { WikiBanner } from '@/api/records/community'

/** The posters of a place; none where they can't be had. */
export async function getBannerList(asked: {
  putLocation: string
  circleNo?: string
}): Promise<WikiBanner[]> {
  const answer = await getWikiBanner(asked, { quiet: true }).catch(() => undefined)
  return (answer?.ok && answer.data) || []
}
