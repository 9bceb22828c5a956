import { endpoint } from './endpoint'
import type { AdNotice } from './records/community'
import type { Complaint, ComplaintRow, Handling, Keyword, NewComplaint } from './records/complaint'
import type {
  Category,
  CollectedCourse,
  Comment,
  ContentDetail,
  ContentItem,
  NewComment,
} from './records/content'
import type { Rows } from './records/page'
import { MOBILE_URL } from './env'
import type {
  AimedCertificate,
  CertificateDetail,
  CertificateItem,
  Course,
  Exam,
  ExamAnalysis,
  ExamAnswers,
  ExamIntroduction,
  ExamResult,
  HeldCertificate,
  ValidCertificate,
} from './records/learning'
import * as knowledgeKeys from './registry/knowledge'

/** A like or a favourite of one's own. */
interface Mark {
  informationNo: string
  createUser: string
  notesName?: string
  /** The kind of what is liked. */
  labelType?: string
  app?: true
}

/** Knowledge categories (interest tags, first categories) */
export const searchCategoryList = /* @__PURE__ */ endpoint<Category[], object>(
  'GET',
  knowledgeKeys.searchCategoryList,
  'code',
)
/** Keyword tags offered for a question or a problem report (`problemType`) */
export const getKeywordList = /* @__PURE__ */ endpoint<Keyword[], { problemType: number }>(
  'POST',
  knowledgeKeys.getKeywordList,
  'code',
)
/** Keep for later, or hand in, a question or a problem report */
export const insertInformation = /* @__PURE__ */ endpoint<unknown, NewComplaint>(
  'POST',
  knowledgeKeys.insertInformation,
  'code',
)
/** Page of the user's own questions with their states */
export const myQuestion = /* @__PURE__ */ endpoint<
  Rows<ComplaintRow>,
  { domainName: string; pageNum: string; pageSize: string; problemType: string | number }
>('GET', knowledgeKeys.myQuestion, 'code')
/** One knowledge item (article, video, question) by `informationNo` */
export const getInformation = /* @__PURE__ */ endpoint<
  ContentDetail | Complaint,
  { informationNo: string; domainName: string; app: true }
>('POST', knowledgeKeys.getInformation, 'code')
/** Click record of a knowledge item */
export const clickWikiDataNew = /* @__PURE__ */ endpoint<unknown, { informationNo: string }>(
  'POST',
  MOBILE_URL + '/wikiInformation/clickWikiData',
  'any',
)
/** Page of comments of an item (`informationNo`, `pageNum`, `pageSize` 10) */
export const commentList = /* @__PURE__ */ endpoint<
  Rows<Comment>,
  { informationNo: string; pageNum: number; pageSize: number }
>('POST', knowledgeKeys.commentList, 'code')
/** Add a comment or a reply */
export const addComment = /* @__PURE__ */ endpoint<Comment, NewComment>(
  'POST',
  knowledgeKeys.addComment,
  'code',
)
/** Search of knowledge items (type, category, keyword, page) */
export const searchList = /* @__PURE__ */ endpoint<
  Rows<ContentItem>,
  { pageNum: number; pageSize: number; keyword?: string; informationType?: string; firstCategoryId?: string }
>('POST', knowledgeKeys.searchList, 'code')
/** Like an item (`informationNo`, `labelType`, `createUser`, `notesName`) */
export const favorite = /* @__PURE__ */ endpoint<unknown, Mark>('POST', knowledgeKeys.favorite, 'code')
/** Add an item to the user's favourites */
export const collect = /* @__PURE__ */ endpoint<unknown, Mark>('POST', knowledgeKeys.collect, 'code')
/** Withdraw a like */
export const cancelFavorite = /* @__PURE__ */ endpoint<unknown, Mark>(
  'POST',
  knowledgeKeys.cancelFavorite,
  'code',
)
/** Remove an item from the favourites */
export const cancelCollect = /* @__PURE__ */ endpoint<unknown, Mark>(
  'POST',
  knowledgeKeys.cancelCollect,
  'code',
)
/** History of operations on a question */
export const getOperation = /* @__PURE__ */ endpoint<Handling[], { informationNo: string }>(
  'POST',
  knowledgeKeys.getOperation,
  'code',
)
/** Page of videos for the vertical video feed */
export const appVideoPage = /* @__PURE__ */ endpoint<
  Rows<ContentDetail>,
  { informationNo: string; pageNum: number; pageSize: number }
>('POST', knowledgeKeys.appVideoPage, 'code')
/** The advertisement notice of the community and course tabs */
export const getAdNotice = /* @__PURE__ */ endpoint<AdNotice | null, object>(
  'GET',
  knowledgeKeys.getAdNotice,
  'code',
)
/** Mark the advertisement notice as read (`adCode`) */
export const readAdNotice = /* @__PURE__ */ endpoint<unknown, { adCode: string }>(
  'GET',
  knowledgeKeys.readAdNotice,
  'code',
)
/** Click record of a pushed item (`informationNo`) */
export const clickWikiPush = /* @__PURE__ */ endpoint<unknown, { informationNo: string }>(
  'GET',
  knowledgeKeys.clickWikiPush,
  'any',
)
/** Page of the certificates of a domain (`certDomainId`, `pageNo`, `pageSize`, `isApp` "1") */
export const certificatePage = /* @__PURE__ */ endpoint<
  Rows<CertificateItem>,
  { certDomainId: string; pageNo: number; pageSize: number; isApp: string }
