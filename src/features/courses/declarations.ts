import type { Spent } from './learning'

interface CourseKey {
  courseReleaseId?: string
  /** The id of the course. A release can have several. */
  id: string
  isPac?: string
}

declare module '@/platform/events' {
  interface AppEvents {
    /** The introduction of an exam was closed: the state of the exam may have changed. */
    refreshCourseStatus: void
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** `type` "pay": only the courses of special topics. */
    'pages/page/ecologicalCommunity/moreCourseList': { categoryId?: string; type?: string }
    'pages/page/ecologicalCommunity/moreCertList': { certDomainId?: string }
    'pages/page/ecologicalCommunity/courseIntroduce': { courseReleaseId: string }
    'pages/page/ecologicalCommunity/courseOffline': { courseReleaseId: string }
    'pages/page/ecologicalCommunity/courseDetail': CourseKey
    'pages/page/knowledge/videoPage': CourseKey
    /** An exam, by its id. */
    'pages/page/knowledge/introExamination': { id: string }
    'pages/page/knowledge/examinationDetail': { id: string }
    'pages/page/knowledge/examinationResult': { engineerExamRecordId: string }
    /** The answers of a user; without `userId` the user's own. */
    'pages/page/knowledge/examResultDetail': { examId: string; userId?: string }
    /** The courses of an engineer; without `engineerId` the user's own. */
    'pages/page/personal/myFunctions/myCourse/index': { engineerId?: string; name?: string }
    /** One of the maker's certificates, by its id. */
    'pages/page/knowledge/curriculumDetail': { id: string }
    'pages/page/knowledge/curriculum': { id: string }
    /** A certificate that somebody has earned. */
    'pages/page/knowledge/certificate': { certificateId: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** Learning time that the server doesn't have yet, by user and file. */
    unsentLearning: Record<string, Record<string, Spent>>
    /** The position in seconds at which a user left a video, by user and file. */
    filmPlaces: Record<string, Record<string, number>>
  }
}
