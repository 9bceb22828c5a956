/**
 * The order kit: all that order details have in common. A page begins with `showOrder`; the parts below then stand
 * on it without being given anything:
 *
 *   const order = showOrder({ orderCode, businessCategoryCode }, () => orderProjectDetail({ orderCode }))
 *   page.onShow(order.init)
 *
 *   <OrderHead /> <ProjectNotices /> <OrderNotes /> <ServiceInfoCard /> <BaseInfoCard /> <OrderTools /> …
 */
import { lend } from '@/lib/part'

export type { AppointmentData, ChosenPoint, ChosenTask, OrderKeys } from './declarations'
export type { OpenedWorkOrder } from './record'

export { provideShown, showOrder, useShown, type ShownOrder, type ShownRecord } from './shown'
export { useOrderWatermark } from './water'

// What can be done from an order's page.
export { jumpTask, jumpToWorkDesk, taskDetailedClickEvent } from './tasks'
export { pageOf } from './taskPages'
export { orderTool, taskPage, type DeskStep, type OrderTool, type TaskPage } from './rows'
export { calling, openmapAction, partnerOf, partnersOf, type Partner } from './contact'
export { submitYY } from './appointment'
export { goAddProblem, openTool, toolOrder, type ToolOrder } from './tools'
export { productsReceived } from './products'
export { triggeredExitCheck } from './record'

// The end of a work order.
export { afterEnd, endOrder, partsAnswered, type EndingQuestions, type EndingWay } from './endOrder'

export { sketchService } from './sketch'

/** State, kind of work, site and times, with the way there and the number to call. */
export const OrderHead = lend(() => import('./parts/OrderHead.vue'))
/** What the project wants everybody to know, in one line. */
export const ProjectNotices = lend(() => import('./parts/NoticeBar.vue'))
/** What stands in the way, and what helps: `<ToldLine :text way="拨打电话" grave @click="…" />`. */
export const ToldLine = lend(() => import('./parts/ToldLine.vue'))
/** "重要说明": the exit check, the gear, the briefing: `<OrderNotes @briefing="…" />`. */
export const OrderNotes = lend(() => import('./parts/Notes.vue'))
/** The briefing video: `<BriefingVideo v-if="asked" :asked @fold="asked = 0" />`. */
export const BriefingVideo = lend(() => import('./briefing/SopFilePreview.vue'))
export const ServiceInfoCard = lend(() => import('./cards/ServiceInfoCard.vue'))
/** Codes, people, price and place; more rows, as `InfoRow`, go into its slot. */
export const BaseInfoCard = lend(() => import('./cards/BaseInfoCard.vue'))
export const InfoRow = lend(() => import('./cards/InfoRow.vue'))
/** "任务清单", with the photos that are on their way. */
export const OrderTasks = lend(() => import('./parts/TasksTab.vue'))
/** What was written about the work each day. */
export const OrderLogs = lend(() => import('./parts/OrderLogs.vue'))
export const OrderTools = lend(() => import('./parts/OrderTools.vue'))
/** The device that watches the site; it can be bound and reported there. */
export const BoundDevice = lend(() => import('./device/BoundDevice.vue'))
/** Asks the assistant about the order; lies over the page. */
export const AiButton = lend(() => import('./parts/AiButton.vue'))
/** A maintenance order past its time: `<OverduePop v-model="open" @go-add-problem="goAddProblem(order, 'yyOverdue')" />`. */
export const OverduePop = lend(() => import('./notices/OverduePop.vue'))
/** The questions of `endOrder`: `<EndingDialogs ref="dialogs" />`. */
export const EndingDialogs = lend(() => import('./parts/EndingDialogs.vue'))

/** `<OnlineAcceptance v-model="open" :check @read="…" />`, with what `isShouldCheck` answers. */
export const OnlineAcceptance = lend(() => import('./parts/OnlineAcceptance.vue'))

/** An order in a list, and such a list with its filters: `<OrderList v-slot="{ row }" :states :request>`. */
export const ListCard = lend(() => import('./lists/ListCard.vue'))
export const OrderCard = lend(() => import('./lists/OrderCard.vue'))
export const OrderList = lend(() => import('./lists/OrderList.vue'))
export { queryOf as workOrderQuery, statesOf as workOrderStates, type AskedOrders } from './lists/filters'
export { taskTypeName } from './lists/rows'
export { openWorkOrder } from './sketch'
/** Where a parcel has been: `<ParcelSheet v-model="open" :number />`. */
export const ParcelSheet = lend(() => import('./cards/ParcelSheet.vue'))
