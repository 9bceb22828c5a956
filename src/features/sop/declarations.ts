import type { GuideItem } from './items'

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/suborder/sop2.0/sopWorkingReady': {
      /** The kind of the task: "3", "4", "6" or "8". */
      pageType: string
      orderCode: string
      /** "true": evidence may be added and taken away. */
      canEdit?: string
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
    /** To the guide: all steps that can be gone through. */
    executeAcceptDataFromReadyPage: { data: GuideItem[] }
  }
}
