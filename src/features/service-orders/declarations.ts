import type { PersonRecord } from '@/api/person'
import type { MaintainedNetwork, MaintainedProject } from '@/api/records/serviceOrder'
import type { Assistant, Operator } from '@/api/records/workOrder'
import type { AppointmentData } from '@/features/order'

declare module '@/platform/events' {
  interface AppEvents {
    /** A service order has changed: the lists load again when they are shown next. */
    orderInfoRefresh: true
    /** The record of a temporary engineer was corrected: pages for choosing people load again. */
    refreshPersonList: void
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** The state that the list shows first, and "1" for orders that are more than five days overdue. */
    'pages/page/suborder/serviceManagement/newServiceManagement': {
      orderQueryState?: string
      orderLimitation?: string
    }
    /** `type`: "1" searches work orders, "2" service orders. */
    'pages/page/suborder/list/searchSevceList': { type: string }
    /**
     * "派工": creates a work order. With `editTask` "1" it changes one, and `id` is that work order's. Times are texts.
     */
    'pages/page/suborder/serviceManagement/dispatch': {
      id: string
      orderCode: string
      workDes?: string
      /** The time of the visit to which the customer has agreed. */
      needVisitTime?: string
      /** The deadline of the work. */
      actualVisitTime?: string
      firstBizId?: string
      secondBizId?: string
      supplierId?: string
      editTask?: string
      workStatus?: string
      workOrderCode?: string
      /** The engineer who leads the work order; `isSign`: he has signed in. */
      operatorId?: string
      operatiorName?: string
      operatiorPhone?: string
      operatiorIdCard?: string
      isSign?: string
      attends?: Assistant[]
    }
    /** `parmdic`: the order; `selectArr`: the assistants that are already chosen. */
    'pages/page/suborder/serviceManagement/selectOperatior': {
      parmdic: { orderCode: string; firstBizId: string; secondBizId: string; supplierId: string }
      selectArr?: Assistant[]
    }
    'pages/page/suborder/serviceManagement/helop': {
      parmdic: { orderCode: string; supplierId: string }
      OperatiorDic: Operator
      selectArr?: Assistant[]
    }
    /** The assistants of a work order; with `isArvo` "1" of a child project, and `workOrderCode` is its number. */
    'pages/page/suborder/list/engineerHelop': {
      workOrderCode: string
      orderCode: string
      isArvo?: string
      /** The people who are already chosen. */
      selectArr?: PersonRecord[]
      operatorId?: string
    }
    /**
     * The form for a temporary engineer. `pushType` "1" or "2" corrects the record `dic`, which then has the fields of
     * an assistant or of a person.
     */
    'pages/page/suborder/serviceManagement/addEngineer': {
      pushType?: string
      dic?: PersonRecord & { personStatus?: number | string }
      orderCode?: string
      workOrderCode?: string
      /** Opened "1" from a team, "2" from the list of insured people. */
      addType?: string
      isArvo?: string
    }
    /** `type`: "1" chooses a project, "2" a site of `projectNo`. */
    'pages/page/suborder/serviceManagement/selectProject': { type: string; projectNo?: string }
    /** Sets the visit of an order that has no confirmed time yet. */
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
      /** "离场质检": the order requires an exit check. */
      ShowExit?: string
      /** "feedback": opened from the reports about devices, so the page is read-only. */
      from?: string
      /** "1": the order is in the pool, and can be taken. */
      isGrab?: string
      /** A task that opens over the order at once, because the user was asked to do it. */
      taskType?: string
    }
    'pages/page/suborder/serviceManagement/appointmentWorkOrder': {
      orderCode: string
      /** The data of `getAppoinmentData`, stored for a reload. */
      about?: Omit<AppointmentData, 'detail'> & { taskName: string }
    }
    'pages/page/suborder/serviceManagement/feedBackInfo': {
      id: string
      orderCode: string
      businessCategoryCode?: string
      networkNo?: string
      supplierQuoteNo?: string
      /** The time at which the maker last returned the result. */
      returned?: string
    }
  }

  interface PageResults {
    'pages/page/suborder/serviceManagement/selectOperatior': Operator
    'pages/page/suborder/serviceManagement/selectProject': MaintainedProject | MaintainedNetwork
    'pages/page/suborder/serviceManagement/eidtconfirmVisitTime': true
    'pages/page/suborder/serviceManagement/helop': Assistant[]
    /** Answers the id of the new engineer. */
    'pages/page/suborder/serviceManagement/addEngineer': string
    /** The appointment or its failure was saved: the page below loads the order again. */
    'pages/page/suborder/serviceManagement/appointmentWorkOrder': true
  }
}
