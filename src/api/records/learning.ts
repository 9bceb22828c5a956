import type { Author } from './content'

/** Courses, exams and certificates, and the user's progress. */

/** The progress of a course: `learnState`. */
export const LEARN = { toBegin: '2', begun: '0', done: '1' } as const
export type LearnState = (typeof LEARN)[keyof typeof LEARN]

/** The result of an exam; only a weekly one can be missed. */
export const EXAM = { open: '1', failed: '3', passed: '4', missed: '5' } as const
type WeeklyState = (typeof EXAM)[keyof typeof EXAM]

/** The states of a certificate. */
export const CERTIFICATE = { toBegin: '0', begun: '1', held: '2', over: '3' } as const
type CertificateState = (typeof CERTIFICATE)[keyof typeof CERTIFICATE]

/** Where a course takes place: `courseType`. */
export const COURSE = { onPhone: '1', atPlace: '2' } as const

/** The kinds of lesson: `attachType`. */
export const LESSON = { film: '1', paper: '2' } as const
export type LessonKind = (typeof LESSON)[keyof typeof LESSON]

/** The kinds of question: `questionType`. */
export const QUESTION = { one: '1', several: '2', rightOrWrong: '3' } as const

// ---- Courses ----

/** A course package in any list: several courses with an exam at their end, or a day at a place. */
export interface CourseItem {
  courseReleaseId: string
  /** Its first course. */
  courseId: string
  /** "1": there are several courses in it. */
  isPac: '0' | '1'
  courseName: string
  /** The code of its cover. */
  courseImg: string
  /** Holds "1" for a special topic, "2" for a new one. */
  courseLevel: string
  courseType: (typeof COURSE)[keyof typeof COURSE]
  learnState: LearnState
  authorList: Author[]
  courseNum: number
  /** The number of learners. */
  learnNum: number
  /** Of one held at a place: "yyyy-MM-dd HH:mm:ss". */
  beginTime: string
  address: string
  /** When it is over, as a day at a place or the exam of a week; empty without an end. */
  endTime: string
  /** "1": the reader has signed up. */
  isApply: '0' | '1'
}

export interface CourseCategory {
  categoryId: string
  categoryName: string
  children: { categoryId: string; categoryName: string }[]
}

/** One page of courses; empty texts stand for all. */
export interface CourseQuery {
  pageNum: number
  pageSize: number
  categoryId?: string
  keyword?: string
  circleNo?: string
}

/** A required course ("1") or certificate ("2"). */
export interface MustItem {
  itemType: '1' | '2'
  /** The certificate's, or the `courseReleaseId`. */
  id: string
  courseReleaseId: string
  name: string
  /** The code of its cover. */
  img: string
  /** Until when; empty without an end. */
  endTime: string
  /** 0 to 100. */
  progress: number
  /** The next step, in a few words. */
  stateName: string
}

/** A course package with all its details. */
export interface CoursePackage extends CourseItem {
  /** HTML. */
  introduction: string
  courseList: CourseOfPackage[]
  exam: ExamState | null
  /** The certificate for passing its exam. */
  certificateName: string
  /** Until when one can sign up. */
  applyEndTime: string
  /** The number of seats, and of those that are taken. */
  quota: number
  applyNum: number
  /** The circle that it belongs to. */
  circleList: { circleNo: string; circleName: string }[]
  /** False: only members of its circle learn it. */
  readable: boolean
}

export interface CourseOfPackage {
  courseId: string
  courseName: string
  learnState: LearnState
  /** Seconds that it takes, and how many of them the reader has learned. */
  duration: number
  learnTime: number
}

/** One course with its films and documents. */
export interface Course {
  id: string
  courseReleaseId: string
  isPac: '0' | '1'
  courseName: string
  courseImg: string
  introduction: string
  learnState: LearnState
  authorList: Author[]
  attachList: CourseFile[]
  exam: ExamState | null
  /** "1": by the reader. */
  isZan: '0' | '1'
  isCollect: '0' | '1'
  zanNumber: number
  collectNumber: number
}

export interface CourseFile {
  attachId: string
  attachType: LessonKind
  attachName: string
  attachCode: string
  /** Seconds that it takes, and how many of them the reader has learned. */
  duration: number
  learnTime: number
}

// ---- Exams ----

/** The state of an exam for the reader. */
export interface ExamState {
  examId: string
  examName: string
  state: Exclude<WeeklyState, typeof EXAM.missed>
  /** Tries that are left. */
  availableCount: number
  ableToExam: boolean
  /** Why it can't be taken now. */
  unableToExamReason: string
  /** All tries are used up, and only the maker can give another. */
  mayAskForMore: boolean
}

