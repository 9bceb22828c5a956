import { endpoint } from './endpoint'
import type {
  Category,
  Circle,
  ContentDetail,
  ContentItem,
  NewPackage,
  NewPost,
  NewQuestion,
} from './records/content'
import type { Rows } from './records/page'
import type {
  AuthorComment,
  AuthorPage,
  BrowseItem,
  Channel,
  Hobby,
  PointsRequest,
  Salon,
  SearchRecord,
  WikiBanner,
} from './records/community'
import type { Profile } from './records/person'
import type {
  CertificateDomain,
  CourseCategory,
  CourseItem,
  CoursePackage,
  CourseQuery,
  MustItem,
} from './records/learning'
import * as ecologicalCommunityKeys from './registry/ecologicalCommunity'

/** The community channels */
export const getAppChannelList = /* @__PURE__ */ endpoint<Channel[], object>(
  'POST',
  ecologicalCommunityKeys.getAppChannelList,
  'code',
)
/** The recommended items at the head of the community tab */
export const getBrowseConfigList = /* @__PURE__ */ endpoint<BrowseItem[], object>(
  'GET',
  ecologicalCommunityKeys.getBrowseConfigList,
  'code',
)
/** Banners of a place of the app (community tab, circle page) */
export const getWikiBanner = /* @__PURE__ */ endpoint<
  WikiBanner[],
  { putLocation: string; circleNo?: string }
>('GET', ecologicalCommunityKeys.getWikiBanner, 'code')
/** Recommended content */
export const getWikiRecommend = /* @__PURE__ */ endpoint<ContentItem[], object>(
  'GET',
  ecologicalCommunityKeys.getWikiRecommend,
  'code',
)
/** Recommended content for the circle feed */
export const getWikiRecommendCircle = /* @__PURE__ */ endpoint<
  Rows<ContentItem>,
  { pageNum: number; pageSize: number }
>('POST', ecologicalCommunityKeys.getWikiRecommendCircle, 'code')
/** Featured content, by page */
export const getBoutiqueWikiPage = /* @__PURE__ */ endpoint<
  Rows<ContentItem>,
  { pageNum: number; pageSize: number }
>('POST', ecologicalCommunityKeys.getBoutiqueWikiPage, 'code')
/** Videos of the feed, by page */
export const getAppVideoList = /* @__PURE__ */ endpoint<
  Rows<ContentItem>,
  { pageNum: number; pageSize: number }
>('POST', ecologicalCommunityKeys.getAppVideoList, 'code')
/** Content list, by page (also the search by title) */
export const getPageList = /* @__PURE__ */ endpoint<
  Rows<ContentItem>,
  {
    pageNum: number
    pageSize: number
    isApp?: 1
    attachmentType?: string
    userAccount?: string
    title?: string
  }
>('POST', ecologicalCommunityKeys.getPageList, 'code')
/** The circles shown on the community tab */
export const getFourCircle = /* @__PURE__ */ endpoint<Circle[], object>(
  'GET',
  ecologicalCommunityKeys.getFourCircle,
  'code',
)
/** Record a visit to a channel */
export const addChannelRecord = /* @__PURE__ */ endpoint<unknown, { channelPage: number }>(
  'GET',
  ecologicalCommunityKeys.addChannelRecord,
  'any',
)
/** Record the time spent on a community page */
export const saveWikiAppPageTime = /* @__PURE__ */ endpoint<
  unknown,
  { pageHtml: string; pageDuration: number }
>('GET', ecologicalCommunityKeys.saveWikiAppPageTime, 'any')
/** Count a banner view */
export const bannerViewCount = /* @__PURE__ */ endpoint<unknown, { adCode: string }>(
  'GET',
  ecologicalCommunityKeys.bannerViewCount,
  'code',
)
/** Count a view of a pushed item */
export const pushViewCount = /* @__PURE__ */ endpoint<unknown, { objectId: string }>(
  'GET',
  ecologicalCommunityKeys.pushViewCount,
  'code',
)
/** An author's page */
export const getPersonalCenter = /* @__PURE__ */ endpoint<
  AuthorPage,
  { id: string; userAccount?: string; authorType?: string }
>('GET', ecologicalCommunityKeys.getPersonalCenter, 'code')
/** An author's content by kind, by page (also the community search by kind) */
export const getPersonalCenterAll = /* @__PURE__ */ endpoint<
  Rows<ContentItem>,
  { pageNum: number; pageSize: number; searchType: string; id?: string; keyword?: string; circleNo?: string }
>('POST', ecologicalCommunityKeys.getPersonalCenterAll, 'code')
/** An author's courses, by page */
export const getPersonalCoursePage = /* @__PURE__ */ endpoint<
  Rows<CourseItem>,
  { pageNum: number; pageSize: number; id: string }
