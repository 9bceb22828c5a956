import type { FormItem } from '@/api/records/form'
import type { Finish, ManagerCandidate } from '@/api/records/project'

declare module '@/platform/events' {
  interface AppEvents {
    /** A child project has changed; its detail loads it anew. */
    refreshDetail: void
    /** A task has changed; its page loads it anew. */
    reloadDetail: void
    /** A task was handed in; the list of tasks begins again. */
    refreshTaskList: void
    /** A project change was handed in or decided; the list that opened it loads anew. */
    prochangeupdate: void
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** A change of its price that the maker has made, and one that somebody of the provider asks for. */
    'pages/page/workspace/engineer/pcsureDetail': { id: string; readState?: string }
    'pages/page/workspace/engineer/pcReply': { changeNo: string }
    /** All projects that are worked on, or were. */
    'pages/page/suborder/projectManage/index': { disposeState?: string }
    'pages/page/suborder/projectManage/projectSearch': Record<string, never>
    'pages/page/suborder/projectManage/projectDetail': { networkNo: string; taskNo?: string }
    'pages/page/suborder/projectManage/taskOrderDetail': { orderCode: string }
    'pages/page/suborder/projectManage/taskExecute': {
      orderCode: string
      /** "true" offers to hand the task in. */
      editLimit?: string
      orderTypeId?: string
      networkNo?: string
      isHistory?: string
    }
    'pages/page/suborder/projectManage/projectAcceptance': {
      networkNo: string
      taskNo: string
      priceMode?: string
      /** "1": it was handed over already. */
      isDetail?: string
    }
    /** A project before it is worked on, for its provider. */
    'pages/page/suborder/projectServiceOrder/projectServiceOrderDetail': {
      networkNo: string
      orderCode?: string
    }
    'pages/page/suborder/projectServiceOrder/appointPjManage': { taskNo: string }
    'pages/page/suborder/projectServiceOrder/choosePjManage': { taskNo: string }
    /** What failed in a check, and what was entered about its end before. */
    'pages/taskCenter/page/createRectity': {
      networkNo: string
      orderCode: string
      taskList: FormItem[]
      finish: Finish
    }
    'pages/taskCenter/page/templatePreview': { orderCode: string; templateId?: string }
  }

  interface PageResults {
    'pages/page/suborder/projectServiceOrder/choosePjManage': ManagerCandidate
    /** How long the check took: with that it is handed in. */
    'pages/taskCenter/page/createRectity': Finish
  }
}
