import { endpoint } from './endpoint'
import { EVENT_URL, MOBILE_URL, OGM_URL, ONSITE_URL } from './env'
import type { Complaint, ComplaintRow, Handling, Keyword, NewComplaint } from './records/complaint'
import type {
  AuditResult,
  Category,
  CollectedCourse,
  Comment,
  ContentDetail,
  ContentItem,
  NewComment,
  NewPackage,
  NewPost,
  NewQuestion,
  OwnComment,
  OwnPost,
} from './records/content'
import type { Rows } from './records/page'

/** A like or a favourite of one's own. */
interface Mark {
  informationNo: string
  createUser: string
  notesName?: string
  /** The kind of what is liked. */
  labelType?: string
  app?: true
}

/** A browsing record */
export const getBrowsingHistory = endpoint<
  unknown,
  { browsingNo: string; appCode: string; createUser: string; [more: string]: unknown }
>('POST', OGM_URL + '/thirdpart/tEAppBrowsingHistory/save', 'any', {
  quiet: true,
})
/** The watch time of a video */
export const wikiInformationSaveVideo = endpoint(
  'POST',
  EVENT_URL + '/mobile/wikiInformation/saveVideo',
  'any',
  { quiet: true },
)
/** Content list, by page (also the search by title) */
export const getPageList = endpoint<
  Rows<ContentItem>,
  {
    pageNum: number
    pageSize: number
    isApp?: 1
    attachmentType?: string
    userAccount?: string
    title?: string
  }
>('POST', MOBILE_URL + '/wikiInformation/pageList', 'code')
/** Post content */
export const insertCommunityWiki = endpoint<string, NewPost>(
  'POST',
  MOBILE_URL + '/wikiInformation/insertCommunityWiki',
  'code',
)
/** Post a question */
export const insertCommunityQuestion = endpoint<string, NewQuestion>(
  'POST',
  MOBILE_URL + '/wikiInformation/insertCommunityQuestion',
  'code',
)
/** Answer a question */
export const questionsReply = endpoint<
  string,
  { informationNo: string; replyContent: string; problemCode: string }
>('POST', MOBILE_URL + '/wikiInformation/questionsReply', 'code')
/** Post a data package */
export const uploadPacZip = endpoint<string, NewPackage>(
  'POST',
  MOBILE_URL + '/wikiInformation/uploadPacZip',
  'code',
)
/** Record a view or a download of a data package */
export const clickOrDown = endpoint<
  unknown,
  { packageNo: string; /** "1" looked at, "2" downloaded. */ operateType: '1' | '2' }
>('GET', MOBILE_URL + '/wikiInformation/clickOrDown', 'any')
/** One data package by its number */
export const queryByPackNo = endpoint<ContentDetail, { packageNo: string }>(
  'GET',
  MOBILE_URL + '/wikiInformation/queryByPackNo',
  'code',
)
/** Knowledge categories (interest tags, first categories) */
export const searchCategoryList = endpoint<Category[], object>(
  'GET',
  ONSITE_URL + '/thirdpart/wiki/app-searchCategoryList',
  'code',
)
/** Keyword tags offered for a question or a problem report (`problemType`) */
export const getKeywordList = endpoint<Keyword[], { problemType: number }>(
  'POST',
  ONSITE_URL + '/thirdpart/wiki/keyword/search',
  'code',
)
/** Keep for later, or hand in, a question or a problem report */
export const insertInformation = endpoint<unknown, NewComplaint>(
  'POST',
  ONSITE_URL + '/thirdpart/wiki/insert-information',
  'code',
)
/** Page of the user's own questions with their states */
export const myQuestion = endpoint<
  Rows<ComplaintRow>,
  { domainName: string; pageNum: string; pageSize: string; problemType: string | number }
>('GET', ONSITE_URL + '/thirdpart/wiki/my-question', 'code')
/** One knowledge item (article, video, question) by `informationNo` */
export const getInformation = endpoint<
  ContentDetail | Complaint,
  { informationNo: string; domainName: string; app: true }
