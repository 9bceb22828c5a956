import { endpoint } from './endpoint'
import { MOBILE_URL } from './env'
import type {
  AdNotice,
  AuthorComment,
  AuthorPage,
  BrowseItem,
  Channel,
  Salon,
  SearchRecord,
  WikiBanner,
} from './records/community'
import type { ContentItem } from './records/content'
import type { Rows } from './records/page'

/** The community channels */
export const getAppChannelList = endpoint<Channel[], object>(
  'POST',
  MOBILE_URL + '/wikiInformation/getAppChannelList',
  'code',
)
/** The recommended items at the head of the community tab */
export const getBrowseConfigList = endpoint<BrowseItem[], object>(
  'GET',
  MOBILE_URL + '/sm-person/getBrowseConfigList',
  'code',
)
/** Banners of a place of the app (community tab, circle page) */
export const getWikiBanner = endpoint<WikiBanner[], { putLocation: string; circleNo?: string }>(
  'GET',
  MOBILE_URL + '/wikiInformation/getWikiBanner',
  'code',
)
/** Recommended content */
export const getWikiRecommend = endpoint<ContentItem[], object>(
  'GET',
  MOBILE_URL + '/wikiInformation/getWikiRecommend',
  'code',
)
/** Recommended content for the circle feed */
export const getWikiRecommendCircle = endpoint<Rows<ContentItem>, { pageNum: number; pageSize: number }>(
  'POST',
  MOBILE_URL + '/wikiInformation/getWikiRecommendCircle',
  'code',
)
/** Featured content, by page */
export const getBoutiqueWikiPage = endpoint<Rows<ContentItem>, { pageNum: number; pageSize: number }>(
  'POST',
  MOBILE_URL + '/wikiInformation/getBoutiqueWikiPage',
  'code',
)
/** Videos of the feed, by page */
export const getAppVideoList = endpoint<Rows<ContentItem>, { pageNum: number; pageSize: number }>(
  'POST',
  MOBILE_URL + '/wikiInformation/getAppVideoList',
  'code',
)
/** Record a visit to a channel */
export const addChannelRecord = endpoint<unknown, { channelPage: number }>(
  'GET',
  MOBILE_URL + '/wikiInformation/addChannelRecord',
  'any',
)
/** Record the time spent on a community page */
export const saveWikiAppPageTime = endpoint<unknown, { pageHtml: string; pageDuration: number }>(
  'GET',
  MOBILE_URL + '/wikiInformation/saveWikiAppPageTime',
  'any',
)
/** Count a banner view */
export const bannerViewCount = endpoint<unknown, { adCode: string }>(
  'GET',
  MOBILE_URL + '/wikiInformation/bannerViewCount',
  'code',
)
/** Count a view of a pushed item */
export const pushViewCount = endpoint<unknown, { objectId: string }>(
  'GET',
  MOBILE_URL + '/wikiInformation/pushViewCount',
  'code',
)
/** An author's page */
export const getPersonalCenter = endpoint<
  AuthorPage,
  { id: string; userAccount?: string; authorType?: string }
>('GET', MOBILE_URL + '/wikiInformation/getPersonalCenter', 'code')
/** An author's content by kind, by page (also the community search by kind) */
export const getPersonalCenterAll = endpoint<
  Rows<ContentItem>,
  { pageNum: number; pageSize: number; searchType: string; id?: string; keyword?: string; circleNo?: string }
>('POST', MOBILE_URL + '/wikiInformation/getPersonalCenterAll', 'code')
/** An author's answers and comments, by page */
export const getWikiCommentPage = endpoint<
  Rows<AuthorComment>,
  { pageNum: number; pageSize: number; id: string }
>('POST', MOBILE_URL + '/wikiInformation/getWikiCommentPage', 'code')
/** Content of one circle, by page */
export const getCircleDetail = endpoint<
  Rows<ContentItem>,
  { pageNum: number; pageSize: number; circleNo: string; searchType?: string }
>('POST', MOBILE_URL + '/wikiInformation/getCircleDetail', 'code')
/** Record a circle visit */
export const saveCircleView = endpoint<unknown, { circleNo: string }>(
  'GET',
  MOBILE_URL + '/wikiInformation/saveCircleView',
  'code',
)
/** The salons of a circle */
export const getSolonByCircleNo = endpoint<Salon[], { circleNo: string }>(
  'GET',
  MOBILE_URL + '/wikiInformation/getSolonByCircleNo',
  'code',
)
/** One salon */
export const getSalonById = endpoint<Salon, { salonId: string }>(
  'GET',
  MOBILE_URL + '/wikiInformation/getSalonById',
  'code',
)
/** Follow a salon or stop following it */
export const focusSalon = endpoint<
  unknown,
  { salonId: string; /** "1" wants to be there, "0" no longer. */ type: '0' | '1' }
>('GET', MOBILE_URL + '/wikiInformation/focusSalon', 'code')
/** Salons, by page (community search) */
export const getSalonPage = endpoint<Rows<Salon>, { pageNum: number; pageSize: number; keyword?: string }>(
  'POST',
  MOBILE_URL + '/wikiInformation/getSalonPage',
  'code',
)
/** Save a browsing record (store module's `saveInterest`) */
export const getBrowsingRecord = endpoint<unknown, SearchRecord>(
  'POST',
  MOBILE_URL + '/wikiInformation/tEAppBrowsingHistory/record/save',
  'any',
)
/** The advertisement notice of the community and course tabs */
export const getAdNotice = endpoint<AdNotice | null, object>(
  'GET',
  MOBILE_URL + '/wikiInformation/getAdNotice',
  'code',
)
/** Mark the advertisement notice as read (`adCode`) */
export const readAdNotice = endpoint<unknown, { adCode: string }>(
  'GET',
  MOBILE_URL + '/wikiInformation/readAdNotice',
  'code',
)
