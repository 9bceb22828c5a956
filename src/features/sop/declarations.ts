import type { PointRow, SopItem } from '@/api/records/sop'
import type { NamedPoint } from '@/features/watermark'
import type { GuideStep } from './items'

/** The order whose refused steps are mended. `disabled` "true": they only stand to be read. */
export interface Mended {
  orderCode: string
  workOrderCode?: string
  disabled?: string | boolean
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** The order's tasks, step by step. The opener sends the task list behind it. */
    'pages/page/suborder/sop2.0/workDesk': {
      orderCode: string
      workOrderCode?: string
      networkNo?: string
      projectCode?: string
      /** The state of the work order, "10" to "30". */
      workStatus?: string
      operatorId?: string
      /** The work order's record; from a service order its own. */
      id?: string
      /** "true": the exit check is due after the work. */
      ishowExitFlag?: string
      source?: string
      btnShow?: string
      businessCategoryCode?: string
      /** The step to begin with. */
      st?: string
      /** "true": the order puts another one right. */
      isRecitifyOrder?: string
      demandNo?: string
      taskType?: string
      /** "true": the completion check was asked for, so its steps are closed. */
      qualityInspection?: string
      /** Where the user was before a restart. */
      last?: { index: number; point?: NamedPoint }
    }
    /** How far an order's steps are. It lies over its opener and tells him where the user wants to go. */
    'pages/page/suborder/sop2.0/taskOverview': {
      orderCode: string
      workOrderCode?: string
      /** "true": opened from the guide of a step. */
      isBackJump?: string
    }
    /** The points of an order that is worked by points. */
    'pages/page/suborder/sop2.0/pointList': {
      /** The service order's code. */
      taskNo: string
      pointName?: string
      canEdit?: string
      /** The work order on which he has to sign in first; nothing else keeps its evidence closed. */
      signs?: string
      /** "work" or "service": whose page opened it. */
      fromPage?: string
      id?: string
      operatorId?: string
      isSigned?: string
      /** "true": the order is done; its points only stand to be read. */
      orderStatus?: string
      taskType?: string
      qualityInspection?: string
      sopVideoFeedback?: string
    }
    'pages/page/suborder/serviceManagement/rectification/recitifyDataNew': {
      /** "work" or "service": whose page opened it. */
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
      /** The work order on which he has to sign in first; nothing else keeps its evidence closed. */
      signs?: string
      sopVideoFeedback?: string
      /** Only the steps of this point. */
      orderPointId?: string
      /** "true": the order is still being worked on, though his own work order may have ended. */
      runs?: string
      ended?: string
      /** The kind of the task; without it, all that is to be mended. */
      pageType?: string
      projectName?: string
      networkName?: string
    }
    /** A point's own form. */
    'pages/page/suborder/sop2.0/pointInformation': { orderPointId: string; taskNo: string }
    'pages/page/suborder/serviceManagement/rectification/instructions': Record<never, string>
    /** The steps to mend alone. */
    'pages/page/suborder/list/recitifyList': Mended
    'pages/page/suborder/debugToolsPage/debugToolsPage': { orderCode: string; isServer?: string }
    'pages/page/suborder/sop2.0/sopWorkingReady': {
      /** The kind of the task: "3", "4", "6" or "8". */
      pageType: string
      orderCode: string
      /** "true": evidence may be added and taken away. */
      canEdit?: string
      /** The work order on which he has to sign in first; nothing else keeps its evidence closed. */
      signs?: string
      /** "true": the completion check was asked for; nothing changes any more. */
      qualityInspection?: string
      taskType?: string
      projectName?: string
      networkName?: string
      /** "1": the task is worked by points. */
      pointTaskType?: string
      orderPointId?: string
      fromPage?: string
      orderType?: string
      sopVideoFeedback?: string
      /** "true": the order is still being worked on, so what can't be done yet may come. */
      runs?: string
    }
    'pages/page/suborder/sop2.0/serviceExecute': {
      taskId: string
      /** The step. */
      typeId: string
      orderCode?: string
      /** "true": only this step. */
      hideTaskChangeBtn?: string
      hideRightTop?: string
    }
  }

  interface ChannelMessages {
    /** To the pages of steps: the points of the task and which of them is shown. */
    sendPointInfo: { points: { pointId: string; pointName: string }[]; index: number }
    /** To a point's form: the point as its list shows it. */
    sendPoint: PointRow
    /** Its form with the answers, once the server has them. */
    savedPoint: string
    /** To the reasons for which steps are mended: all of them, and the one that was tapped. */
    executeExecuteDataFromRecitify: {
      childTaskList: SopItem[]
      clickItem: SopItem
      imageFeedbackState: string
    }
    /** To the guide: all steps that can be gone through. */
    executeAcceptDataFromReadyPage: { data: GuideStep[] }
  }
}
