import { endpoint } from './endpoint'
import { EVENT_URL, MOBILE_URL, RENZHENG_URL } from './env'
import type { CollectedCourse } from './records/content'
import type {
  AimedCertificate,
  CertificateDetail,
  CertificateDomain,
  CertificateItem,
  Course,
  CourseCategory,
  CourseItem,
  CoursePackage,
  CourseQuery,
  Exam,
  ExamAnalysis,
  ExamAnswers,
  ExamIntroduction,
  ExamLabel,
  ExamResult,
  HeldCertificate,
  LearnedCourse,
  LearnedExam,
  CourseResult,
  Learner,
  MustItem,
  RecordQuery,
  ValidCertificate,
  WeeklyExam,
} from './records/learning'
import type { ExamReminder } from './records/order'
import type { Rows } from './records/page'

/** An author's courses, by page */
export const getPersonalCoursePage = endpoint<
  Rows<CourseItem>,
  { pageNum: number; pageSize: number; id: string }
>('POST', MOBILE_URL + '/wikiInformation/getPersonalCoursePage', 'code')
/** Course categories */
export const getCourseCategory = endpoint<CourseCategory[], object>(
  'GET',
  MOBILE_URL + '/wikiInformation/getCourseCategory',
  'code',
)
/** The course list page's courses */
export const getCourseList = endpoint<CourseItem[], { categoryId?: string }>(
  'GET',
  MOBILE_URL + '/sm-person/getCourseList',
  'code',
)
/** Online courses of a place */
export const getOnlineCourse = endpoint<Rows<CourseItem>, { pageNum: number; pageSize: number }>(
  'POST',
  MOBILE_URL + '/wikiInformation/getOnlineCourse',
  'code',
)
/** Online courses of a place, second form (with category, keyword and circle) */
export const getOnlineCourseV2 = endpoint<Rows<CourseItem>, CourseQuery>(
  'POST',
  MOBILE_URL + '/wikiInformation/getOnlineCourseV2',
  'code',
)
/** Second-level courses, by page */
export const getNewCourseTwoPage = endpoint<Rows<CourseItem>, CourseQuery>(
  'POST',
  MOBILE_URL + '/wikiInformation/getNewCourseTwoPage',
  'code',
)
/** Paid featured courses, by page */
export const getBoutiquePayCourse = endpoint<Rows<CourseItem>, CourseQuery>(
  'POST',
  MOBILE_URL + '/wikiInformation/getPayCourseMore',
  'code',
)
/** The must-take list (course items and certificate items) */
export const getMustOrderCert = endpoint<MustItem[], object>(
  'POST',
  MOBILE_URL + '/wikiInformation/getMustOrderCert',
  'code',
)
/** A course package */
export const getCoursePacDetail = endpoint<CoursePackage, { courseReleaseId: string }>(
  'GET',
  MOBILE_URL + '/wikiInformation/getCoursePacDetail',
  'code',
)
/** Sign up for a course */
export const courseApply = endpoint<unknown, { courseReleaseId: string }>(
  'GET',
  MOBILE_URL + '/wikiInformation/courseApply',
  'code',
)
/** Whether the user is learning for the first time (the answer's `data`) */
export const checkFirstLearn = endpoint<boolean, object>(
  'GET',
  MOBILE_URL + '/wikiInformation/checkFirstLearn',
  'any',
)
/** Certificate domains */
export const getCertDomainList = endpoint<CertificateDomain[], object>(
  'GET',
  EVENT_URL + '/cert/certificate/getCertDomainList',
  'code',
)
/** Page of the certificates of a domain (`certDomainId`, `pageNo`, `pageSize`, `isApp` "1") */
export const certificatePage = endpoint<
  Rows<CertificateItem>,
  { certDomainId: string; pageNo: number; pageSize: number; isApp: string }
>('POST', RENZHENG_URL + '/certificate/page', 'status')
/** One certificate with its courses (`id`) */
export const certificateDetail = endpoint<CertificateDetail, { id: string }>(
  'GET',
  RENZHENG_URL + '/certificate/detail',
  'status',
)
/** A curriculum: certificate with its courses and exam (`id`) */
export const detailWithCourse = endpoint<CertificateDetail, { id: string }>(
  'GET',
  RENZHENG_URL + '/certificate/detailWithCourse',
  'status',
)
/** The certificates (capabilities) that a user can choose */
export const selectList = endpoint<AimedCertificate[], object>(
  'GET',
  RENZHENG_URL + '/certificate/selectList',
  'status',
)
/** Save the chosen certificates (`certificateIds`) */
export const selectSave = endpoint<unknown, { certificateIds: string[] }>(
  'POST',
  RENZHENG_URL + '/certificate/selectSave',
  'status',
)
/** The user's certificates */
export const minePageCertList = endpoint<CertificateItem[], object>(
  'GET',
  RENZHENG_URL + '/certificate/minePageCertList',
  'status',
)
/** The certificate list of a provider administrator (role kind "0" or "2"; other users get `minePageCertList`) */
export const minePageAdminCertList = endpoint<CertificateItem[], object>(
  'GET',
  RENZHENG_URL + '/certificate/minePageAdminCertList',
  'status',
)
/** All certificates of the administrator's engineers */
export const adminCertAll = endpoint<HeldCertificate[], object>(
  'GET',
  RENZHENG_URL + '/certificate/adminCertAll',
  'status',
)
/** Page of the administrator's engineers' certificates */
export const adminCertPage = endpoint<
  Rows<HeldCertificate>,
  { pageNo: number; pageSize: number; keyword: string }
