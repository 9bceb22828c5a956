/*
 * Maps page addresses to functions that import their components. Each import runs when its
 * function is called, so a page's code needn't load before then. The keys are the addresses that
 * other code passes to `open` and under which the queries and results of pages are declared.
 */
import type { Pages } from '@/platform/pages'

/**
 * An address must stay the same here, in the declarations and in the calls that open it, odd
 * spellings such as `eidtconfirmVisitTime` included; the component's file name can differ from it.
 * `satisfies` checks the map against `Pages` but keeps the exact keys in its type.
 */
export default {
  'pages/page/suborder/serviceManagement/serviceManagement': () => import('./pages/ServiceOrders.vue'),
  'pages/page/suborder/serviceManagement/newServiceManagement': () =>
    import('./pages/ServiceOrdersByState.vue'),
  'pages/page/suborder/list/searchSevceList': () => import('./pages/SearchServiceOrders.vue'),
  'pages/page/suborder/list/searchOrderlist': () => import('./pages/SearchWorkOrders.vue'),
  'pages/page/suborder/list/engineerHelop': () => import('./pages/SelectHelpers.vue'),
  'pages/page/suborder/serviceManagement/dispatch': () => import('./pages/Dispatch.vue'),
  'pages/page/suborder/serviceManagement/selectOperatior': () => import('./pages/SelectOperator.vue'),
  'pages/page/suborder/serviceManagement/helop': () => import('./pages/SelectAssistants.vue'),
  'pages/page/suborder/serviceManagement/addEngineer': () => import('./pages/TemporaryEngineer.vue'),
  'pages/page/suborder/serviceManagement/serviceManagementDetailsSbuOrder': () =>
    import('./pages/WorkOrderTeam.vue'),
  'pages/page/suborder/serviceManagement/preserve': () => import('./pages/NewMaintenance.vue'),
  'pages/page/suborder/serviceManagement/selectProject': () => import('./pages/SelectProject.vue'),
  'pages/page/suborder/serviceManagement/eidtconfirmVisitTime': () => import('./pages/ConfirmVisitTime.vue'),
  'pages/page/suborder/serviceManagement/serviceManagementDetails': () =>
    import('./pages/ServiceOrderDetail.vue'),
  'pages/page/suborder/serviceManagement/appointmentWorkOrder': () => import('./pages/Appointment.vue'),
  'pages/page/suborder/serviceManagement/feedBackInfo': () => import('./pages/CompletionFeedback.vue'),
} satisfies Pages
