import type { Pages } from '@/platform/pages'

export default {
  'pages/page/suborder/projectManage/projectDetail': () => import('./pages/ProjectDetail.vue'),
  'pages/page/suborder/projectServiceOrder/projectServiceOrderDetail': () =>
    import('./pages/OfferedProject.vue'),
  'pages/page/suborder/projectServiceOrder/appointPjManage': () => import('./pages/AppointManager.vue'),
  'pages/page/suborder/projectServiceOrder/choosePjManage': () => import('./pages/ChooseManager.vue'),
} satisfies Pages