>('POST', ONSITE_URL + '/thirdpart/wiki/getInformation', 'code')
/** Click record of a knowledge item */
export const clickWikiDataNew = endpoint<unknown, { informationNo: string }>(
  'POST',
  MOBILE_URL + '/wikiInformation/clickWikiData',
  'any',
)
/** Page of comments of an item (`informationNo`, `pageNum`, `pageSize` 10) */
export const commentList = endpoint<
  /** `count`: also those that answer others. */
  Rows<Comment> & { count?: number },
  { informationNo: string; pageNum: number; pageSize: number }
>('POST', ONSITE_URL + '/thirdpart/wiki/search', 'code')
/** Add a comment or a reply */
export const addComment = endpoint<Comment, NewComment>(
  'POST',
  ONSITE_URL + '/thirdpart/wiki/comment',
  'code',
)
/** Search of knowledge items (type, category, keyword, page) */
export const searchList = endpoint<
  Rows<ContentItem>,
  { pageNum: number; pageSize: number; keyword?: string; informationType?: string; firstCategoryId?: string }
>('POST', ONSITE_URL + '/thirdpart/wiki/app-searchList', 'code')
/** Like an item (`informationNo`, `labelType`, `createUser`, `notesName`) */
export const favorite = endpoint<unknown, Mark>('POST', ONSITE_URL + '/thirdpart/wiki/zan-save', 'code')
/** Add an item to the user's favourites */
export const collect = endpoint<unknown, Mark>('POST', ONSITE_URL + '/thirdpart/wiki/save', 'code')
/** Withdraw a like */
export const cancelFavorite = endpoint<unknown, Mark>(
  'POST',
  ONSITE_URL + '/thirdpart/wiki/zan-update',
  'code',
)
/** Remove an item from the favourites */
export const cancelCollect = endpoint<unknown, Mark>('POST', ONSITE_URL + '/thirdpart/wiki/update', 'code')
/** History of operations on a question */
export const getOperation = endpoint<Handling[], { informationNo: string }>(
  'POST',
  ONSITE_URL + '/thirdpart/wiki/getOperation',
  'code',
)
/** Page of videos for the vertical video feed */
export const appVideoPage = endpoint<
  Rows<ContentDetail>,
  { informationNo: string; pageNum: number; pageSize: number }
>('POST', ONSITE_URL + '/thirdpart/wiki/appVideoPage', 'code')
/** Click record of a pushed item (`informationNo`) */
export const clickWikiPush = endpoint<unknown, { informationNo: string }>(
  'GET',
  MOBILE_URL + '/wikiInformation/clickWikiPush',
  'any',
)
/** The user's comments */
export const getMyComment = endpoint<
  Rows<OwnComment>,
  { pageNum: number; pageSize: number; keyword: string; searchType: string }
>('POST', MOBILE_URL + '/wikiInformation/getMyComment', 'code')
/** The user's favourites */
export const getMyCollection = endpoint<
  Rows<ContentItem | CollectedCourse>,
  { pageNum: number; pageSize: number; keyword: string; searchType: string }
>('POST', MOBILE_URL + '/wikiInformation/getMyCollection', 'code')
/** The user's posts */
export const getMyRelease = endpoint<
  Rows<OwnPost>,
  { pageNum: number; pageSize: number; keyword: string; searchType: string }
>('POST', MOBILE_URL + '/wikiInformation/getMyRelease', 'code')
/** Audit result of one post */
export const getWikiAuditResult = endpoint<
  AuditResult,
  { informationNo: string; searchType: string; replyId: number | string }
>('POST', MOBILE_URL + '/wikiInformation/getWikiAuditResult', 'code')
/** Take a post down */
export const wikiUpOrOut = endpoint<unknown, { informationNo: string; type: 0 | 1 }>(
  'GET',
  MOBILE_URL + '/wikiInformation/wikiUpOrOut',
  'code',
)
/** Delete a question or an answer */
export const delQuestionOrReply = endpoint<unknown, { informationNo: string; replyId: string }>(
  'GET',
  MOBILE_URL + '/wikiInformation/delQuestionOrReply',
  'code',
)
