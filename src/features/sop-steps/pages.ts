import type { Pages } from '@/platform/pages'

const work = () => import('./pages/WorkStep.vue')
const review = () => import('./pages/ReviewPage.vue')

export default {
  'pages/page/suborder/serviceManagement/serviceSop': () => import('./pages/ReadStep.vue'),
  'pages/page/suborder/serviceManagement/serviceSopSS': work,
  'pages/page/suborder/serviceManagement/serviceSopYS': () => import('./pages/CheckStep.vue'),
  'pages/page/suborder/serviceManagement/serviceSopZG': work,
  'pages/page/suborder/serviceManagement/subOrderSop': review,
  'pages/page/suborder/serviceManagement/subOrderSopSS': review,
  'pages/page/suborder/serviceManagement/subOrderSopYS': review,
  'pages/page/suborder/serviceManagement/subOrderSopZG': review,
  'pages/page/suborder/serviceManagement/rectification/recitifyData': () =>
    import('./pages/ImprovedPage.vue'),
} satisfies Pages
