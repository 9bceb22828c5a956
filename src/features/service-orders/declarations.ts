import type { PersonRecord } from '@/api/person'
import type { MaintainedNetwork, MaintainedProject } from '@/api/records/serviceOrder'
import type { Assistant, Operator } from '@/api/records/workOrder'
import type { AppointmentData } from '@/features/order'

declare module '@/platform/events' {
  interface AppEvents {
    /** An order has changed: the lists of service orders load anew when they show next. */
    orderInfoRefresh: true
    /** A temporary engineer's record was corrected: whoever chooses persons loads them anew. */
    refreshPersonList: void
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** The state to begin with, and "1" for what is more than five days late. */
    'pages/page/suborder/serviceManagement/newServiceManagement': {
      orderQueryState?: string
      orderLimitation?: string
    }
    /** `type`: "1" looks for work orders, "2" for service orders. */
    'pages/page/suborder/list/searchSevceList': { type: string }
    /** "派工", and with `editTask` "1" the change of a work order, whose `id` it then is. Times are texts. */
    'pages/page/suborder/serviceManagement/dispatch': {
      id: string
      orderCode: string
      workDes?: string
      /** The visit that the customer agreed to. */
      needVisitTime?: string
      /** When the work has to be done. */
      actualVisitTime?: string
      firstBizId?: string
      secondBizId?: string
      supplierId?: string
      editTask?: string
      workStatus?: string
      workOrderCode?: string
      /** Who carries the work order now; `isSign`: has signed in. */
      operatorId?: string
      operatiorName?: string
      operatiorPhone?: string
      operatiorIdCard?: string
      isSign?: string
      attends?: Assistant[]
    }
    /** `parmdic`: for which order; `selectArr`: who helps already. */
    'pages/page/suborder/serviceManagement/selectOperatior': {
      parmdic: { orderCode: string; firstBizId: string; secondBizId: string; supplierId: string }
      selectArr?: Assistant[]
    }
    'pages/page/suborder/serviceManagement/helop': {
      parmdic: { orderCode: string; supplierId: string }
      OperatiorDic: Operator
      selectArr?: Assistant[]
    }
    /** Who helps on a work order; with `isArvo` "1" on a child project, whose number `workOrderCode` then is. */
    'pages/page/suborder/list/engineerHelop': {
      workOrderCode: string
      orderCode: string
      isArvo?: string
      /** Who is chosen already. */
      selectArr?: PersonRecord[]
      operatorId?: string
    }
    /** A temporary engineer. `pushType` "1" and "2" correct the record `dic`, as assistants or persons have it. */
    'pages/page/suborder/serviceManagement/addEngineer': {
      pushType?: string
      dic?: PersonRecord & { personStatus?: number | string }
      orderCode?: string
      workOrderCode?: string
      /** "1" from a team, "2" from the insured. */
      addType?: string
      isArvo?: string
    }
    /** `type`: "1" for a project, "2" for a site of `projectNo`. */
    'pages/page/suborder/serviceManagement/selectProject': { type: string; projectNo?: string }
    /** The visit of an order that has no confirmed time yet. */
    'pages/page/suborder/serviceManagement/eidtconfirmVisitTime': { orderCode: string }
    'pages/page/suborder/serviceManagement/serviceManagementDetailsSbuOrder': {
      workOrderCode: string
      orderCode: string
      workStatusName?: string
    }
    'pages/page/suborder/list/searchOrderlist': { bizRelationIdList?: string | (string | number)[] }
    'pages/page/suborder/serviceManagement/serviceManagementDetails': {
      orderCode: string
      /** "10" product, "20" project, "30" sales. */
      businessCategoryCode?: string
      /** "离场质检": the order asks for the exit check. */
      ShowExit?: string
      /** "feedback": opened from the reports about devices, so nothing can be done. */
      from?: string
      /** "1": from the pool, where it can be grabbed. */
      isGrab?: string
      /** The kind of a task to which somebody was called: it opens over the order. */
      taskType?: string
    }
    'pages/page/suborder/serviceManagement/appointmentWorkOrder': {
      orderCode: string
      /** What the opener told by `getAppoinmentData`, for a reload. */
      about?: Omit<AppointmentData, 'detail'> & { taskName: string }
    }
    'pages/page/suborder/serviceManagement/feedBackInfo': {
      id: string
      orderCode: string
      businessCategoryCode?: string
      networkNo?: string
      supplierQuoteNo?: string
      /** When the maker last sent it back. */
      returned?: string
    }
  }

  interface PageResults {
    'pages/page/suborder/serviceManagement/selectOperatior': Operator
    'pages/page/suborder/serviceManagement/selectProject': MaintainedProject | MaintainedNetwork
    'pages/page/suborder/serviceManagement/eidtconfirmVisitTime': true
    'pages/page/suborder/serviceManagement/helop': Assistant[]
    /** The new engineer's id. */
    'pages/page/suborder/serviceManagement/addEngineer': string
    /** The appointment was stored or its failure reported: the opener loads the order anew. */
    'pages/page/suborder/serviceManagement/appointmentWorkOrder': true
  }
}