>('POST', ecologicalCommunityKeys.getPersonalCoursePage, 'code')
/** An author's answers and comments, by page */
export const getWikiCommentPage = /* @__PURE__ */ endpoint<
  Rows<AuthorComment>,
  { pageNum: number; pageSize: number; id: string }
>('POST', ecologicalCommunityKeys.getWikiCommentPage, 'code')
/** Follow an author */
export const followEngineer = /* @__PURE__ */ endpoint<unknown, { engineerId: string }>(
  'GET',
  ecologicalCommunityKeys.followEngineer,
  'code',
)
/** Stop following an author */
export const cancelFollowEngineer = /* @__PURE__ */ endpoint<unknown, { engineerId: string }>(
  'GET',
  ecologicalCommunityKeys.cancelFollowEngineer,
  'code',
)
/** The engineer's community profile (name, company, avatar, nickname, sex); may award points */
export const updateWikiEngineer = /* @__PURE__ */ endpoint<number | string | null, Profile>(
  'POST',
  ecologicalCommunityKeys.updateWikiEngineer,
  'code',
)
/** Whether the user has joined at least one circle (needed before posting) */
export const checkEngineerCircle = /* @__PURE__ */ endpoint<boolean, object>(
  'GET',
  ecologicalCommunityKeys.checkEngineerCircle,
  'code',
)
/** The circles of the user */
export const getCircleByEngineer = /* @__PURE__ */ endpoint<Circle[], object>(
  'GET',
  ecologicalCommunityKeys.getCircleByEngineer,
  'code',
)
/** The circles open to join */
export const getOpenCircle = /* @__PURE__ */ endpoint<Circle[], { circleNo?: string; categoryId?: string }>(
  'GET',
  ecologicalCommunityKeys.getOpenCircle,
  'code',
)
/** Circle categories */
export const getCircleCategory = /* @__PURE__ */ endpoint<Category[], object>(
  'GET',
  ecologicalCommunityKeys.getCircleCategory,
  'code',
)
/** Content of one circle, by page */
export const getCircleDetail = /* @__PURE__ */ endpoint<
  Rows<ContentItem>,
  { pageNum: number; pageSize: number; circleNo: string; searchType?: string }
>('POST', ecologicalCommunityKeys.getCircleDetail, 'code')
/** Join a circle */
export const intoCircle = /* @__PURE__ */ endpoint<unknown, { circleNo: string }>(
  'GET',
  ecologicalCommunityKeys.intoCircle,
  'code',
)
/** Leave a circle */
export const outCircle = /* @__PURE__ */ endpoint<unknown, { circleNo: string }>(
  'GET',
  ecologicalCommunityKeys.outCircle,
  'code',
)
/** Record a circle visit */
export const saveCircleView = /* @__PURE__ */ endpoint<unknown, { circleNo: string }>(
  'GET',
  ecologicalCommunityKeys.saveCircleView,
  'code',
)
/** The salons of a circle */
export const getSolonByCircleNo = /* @__PURE__ */ endpoint<Salon[], { circleNo: string }>(
  'GET',
  ecologicalCommunityKeys.getSolonByCircleNo,
  'code',
)
/** One salon */
export const getSalonById = /* @__PURE__ */ endpoint<Salon, { salonId: string }>(
  'GET',
  ecologicalCommunityKeys.getSalonById,
  'code',
)
/** Follow a salon or stop following it */
export const focusSalon = /* @__PURE__ */ endpoint<
  unknown,
  { salonId: string; /** "1" wants to be there, "0" no longer. */ type: '0' | '1' }
>('GET', ecologicalCommunityKeys.focusSalon, 'code')
/** Salons, by page (community search) */
export const getSalonPage = /* @__PURE__ */ endpoint<
  Rows<Salon>,
  { pageNum: number; pageSize: number; keyword?: string }
>('POST', ecologicalCommunityKeys.getSalonPage, 'code')
/** Post content */
export const insertCommunityWiki = /* @__PURE__ */ endpoint<string, NewPost>(
  'POST',
  ecologicalCommunityKeys.insertCommunityWiki,
  'code',
)
/** Post a question */
export const insertCommunityQuestion = /* @__PURE__ */ endpoint<string, NewQuestion>(
  'POST',
  ecologicalCommunityKeys.insertCommunityQuestion,
  'code',
)
/** Answer a question */
export const questionsReply = /* @__PURE__ */ endpoint<
  string,
  { informationNo: string; replyContent: string; problemCode: string }
