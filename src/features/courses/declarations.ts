import type { Spent } from './learning'

interface CourseKey {
  courseReleaseId?: string
  /** The course, of which a release may have several. */
  id: string
  isPac?: string
}

declare module '@/platform/events' {
  interface AppEvents {
    /** An exam's introduction was left: what depends on the exam may look different now. */
    refreshCourseStatus: void
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** `type` "pay": only those for a special topic. */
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
    /** Whose answers: one's own without `userId`. */
    'pages/page/knowledge/examResultDetail': { examId: string; userId?: string }
    /** Without `engineerId` one's own. */
    'pages/page/personal/myFunctions/myCourse/index': { engineerId?: string; name?: string }
    /** A certificate of the maker's, by its id. */
    'pages/page/knowledge/curriculumDetail': { id: string }
    'pages/page/knowledge/curriculum': { id: string }
    /** One that somebody holds. */
    'pages/page/knowledge/certificate': { certificateId: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** Of each user, by file: what he has learned and the server doesn't know yet. */
    unsentLearning: Record<string, Record<string, Spent>>
    /** Of each user, by file: the second at which he left a film. */
    filmPlaces: Record<string, Record<string, number>>
  }
}
