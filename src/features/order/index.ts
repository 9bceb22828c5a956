/**
 * The order kit: all that order details have in common. A page begins with `showOrder`; the components below find the
 * order by themselves, without props:
 *
 *   const order = showOrder({ orderCode, businessCategoryCode }, () => orderProjectDetail({ orderCode }))
 *   page.onShow(order.init)
 *
 *   <OrderHead /> <ProjectNotices /> <OrderNotes /> <ServiceInfoCard /> <BaseInfoCard /> <OrderTools /> …
 *
 * A feature adds its tasks and tools for orders in its `tasks.ts`: see `TaskPages`.
 */
import { lazyComponent } from '@/lib/lazyComponent'

export type { AppointmentData, ChosenPoint, OrderKeys } from './declarations'
export { coverOf, gearOf, opened as openedOrder, triggeredExitCheck } from './record'

export {
  orderSeen,
  provideShown,
  showOrder,
  toldOld,
  useShown,
  type ShownOrder,
  type ShownRecord,
} from './shown'
/** The same for an open work order, with what only its engineers can do. */
export { openOrder, provideOrder, useOrder, type OpenOrder } from './workOrder'
export { storeWatermark, loadWatermark, useOrderWatermark, watermarkOf } from './water'

// Tasks and tools, and the ways to their pages.
export { fetchTasks, loadTasks, pageOf, type OrderTool, type TaskPages } from './kinds'
export { jumpTask, jumpToWorkDesk, onSignSuccess, taskDetailedClickEvent } from './openTask'
export { openPoints, openRectification, openSteps } from './steps'
export { openBill } from './bill'
export { openByCode, openProject } from './openProject'
/** The check before the end of a work order, which leads to the page for what is missing. */
export { nothingLeft } from './stops'
export { calling, openmapAction, partnerOf } from './contact'
export { correctPerson, type NewestPerson } from './correctPerson'
export { submitYY } from './appointment'
export { fetchSummary, goAddProblem, openTool, toolOrder, type ToolOrder } from './tools'
export { productsReceived } from './products'
/**
 * Reports that wait for a network: a form's `useHandIn` sends one, now or later, and `<UnsentReports kind order-code />`
 * shows them.
 */
export { useHandIn, unsentReports, type ReportKind } from './reports'
export const UnsentReports = lazyComponent(() => import('./parts/UnsentReports.vue'))
/** The problems reported with "服务问题反馈". */
export {
  loadProductProblems,
  loadScheduleProblems,
  fetchProblems,
  loadProblemReasons,
  problemReasonsSeen,
  productProblemsSeen,
  scheduleProblemsSeen,
} from './problems'
export { barredBy, handleAuthorize, isOffOrder, offerSettings } from './start'
export { returnNotices, type ReturnNotice } from './reminders'

// The question about spare parts, and what follows the end of a work order.
export { afterEnd, forgetParts, partsAnswered, wantsParts, type Next } from './ending'

/** State, kind of work, site and times, with buttons for the way and the call. */
export const OrderHead = lazyComponent(() => import('./parts/OrderHead.vue'))
/** The project's notices, in one line. */
export const ProjectNotices = lazyComponent(() => import('./parts/NoticeBar.vue'))
/** A warning, with the action that helps: `<ToldLine :text way="拨打电话" grave @click="…" />`. */
export const ToldLine = lazyComponent(() => import('./parts/ToldLine.vue'))
/** "重要说明": exit check, safety gear and briefing: `<OrderNotes @briefing="…" />`. */
export const OrderNotes = lazyComponent(() => import('./parts/Notes.vue'))
/** The briefing video: `<BriefingVideo v-if="asked" :asked @fold="asked = 0" />`. */
export const BriefingVideo = lazyComponent(() => import('./briefing/SopFilePreview.vue'))
export const ServiceInfoCard = lazyComponent(() => import('./cards/ServiceInfoCard.vue'))
/** Codes, people, price and place; its slot takes more rows, as `InfoRow`. */
export const BaseInfoCard = lazyComponent(() => import('./cards/BaseInfoCard.vue'))
export const OrderTools = lazyComponent(() => import('./parts/OrderTools.vue'))
/** The device that watches the site; it can be bound and reported there. */
export const BoundDevice = lazyComponent(() => import('./device/BoundDevice.vue'))
/** Its parts, for pages that load the device themselves. */
export const DeviceCard = lazyComponent(() => import('./device/DeviceCard.vue'))
export const BindDevice = lazyComponent(() => import('./device/BindDevice.vue'))
export const BindFeedback = lazyComponent(() => import('./device/BindFeedback.vue'))
/** Calls a member of the order's team. */
export const CallButton = lazyComponent(() => import('./parts/CallButton.vue'))
/** Shows the customer's rating code again: `<RatingOffer :order-code :work-order-code />` on a page of a finished work order. */
export const RatingOffer = lazyComponent(() => import('./parts/RatingOffer.vue'))
/** The button that asks the assistant about the order; it floats over the page. */
export const AiButton = lazyComponent(() => import('./parts/AiButton.vue'))
/**
 * For a maintenance order that is overdue: `<OverduePop v-model="open" :order-code @go-add-problem="goAddProblem(order,
 * 'yyOverdue')" />`.
 */
export const OverduePop = lazyComponent(() => import('./parts/OverduePop.vue'))
/** `<OnlineAcceptance v-model="open" :check @read="…" />`; `check` is the answer of `isShouldCheck`. */
export const OnlineAcceptance = lazyComponent(() => import('./parts/OnlineAcceptance.vue'))

/** An order in a list, and such a list with its filters: `<OrderList v-slot="{ row }" :states :request>`. */
export const OrderListItem = lazyComponent(() => import('./lists/OrderListItem.vue'))
export const OrderCard = lazyComponent(() => import('./lists/OrderCard.vue'))
export const OrderList = lazyComponent(() => import('./lists/OrderList.vue'))
export {
  listSeen,
  queryOf as workOrderQuery,
  statesOf as workOrderStates,
  type AskedOrders,
} from './lists/filters'
export { currentAmount, taskTypeName } from './lists/rows'
/** The detail shows what the list knew about the order while its record is loading. */
export { openWorkOrder, sketchOf, sketchService } from './sketch'

/** The tracking of a parcel: `<ParcelSheet v-model="open" :number />`. */
export const ParcelSheet = lazyComponent(() => import('./cards/ParcelSheet.vue'))

/** A visit to a site, from the sign-in to the sign-out. */
export const SignInRecordItem = lazyComponent(() => import('./visits/SignInRecordItem.vue'))
export { rowsOf, type VisitRow } from './visits/records'
