/*
 * Maps the paths of the learning pages to loaders, each of which imports its component when
 * called. Some components serve two paths: `CertificateList.vue` stands behind both certificate
 * lists, and `CourseDetail.vue` behind `courseDetail` and `videoPage`, so a change to either must
 * suit both.
 */
import type { Pages } from '@/platform/pages'

/**
 * `satisfies` checks the entries against `Pages` but keeps the exact keys in the exported type.
 */
export default {
  'pages/page/ecologicalCommunity/moreCourseList': () => import('./pages/CourseList.vue'),
  'pages/page/ecologicalCommunity/moreCertList': () => import('./pages/CertificateList.vue'),
  'pages/page/knowledge/abilityBelieve': () => import('./pages/CertificateList.vue'),
  'pages/page/ecologicalCommunity/courseIntroduce': () => import('./pages/CourseIntroduce.vue'),
  'pages/page/ecologicalCommunity/courseOffline': () => import('./pages/CourseOffline.vue'),
  'pages/page/ecologicalCommunity/courseDetail': () => import('./pages/CourseDetail.vue'),
  'pages/page/knowledge/videoPage': () => import('./pages/CourseDetail.vue'),
  'pages/page/knowledge/introExamination': () => import('./pages/ExamIntroduction.vue'),
  'pages/page/knowledge/examinationDetail': () => import('./pages/Exam.vue'),
  'pages/page/knowledge/examinationResult': () => import('./pages/ExamResult.vue'),
  'pages/page/knowledge/examResultDetail': () => import('./pages/ExamAnswers.vue'),
  'pages/page/ecologicalCommunity/courseListNew': () => import('./pages/LearningTab.vue'),
  'pages/page/personal/myFunctions/myCourse/index': () => import('./pages/LearningRecord.vue'),
} satisfies Pages
