import type { FormItem } from '@/api/records/form'
import type { Finish, ManagerCandidate } from '@/api/records/project'

declare module '@/platform/events' {
  interface AppEvents {
    /** A child project has changed: its detail loads again. */
    refreshDetail: void
    /** A task has changed: its page loads again. */
    reloadDetail: void
    /** A task was submitted: the list of tasks starts again from the top. */
    refreshTaskList: void
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** The list of all projects, also finished ones. */
    'pages/page/suborder/projectManage/index': { disposeState?: string }
    'pages/page/suborder/projectManage/projectSearch': Record<string, never>
    'pages/page/suborder/projectManage/projectDetail': { networkNo: string; taskNo?: string }
    'pages/page/suborder/projectManage/taskOrderDetail': { orderCode: string }
    'pages/page/suborder/projectManage/taskExecute': {
      orderCode: string
      /** "true": the task can be submitted. */
      editLimit?: string
      orderTypeId?: string
      networkNo?: string
      isHistory?: string
    }
    'pages/page/suborder/projectManage/projectAcceptance': {
      networkNo: string
      taskNo: string
      priceMode?: string
      /** "1": the project was handed over already. */
      isDetail?: string
    }
    /** A project before its work begins, for its provider. */
    'pages/page/suborder/projectServiceOrder/projectServiceOrderDetail': {
      networkNo: string
      orderCode?: string
    }
    'pages/page/suborder/projectServiceOrder/appointPjManage': { taskNo: string }
    'pages/page/suborder/projectServiceOrder/choosePjManage': { taskNo: string }
    /** The failed checks of an inspection, and the hours and time that were entered before. */
    'pages/taskCenter/page/createRectity': {
      networkNo: string
      orderCode: string
      taskList: FormItem[]
      finish: Finish
      /** "true": the inspection was handed in before and returned, so its failures may be a task already. */
      again?: string
    }
    'pages/taskCenter/page/templatePreview': { orderCode: string; templateId?: string }
  }

  interface PageResults {
    'pages/page/suborder/projectServiceOrder/choosePjManage': ManagerCandidate
    /** Answers the hours and time with which the inspection is submitted. */
    'pages/taskCenter/page/createRectity': Finish
  }
}
