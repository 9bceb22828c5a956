import { endpoint } from './endpoint'
import { EVENT_URL, MOBILE_URL } from './env'
import type { FoundTool, Todo, ToolGroup } from './records/workbench'

/** Record the use of a tool */
export const toolAddLog = endpoint<unknown, { toolName: string; toolCode?: string }>(
  'GET',
  MOBILE_URL + '/appTool/addLog',
  'any',
)
/** Posts one user-action record */
export const recordStatistics = endpoint<
  unknown,
  { page: string; eventName: string; [more: string]: unknown }
>('POST', EVENT_URL + '/mobile-im/base/action-record', 'any')
/** To-do counts of the workbench */
export const queryTodo = endpoint<{ mobileEjectVO: Todo }, { roleCode: string; accountNo: string }>(
  'GET',
  MOBILE_URL + '/version/todo',
  'status',
)
/** The workbench's tools */
export const getToolList = endpoint<ToolGroup[], { userAccount: string; roleId: string }>(
  'POST',
  EVENT_URL + '/mobile/appTool/getToolList',
  'code',
)
/** Tool search */
export const appToolSearch = endpoint<FoundTool[] | null, { keyword: string; roleId: string }>(
  'GET',
  EVENT_URL + '/mobile/appTool/appToolSearch',
  'code',
)
/** Tools in browsing mode */
export const getBrowseToolList = endpoint<ToolGroup[], object>(
  'GET',
  EVENT_URL + '/mobile/sm-person/getToolList',
  'code',
)
