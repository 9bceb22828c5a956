/*
 * Maps the page paths of this feature to functions that import their components. An import runs
 * when its function is called, so listing a page here doesn't load its code. Some of these paths
 * are also keys of `PageQueries` in the feature's declarations, which type what a page receives,
 * so a path that is renamed here has to be renamed there, too.
 */
import type { Pages } from '@/platform/pages'

/**
 * `satisfies` checks the entries against `Pages` while the export keeps its own exact type.
 */
export default {
  'pages/page/personal/wallet/wallet': () => import('./pages/Wallet.vue'),
  'pages/page/personal/wallet/allDetail': () => import('./pages/AmountRecords.vue'),
  'pages/page/personal/wallet/investDetail': () => import('./pages/WithdrawalDetail.vue'),
  'pages/page/personal/wallet/bindCard': () => import('./pages/BindCard.vue'),
  'pages/page/personal/deposit/deposit': () => import('./pages/Deposit.vue'),
  'pages/page/personal/deposit/pay': () => import('./pages/PayDeposit.vue'),
  'pages/page/personal/deposit/history': () => import('./pages/DepositHistory.vue'),
  'pages/page/personal/integrate/integrate': () => import('./pages/Points.vue'),
  'pages/page/personal/integrate/integrateWeekDetail': () => import('./pages/WeeklyReport.vue'),
  'pages/page/personal/integrate/integrateRules': () => import('./pages/PointsRules.vue'),
  'pages/page/personal/integrate/deductDetail': () => import('./pages/Deductions.vue'),
  'pages/page/personal/gradeCenter/adminCenter': () => import('./pages/ProviderGrade.vue'),
  'pages/page/personal/gradeCenter/engineerCenter': () => import('./pages/EngineerGrade.vue'),
  'pages/page/personal/gradeCenter/integralDetail': () => import('./pages/GradePoints.vue'),
  'pages/page/personal/gradeCenter/integralRules': () => import('./pages/GradeRules.vue'),
  'pages/page/personal/myFunctions/score/index': () => import('./pages/CourseResults.vue'),
  'pages/page/personal/myFunctions/serviceQualityRating/index': () => import('./pages/QualityRating.vue'),
} satisfies Pages
