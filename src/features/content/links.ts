/*
 * Opens the page behind a salon id or behind the link of a banner. `openLink` hands its choice of
 * page to `browse` as a callback, and its salon branch goes through `openSalon`, because a salon's
 * page needs the circle's number as well.
 */
import { getSalonById } from '@/api/feeds'
import type { LinkKind } from '@/api/records/community'
import { openContent } from './open'
import { withLoading } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { browse } from '@/features/social'

/** Opens a salon on the page of its circle. */
export async function openSalon(salonId: string, circleNo?: string): Promise<void> {
  // The request is made only when `circleNo` is null or undefined; if no number results, nothing
  // opens.
  const known = circleNo ?? (await withLoading('', () => getSalonById({ salonId }))).data?.circleNo
  if (known) open('pages/page/ecologicalCommunity/circleMain', { circleNo: known, salonId })
}

/** Opens the target of a banner or announcement. */
export const openLink = ({ linkType, linkNo }: { linkType: LinkKind; linkNo: string }): Promise<void> =>
  browse(linkNo, () => {
    if (linkType === 'url') open('pages/page/webView/webView', { url: linkNo })
    else if (linkType === 'circle') open('pages/page/ecologicalCommunity/circleMain', { circleNo: linkNo })
    else if (linkType === 'salon') void openSalon(linkNo)
    else openContent(linkType, { informationNo: linkNo, courseReleaseId: linkNo })
  })
