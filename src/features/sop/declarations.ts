import type { PointRow, SopItem } from '@/api/records/sop'
import type { NamedPoint } from '@/features/watermark'
import type { GuideStep } from './items'

/** The rectification of an order. `disabled` "true": it is read-only. */
export interface Mended {
  orderCode: string
  workOrderCode?: string
  disabled?: string | boolean
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** The tasks of an order, step by step. The page that opens it then sends the task list. */
    'pages/page/suborder/sop2.0/workDesk': {
      orderCode: string
      workOrderCode?: string
      networkNo?: string
      projectCode?: string
      /** The state of the work order, "10" to "30". */
      workStatus?: string
      operatorId?: string
      /** The id of the work order's record, or of the service order's if that opened the page. */
      id?: string
      /** "true": the exit check is due after the work. */
      ishowExitFlag?: string
      source?: string
      btnShow?: string
      businessCategoryCode?: string
      /** The step that is shown first. */
      st?: string
      /** "true": the order rectifies another one. */
      isRecitifyOrder?: string
      demandNo?: string
      taskType?: string
      /** "true": the completion check was requested, so its steps can't be changed. */
      qualityInspection?: string
      /** The place of the user before a restart. */
      last?: { index: number; point?: NamedPoint }
    }
    /**
     * The progress of an order's steps. It lies over the page that opened it, and answers where the user wants to go.
     */
    'pages/page/suborder/sop2.0/taskOverview': {
      orderCode: string
      workOrderCode?: string
      /** "true": opened from the guide of a step. */
      isBackJump?: string
    }
    /** The points of an order, if its work is divided into points. */
    'pages/page/suborder/sop2.0/pointList': {
      /** The service order's code. */
      taskNo: string
      pointName?: string
      canEdit?: string
      /** The work order on which the user must sign in before he can add photos; empty if signing in wouldn't help. */
      signs?: string
      /** "work" or "service": the kind of order that opened the page. */
      fromPage?: string
      id?: string
      operatorId?: string
      isSigned?: string
      /** "true": the order is finished, so its points are read-only. */
      orderStatus?: string
      taskType?: string
      qualityInspection?: string
      sopVideoFeedback?: string
    }
    'pages/page/suborder/serviceManagement/rectification/recitifyDataNew': {
      /** "work" or "service": the kind of order that opened the page. */
      fromPage: string
      orderCode: string
      businessCategoryCode?: string
      disabled?: string
      workOrderCode?: string
      step?: string
      operatorId?: string
      id?: string
      networkNo?: string
      canEdit?: string
      /** The work order on which the user must sign in before he can add photos; empty if signing in wouldn't help. */
      signs?: string
      sopVideoFeedback?: string
      /** Shows only the steps of this point. */
      orderPointId?: string
      /** "true": the order is still in progress, even if the user's own work order has ended. */
      runs?: string
      ended?: string
      /** The kind of the task; by default, everything that must be rectified. */
      pageType?: string
      projectName?: string
      networkName?: string
    }
    /** The form of a point. */
    'pages/page/suborder/sop2.0/pointInformation': { orderPointId: string; taskNo: string }
    'pages/page/suborder/serviceManagement/rectification/instructions': Record<never, string>
    /** The rectification without the acceptance files. */
    'pages/page/suborder/list/recitifyList': Mended
    'pages/page/suborder/debugToolsPage/debugToolsPage': { orderCode: string; isServer?: string }
    'pages/page/suborder/sop2.0/sopWorkingReady': {
      /** The kind of the task: "3", "4", "6" or "8". */
      pageType: string
      orderCode: string
      /** "true": photos may be added and deleted. */
      canEdit?: string
      /** The work order on which the user must sign in before he can add photos; empty if signing in wouldn't help. */
      signs?: string
      /** "true": the completion check was requested, so nothing can be changed. */
      qualityInspection?: string
      taskType?: string
      projectName?: string
      networkName?: string
      /** "1": the task is divided into points. */
      pointTaskType?: string
      orderPointId?: string
      fromPage?: string
      orderType?: string
      sopVideoFeedback?: string
      /** "true": the order is still in progress, so photos may become possible later. */
      runs?: string
      /** "true": what has to be done before the work isn't finished. */
      unprepared?: string
    }
    'pages/page/suborder/sop2.0/serviceExecute': {
      taskId: string
      /** The id of the step. */
      typeId: string
      orderCode?: string
      /** "true": shows only this step, without buttons for the next and previous one. */
      hideTaskChangeBtn?: string
      hideRightTop?: string
    }
  }

  interface ChannelMessages {
    /** For the pages of steps: the points of the task, and the index of the current one. */
    sendPointInfo: { points: { pointId: string; pointName: string }[]; index: number }
    /** For a point's form: the point as the list has it. */
    sendPoint: PointRow
    /** The form with its answers, after the server has saved them. */
    savedPoint: string
    /** For the page that explains why steps must be rectified: all of them, and the one that was tapped. */
    executeExecuteDataFromRecitify: {
      childTaskList: SopItem[]
      clickItem: SopItem
      imageFeedbackState: string
    }
    /** For the guide: all steps that it can show. */
    executeAcceptDataFromReadyPage: { data: GuideStep[] }
  }
}
