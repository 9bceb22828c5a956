/*
 * Maps the addresses of the resident engineers' pages to their components. Each entry is a
 * function, so a component's code is fetched when its page is first needed and not with this map.
 * The home page is registered separately, in `boot.ts`.
 */
import type { Pages } from '@/platform/pages'

/**
 * `satisfies` checks the map against `Pages` but keeps the exact addresses in its type. The
 * spelling of a key matters: `probleDetails`, for example, stands the same way in
 * `declarations.ts`, where its query is typed.
 */
export default {
  'pages/page/onSite/serviceLog/serviceLog': () => import('./pages/ServiceLog.vue'),
  'pages/page/onSite/serviceLog/addServiceLog': () => import('./pages/AddServiceLog.vue'),
  'pages/page/onSite/problemManagement/problemManagement': () => import('./pages/Problems.vue'),
  'pages/page/onSite/problemManagement/createProble': () => import('./pages/AddProblem.vue'),
  'pages/page/onSite/problemManagement/probleDetails': () => import('./pages/ProblemDetail.vue'),
  'pages/page/onSite/projectService/zcTasks': () => import('./pages/Tasks.vue'),
  'pages/page/onSite/projectService/zcTaskDetail': () => import('./pages/TaskDetail.vue'),
  'pages/page/onSite/projectService/zcTaskFeed': () => import('./pages/TaskFeedback.vue'),
  'pages/page/onSite/projectService/zcFileDown': () => import('./pages/TaskFiles.vue'),
  'pages/page/onSite/projectService/serviceStatistic': () => import('./pages/Attendance.vue'),
  'pages/page/onSite/projectService/addLeave': () => import('./pages/Apply.vue'),
  'pages/page/onSite/projectService/chooseBBTime': () => import('./pages/ChooseTimes.vue'),
  'pages/page/onSite/projectService/leaveRecord': () => import('./pages/LeaveRecords.vue'),
  'pages/page/onSite/projectService/abnormalRecord': () => import('./pages/ExceptionRecords.vue'),
  'pages/page/onSite/projectService/reportedToApplicationInfo': () => import('./pages/Application.vue'),
  'pages/page/onSite/projectService/jxList': () => import('./pages/Assessments.vue'),
  'pages/page/onSite/projectService/jxListDetail': () => import('./pages/AssessmentDetail.vue'),
} satisfies Pages