/** The introduction to an exam. */
export interface ExamIntroduction extends ExamState {
  courseReleaseId: string
  questionNum: number
  totalScore: number
  passScore: number
  /** HTML. */
  introduction: string
  /** Earlier tries, the newest first. */
  recordList: ExamRecord[]
}

export interface ExamRecord {
  engineerExamRecordId: string
  submitTime: string
  score: number
  /** "已通过" or "未通过". */
  stateName: string
}

export interface Question {
  questionId: string
  questionType: (typeof QUESTION)[keyof typeof QUESTION]
  title: string
  score: number
  optionList: { optionId: string; optionName: string }[]
}

export interface Exam {
  examId: string
  examName: string
  questionList: Question[]
}

export interface ExamAnswers {
  examId: string
  /** The ids of what was chosen, joined by ",". */
  answerList: { questionId: string; answer: string }[]
}

export interface ExamResult extends ExamRecord {
  examId: string
  examName: string
  courseReleaseId: string
  totalScore: number
  passScore: number
  questionNum: number
  rightNum: number
  availableCount: number
  /** Nobody can take it again and use what he would read there. */
  showsAnswers: boolean
  /** The certificate that came with it. */
  certificateName: string
}

/** An exam with the user's and the right answers, after it was submitted. */
export interface ExamAnalysis {
  examName: string
  questionList: (Question & { answer: string; rightAnswer: string; isRight: boolean; analysis: string })[]
}

/** An exam of a week. */
export interface WeeklyExam {
  courseReleaseId: string
  courseName: string
  beginTime: string
  endTime: string
  state: WeeklyState
  stateName: string
  /** The best result; empty without one. */
  score: string
}

/** The user's results in the weekly exams. */
export interface ExamLabel {
  label: string
  examNum: number
  passNum: number
}

// ---- Learning records ----

/** A query for learning records: the user's own without `engineerId`. */
export interface RecordQuery {
  pageNum: number
  pageSize: number
  keyword: string
  courseLevel: string
  circleNo: string
  searchType: string
  /** "1" courses, "2" what leads to a certificate. */
  examType: string
  engineerId: string
}

interface RecordAuthor {
  /** The code of his picture. */
  avatar: string
  notesName: string
}

export interface LearnedCourse {
  courseReleaseId: string
  courseName: string
  courseImg: string
  courseLevel: string
  learnState: LearnState
  userItem: RecordAuthor | null
  courseType: CourseItem['courseType']
  endTime: string
  isApply: CourseItem['isApply']
}

export interface LearnedExam extends ExamState {
  courseReleaseId: string
  courseName: string
  coverImgFileUnid: string
  userItem: RecordAuthor | null
}

// ---- Certificates ----

export interface CertificateDomain {
  certDomainId: string
  certDomainName: string
}

/** A certificate, with the reader's progress. */
export interface CertificateItem {
  id: string
  certificateName: string
  certDomainId: string
  /** "1": whoever works for the maker needs it. */
  isBasic: '0' | '1'
  /** The code of its cover. */
  certificateImg: string
  state: CertificateState
  /** Until when it is held; empty without one. */
  validTime: string
  courseReleaseId: string
  courseNum: number
  /** The number of people who hold it. */
  holderNum: number
  /** The reader's own, as `certificateId`; empty without one. */
  engineerCertId: string
}

export interface CertificateDetail extends CertificateItem {
  introduction: string
  /** The validity in months; 0 without an end. */
  validMonths: number
  courseList: CourseOfPackage[]
  exam: ExamState | null
}

/** A certificate that can be chosen as an aim. */
export interface AimedCertificate {
  id: string
  certificateName: string
  certDomainName: string
  /** "1": chosen. */
  isSelect: '0' | '1'
}

/** A certificate that somebody holds. */
export interface HeldCertificate {
  certificateId: string
  certificateName: string
  certificateCode: string
  engineerId: string
  engineerName: string
  getTime: string
  /** "yyyy-MM-dd", or empty for one without an end. */
  validTime: string
  state: typeof CERTIFICATE.held | typeof CERTIFICATE.over
}

// ---- Progress of a provider's engineers ----

/** An engineer of a provider, with his progress. */
export interface Learner {
  engineerId: string
  name: string
  /** The code of his picture. */
  avatar: string
  /** Courses that he has begun, and how many of them he has finished. */
  courseNum: number
  finishNum: number
  /** Exams that he has passed, and those still open. */
  passNum: number
  waitNum: number
}

/** An engineer's result in a course. */
export interface CourseResult {
  courseName: string
  /** The code of his picture. */
  avatar: string
  name: string
  /** Per cent, without the sign. */
  learnRate: number
  /** The best result; empty without an exam. */
  examGrade: number | string
}

/** A certificate of the maker's that the user holds. */
export interface ValidCertificate {
  id: string
  certificateName: string
  /** "yyyy-MM-dd", or empty for one without an end. */
  validTime: string
}