>('POST', ecologicalCommunityKeys.questionsReply, 'code')
/** Post a data package */
export const uploadPacZip = /* @__PURE__ */ endpoint<string, NewPackage>(
  'POST',
  ecologicalCommunityKeys.uploadPacZip,
  'code',
)
/** Course categories */
export const getCourseCategory = /* @__PURE__ */ endpoint<CourseCategory[], object>(
  'GET',
  ecologicalCommunityKeys.getCourseCategory,
  'code',
)
/** The course list page's courses */
export const getCourseList = /* @__PURE__ */ endpoint<CourseItem[], { categoryId?: string }>(
  'GET',
  ecologicalCommunityKeys.getCourseList,
  'code',
)
/** Online courses of a place */
export const getOnlineCourse = /* @__PURE__ */ endpoint<
  Rows<CourseItem>,
  { pageNum: number; pageSize: number }
>('POST', ecologicalCommunityKeys.getOnlineCourse, 'code')
/** Online courses of a place, second form (with category, keyword and circle) */
export const getOnlineCourseV2 = /* @__PURE__ */ endpoint<Rows<CourseItem>, CourseQuery>(
  'POST',
  ecologicalCommunityKeys.getOnlineCourseV2,
  'code',
)
/** Second-level courses, by page */
export const getNewCourseTwoPage = /* @__PURE__ */ endpoint<Rows<CourseItem>, CourseQuery>(
  'POST',
  ecologicalCommunityKeys.getNewCourseTwoPage,
  'code',
)
/** Paid featured courses, by page */
export const getBoutiquePayCourse = /* @__PURE__ */ endpoint<Rows<CourseItem>, CourseQuery>(
  'POST',
  ecologicalCommunityKeys.getBoutiquePayCourse,
  'code',
)
/** The must-take list (course items and certificate items) */
export const getMustOrderCert = /* @__PURE__ */ endpoint<MustItem[], object>(
  'POST',
  ecologicalCommunityKeys.getMustOrderCert,
  'code',
)
/** A course package */
export const getCoursePacDetail = /* @__PURE__ */ endpoint<CoursePackage, { courseReleaseId: string }>(
  'GET',
  ecologicalCommunityKeys.getCoursePacDetail,
  'code',
)
/** Sign up for a course */
export const courseApply = /* @__PURE__ */ endpoint<unknown, { courseReleaseId: string }>(
  'GET',
  ecologicalCommunityKeys.courseApply,
  'code',
)
/** Whether the user is learning for the first time (the answer's `data`) */
export const checkFirstLearn = /* @__PURE__ */ endpoint<boolean, object>(
  'GET',
  ecologicalCommunityKeys.checkFirstLearn,
  'any',
)
/** Certificate domains */
export const getCertDomainList = /* @__PURE__ */ endpoint<CertificateDomain[], object>(
  'GET',
  ecologicalCommunityKeys.getCertDomainList,
  'code',
)
/** Award or withdraw points for a user action */
export const addPoints = /* @__PURE__ */ endpoint<unknown, PointsRequest>(
  'POST',
  ecologicalCommunityKeys.addPoints,
  'code',
)
/** Exchange points for the use of a tool */
export const pointsExchange = /* @__PURE__ */ endpoint('GET', ecologicalCommunityKeys.pointsExchange, 'code')
/** Record the outcome of an exchange (also a cancelled one) */
export const savePointsRecord = /* @__PURE__ */ endpoint(
  'POST',
  ecologicalCommunityKeys.savePointsRecord,
  'any',
)
/** Record the use of a tool */
export const toolAddLog = /* @__PURE__ */ endpoint('GET', ecologicalCommunityKeys.toolAddLog, 'any')
/** Record a tap on the recruitment entry */
export const recruitmentClick = /* @__PURE__ */ endpoint<unknown, object>(
  'GET',
  ecologicalCommunityKeys.recruitmentClick,
  'any',
)
/** The user's interest tags */
export const queryHobbies = /* @__PURE__ */ endpoint<Hobby[], object>(
  'POST',
  ecologicalCommunityKeys.queryHobbies,
  'code',
)
/** Save the user's interest tags */
export const updateHobbies = /* @__PURE__ */ endpoint<unknown, { categoryIds: string[] }>(
  'POST',
  ecologicalCommunityKeys.updateHobbies,
  'code',
)
/** Save a browsing record (store module's `saveInterest`) */
export const getBrowsingRecord = /* @__PURE__ */ endpoint<unknown, SearchRecord>(
  'POST',
  ecologicalCommunityKeys.getBrowsingRecord,
  'any',
)
/** Record a view or a download of a data package */
export const clickOrDown = /* @__PURE__ */ endpoint<
  unknown,
  { packageNo: string; /** "1" looked at, "2" downloaded. */ operateType: '1' | '2' }
>('GET', ecologicalCommunityKeys.clickOrDown, 'any')
/** One data package by its number */
export const queryByPackNo = /* @__PURE__ */ endpoint<ContentDetail, { packageNo: string }>(
  'GET',
  ecologicalCommunityKeys.queryByPackNo,
  'code',
)
