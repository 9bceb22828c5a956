import { bannerViewCount, getWikiBanner, getAdNotice, readAdNotice } from '../../../src/api/feeds'
import type { AdNotice, WikiBanner } from '../../../src/api/records/community'
import { on } from '../../on'
import { collection } from '../../store'

/** The maker's banners, and the announcement for all users of the community. */
export interface Poster extends Omit<WikiBanner, 'adCode'> {
  id: string
  /** Where it is shown: a channel's `putLocation`, or "circleMain" with a circle's number. */
  put: string
  circleNo?: string
  views: number
}
export const posters = collection<Poster>('posters')

export interface Told extends Omit<AdNotice, 'adCode'> {
  id: string
  time: number
  readBy: string[]
}
export const told = collection<Told>('adNotices')

on(
  getWikiBanner,
  ({ data }) =>
    posters
      .filter(({ put, circleNo }) => put === data.putLocation && (!circleNo || circleNo === data.circleNo))
      .map(({ id, adName, adImg, linkType, linkNo }) => ({ adCode: id, adName, adImg, linkType, linkNo })),
  { visitors: true },
)
on(
  bannerViewCount,
  ({ data }) => {
    const poster = posters.get(data.adCode)
    if (poster) poster.views++
  },
  { visitors: true },
)

/** The newest announcement that the user hasn't read. */
on(getAdNotice, ({ user }) => {
  const one = told
    .filter(({ readBy }) => !readBy.includes(user.id))
    .sort((a, b) => b.time - a.time)
    .at(0)
  return one ? { adCode: one.id, adName: one.adName, linkType: one.linkType, linkNo: one.linkNo } : null
})
on(readAdNotice, ({ data, user }) => {
  const one = told.get(data.adCode)
  if (one && !one.readBy.includes(user.id)) one.readBy = [...one.readBy, user.id]
})