>('POST', RENZHENG_URL + '/certificate/adminCertPage', 'status')
/** One engineer certificate (`certificateId`) */
export const engineerCertInfo = endpoint<HeldCertificate, { certificateId: string; engineerId?: string }>(
  'GET',
  RENZHENG_URL + '/certificate/engineerCertInfo',
  'status',
)
/** The user's valid certificates */
export const validList = endpoint<ValidCertificate[], object>(
  'GET',
  RENZHENG_URL + '/certificate/validList',
  'status',
)
/** Number of basic certificates not yet passed */
export const countNotPassBasicCert = endpoint<number, object>(
  'GET',
  RENZHENG_URL + '/certificate/countNotPassBasicCert',
  'status',
  { quiet: true },
)
/** Page of the user's favourite courses */
export const collectPage = endpoint<Rows<CollectedCourse>, { pageNo: number; pageSize: number }>(
  'POST',
  RENZHENG_URL + '/course/collectPage',
  'status',
)
/** One course with its attachments and exam (`id`) */
export const courseDetail = endpoint<Course, { id: string; courseReleaseId?: string }>(
  'GET',
  RENZHENG_URL + '/course/detail',
  'status',
)
/** Like or favourite a course, or withdraw it (`courseId`, `actionType` 1 like or 2 favourite, `actionState` 1 or 0) */
export const changeActionState = endpoint<
  unknown,
  { courseId: string; actionType: 1 | 2; actionState: 0 | 1 }
>('POST', RENZHENG_URL + '/course/changeActionState', 'status')
/** Add learning time to a course attachment (`learnTime`, `attachId`) */
export const addAttachLearnTime = endpoint<unknown, { attachId: string; learnTime: number }>(
  'POST',
  RENZHENG_URL + '/course/addAttachLearnTime',
  'any',
)
/** Exam introduction with the user's state and records (`examId`) */
export const prepareExam = endpoint<ExamIntroduction, { examId: string }>(
  'POST',
  RENZHENG_URL + '/exam/prepare',
  'status',
)
/** Start an exam and get its questions (`examId`) */
export const startExam = endpoint<Exam, { examId: string }>('POST', RENZHENG_URL + '/exam/start', 'status')
/** Hand in the answers; the answer carries the exam record's id */
export const submitExam = endpoint<{ engineerExamRecordId: string }, ExamAnswers>(
  'POST',
  RENZHENG_URL + '/exam/submit',
  'status',
)
/** Result of an exam record (`engineerExamRecordId`) */
export const examResultInfo = endpoint<ExamResult, { engineerExamRecordId: string }>(
  'GET',
  RENZHENG_URL + '/exam/examResultInfo',
  'status',
)
/** Answer analysis of an exam (`examId`, `userId`) */
export const examAnalysis = endpoint<ExamAnalysis, { examId: string; userId: string }>(
  'POST',
  RENZHENG_URL + '/exam/examAnalysis',
  'status',
)
/** List of the weekly exams */
export const getexamList = endpoint<Rows<WeeklyExam>, { pageNum: number; pageSize: number }>(
  'POST',
  MOBILE_URL + '/weekly/exam/list',
  'code',
)
/** The user's exam label */
export const getexamLabel = endpoint<ExamLabel, object>('GET', MOBILE_URL + '/weekly/exam/label', 'code')
/** The user's exam records */
export const getdetailList = endpoint<Rows<WeeklyExam>, { pageNum: number; pageSize: number }>(
  'POST',
  MOBILE_URL + '/weekly/exam/detail/list',
  'code',
)
/** Whether to remind the user of an exam (`isRemind`, `remindCode`, `releaseId`) */
export const recordCheck = endpoint<ExamReminder, { userAccount: string }>(
  'POST',
  MOBILE_URL + '/weekly/exam/record/check',
  'code',
)
/** Learning records of the user's team, by page */
export const getTeamLearnPage = endpoint<
  { list: Learner[]; total: number },
  { pageNum: number; pageSize: number; keyword: string }
>('POST', MOBILE_URL + '/wikiInformation/getTeamLearnPage', 'code')
/** The user's courses */
export const getMyCoursePage = endpoint<Rows<LearnedCourse>, RecordQuery>(
  'POST',
  MOBILE_URL + '/wikiInformation/getMyCoursePage',
  'code',
)
/** The user's exams */
export const getMyExamPage = endpoint<Rows<LearnedExam>, RecordQuery>(
  'POST',
  MOBILE_URL + '/wikiInformation/getMyExamPage',
  'code',
)
/** How far the people of a provider are with a course, and what they scored in its exam */
export const getCourseGradePage = endpoint<
  Rows<CourseResult>,
  { pageNum: number; pageSize: number; courseName: string }
>('POST', MOBILE_URL + '/wikiInformation/getCourseGradePage', 'code')