>('POST', knowledgeKeys.certificatePage, 'status')
/** One certificate with its courses (`id`) */
export const certificateDetail = /* @__PURE__ */ endpoint<CertificateDetail, { id: string }>(
  'GET',
  knowledgeKeys.certificateDetail,
  'status',
)
/** A curriculum: certificate with its courses and exam (`id`) */
export const detailWithCourse = /* @__PURE__ */ endpoint<CertificateDetail, { id: string }>(
  'GET',
  knowledgeKeys.detailWithCourse,
  'status',
)
/** The certificates (capabilities) that a user can choose */
export const selectList = /* @__PURE__ */ endpoint<AimedCertificate[], object>(
  'GET',
  knowledgeKeys.selectList,
  'status',
)
/** Save the chosen certificates (`certificateIds`) */
export const selectSave = /* @__PURE__ */ endpoint<unknown, { certificateIds: string[] }>(
  'POST',
  knowledgeKeys.selectSave,
  'status',
)
/** The user's certificates */
export const minePageCertList = /* @__PURE__ */ endpoint<CertificateItem[], object>(
  'GET',
  knowledgeKeys.minePageCertList,
  'status',
)
/** The certificate list of a provider administrator (role kind "0" or "2"; other users get `minePageCertList`) */
export const minePageAdminCertList = /* @__PURE__ */ endpoint<CertificateItem[], object>(
  'GET',
  knowledgeKeys.minePageAdminCertList,
  'status',
)
/** All certificates of the administrator's engineers */
export const adminCertAll = /* @__PURE__ */ endpoint<HeldCertificate[], object>(
  'GET',
  knowledgeKeys.adminCertAll,
  'status',
)
/** Page of the administrator's engineers' certificates */
export const adminCertPage = /* @__PURE__ */ endpoint<
  Rows<HeldCertificate>,
  { pageNo: number; pageSize: number; keyword: string }
>('POST', knowledgeKeys.adminCertPage, 'status')
/** One engineer certificate (`certificateId`) */
export const engineerCertInfo = /* @__PURE__ */ endpoint<
  HeldCertificate,
  { certificateId: string; engineerId?: string }
>('GET', knowledgeKeys.engineerCertInfo, 'status')
/** The user's valid certificates */
export const validList = /* @__PURE__ */ endpoint<ValidCertificate[]>(
  'GET',
  knowledgeKeys.validList,
  'status',
)
/** Number of basic certificates not yet passed */
export const countNotPassBasicCert = /* @__PURE__ */ endpoint<number, object>(
  'GET',
  knowledgeKeys.countNotPassBasicCert,
  'status',
)
/** Page of the user's favourite courses */
export const collectPage = /* @__PURE__ */ endpoint<
  Rows<CollectedCourse>,
  { pageNo: number; pageSize: number }
>('POST', knowledgeKeys.collectPage, 'status')
/** One course with its attachments and exam (`id`) */
export const courseDetail = /* @__PURE__ */ endpoint<Course, { id: string; courseReleaseId?: string }>(
  'GET',
  knowledgeKeys.courseDetail,
  'status',
)
/** Like or favourite a course, or withdraw it (`courseId`, `actionType` 1 like or 2 favourite, `actionState` 1 or 0) */
export const changeActionState = /* @__PURE__ */ endpoint<
  unknown,
  { courseId: string; actionType: 1 | 2; actionState: 0 | 1 }
>('POST', knowledgeKeys.changeActionState, 'status')
/** Add learning time to a course attachment (`learnTime`, `attachId`) */
export const addAttachLearnTime = /* @__PURE__ */ endpoint<unknown, { attachId: string; learnTime: number }>(
  'POST',
  knowledgeKeys.addAttachLearnTime,
  'any',
)
/** Exam introduction with the user's state and records (`examId`) */
export const prepareExam = /* @__PURE__ */ endpoint<ExamIntroduction, { examId: string }>(
  'POST',
  knowledgeKeys.prepareExam,
  'status',
)
/** Start an exam and get its questions (`examId`) */
export const startExam = /* @__PURE__ */ endpoint<Exam, { examId: string }>(
  'POST',
  knowledgeKeys.startExam,
  'status',
)
/** Hand in the answers; the answer carries the exam record's id */
export const submitExam = /* @__PURE__ */ endpoint<{ engineerExamRecordId: string }, ExamAnswers>(
  'POST',
  knowledgeKeys.submitExam,
  'status',
)
/** Result of an exam record (`engineerExamRecordId`) */
export const examResultInfo = /* @__PURE__ */ endpoint<ExamResult, { engineerExamRecordId: string }>(
  'GET',
  knowledgeKeys.examResultInfo,
  'status',
)
/** Answer analysis of an exam (`examId`, `userId`) */
export const examAnalysis = /* @__PURE__ */ endpoint<ExamAnalysis, { examId: string; userId: string }>(
  'POST',
  knowledgeKeys.examAnalysis,
  'status',
)
/** Read one of the user's switches (`userAccount`, `powerCode`) */
export const getPowerState = /* @__PURE__ */ endpoint('GET', knowledgeKeys.getPowerState, 'status')
/** Set one of the user's switches (`userAccount`, `powerCode`, `powerState`) */
export const setPowerState = /* @__PURE__ */ endpoint('POST', knowledgeKeys.setPowerState, 'status')
