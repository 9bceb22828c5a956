import { endpoint } from './endpoint'
import { MOBILE_URL } from './env'
import type { InsuredPerson, NetworkSignIn, NetworkSignOut } from './records/attendance'
import type { NewParkLog } from './records/log'
import type { Rows } from './records/page'
import type {
  AcceptDetail,
  FileResult,
  ManagerCandidate,
  PictureResult,
  ProjectDetail,
  ProjectItem,
  ResultQuery,
  TaskDetail,
  TaskItem,
  TaskOperation,
  TaskPicture,
  TaskQuery,
  TaskTypeEntry,
} from './records/project'

/** Project managers to choose from */
export const searchFpmList = endpoint<
  ManagerCandidate[],
  { supplierId: string; orderCode: string; keyword: string }
>('POST', MOBILE_URL + '/workorder/getFpmList', 'code')
/** Detail of a child project by `networkNo` */
export const childProjectDetail = endpoint<ProjectDetail, { networkNo: string }>(
  'GET',
  MOBILE_URL + '/order/getTaskNetworkDetail',
  'code',
)
/** Sign for a child project's task order */
export const childProjectSignFor = endpoint<unknown, { orderCode: string; description: string }>(
  'POST',
  MOBILE_URL + '/order/signInPark',
  'status',
)
/** Appoint the project manager (`taskNo`, `engineerId`) */
export const childProjectFpmOffer = endpoint<unknown, { taskNo: string; engineerId: string }>(
  'POST',
  MOBILE_URL + '/order/appointFpm',
  'code',
)
/** Refuse a child project's task order */
export const childProjectReject = endpoint<
  unknown,
  { orderCode: string; description: string; reasonId: string }
>('POST', MOBILE_URL + '/order/signOutPark', 'code')
/** List and search of child projects */
export const childProjectList = endpoint<
  Rows<ProjectItem>,
  { networkStatus: number[]; networkName?: string; pageNum: number; pageSize: number }
>('POST', MOBILE_URL + '/order/getNetworkList', 'code')
/** Detail of a network */
export const getNetworkDetail = endpoint<ProjectDetail, { networkNo: string }>(
  'GET',
  MOBILE_URL + '/order/getNetworkDetail',
  'code',
)
/** Page of a network's task orders */
export const getTaskByNetwork = endpoint<Rows<TaskItem>, TaskQuery>(
  'POST',
  MOBILE_URL + '/order/getTaskByNetwork',
  'code',
)
/** Result pictures and files */
export const getPicResultList = endpoint<Rows<PictureResult> | FileResult[], ResultQuery>(
  'POST',
  MOBILE_URL + '/order/getPicResultList',
  'code',
)
/** Task types for the filter (entries with `dataState` "1" are shown) */
export const getTaskTypeList = endpoint<TaskTypeEntry[], object>(
  'POST',
  MOBILE_URL + '/order/allList',
  'code',
)
/** Task-order detail */
export const getTaskOrderDetail = endpoint<TaskDetail, { orderCode: string }>(
  'GET',
  MOBILE_URL + '/order/detail',
  'code',
)
/** Act on a task order (save, submit, ask for a delay) */
export const operateOrderPark = endpoint<unknown, TaskOperation>(
  'POST',
  MOBILE_URL + '/order/operateOrderPark',
  'code',
)
/** Insured persons for a network sign-in */
export const policySelectPark = endpoint<
  InsuredPerson[],
  { orderCode: string; supplierId: string; keyword: string }
>('GET', MOBILE_URL + '/supplier-temp/policySelectPark', 'code')
/** Sign in at a network */
export const networkSignIn = endpoint<unknown, NetworkSignIn>(
  'POST',
  MOBILE_URL + '/sign/networkSignIn',
  'code',
)
/** Sign out of a network */
export const networkSignOut = endpoint<unknown, NetworkSignOut>(
  'POST',
  MOBILE_URL + '/sign/networkSignOut',
  'code',
)
/** The network's pictures, to choose acceptance pictures */
export const getAllFile = endpoint<TaskPicture[], { networkNo: string }>(
  'GET',
  MOBILE_URL + '/sign/getAllFile',
  'code',
)
/** Hand the network's acceptance to the project manager */
export const acceptFpm = endpoint<
  string,
  { fileList: string[]; acceptList: string[]; networkNo: string; taskNo: string }
>('POST', MOBILE_URL + '/order/acceptFpm', 'code')
/** Acceptance detail of a network */
export const getAcceptDetail = endpoint<AcceptDetail, { networkNo: string }>(
  'GET',
  MOBILE_URL + '/order/fpm/getAcceptDetail',
  'code',
)
/** Add a daily log of a chain-store project */
export const addCustomWorkLogChainPark = endpoint<unknown, NewParkLog>(
  'POST',
  MOBILE_URL + '/order/addCustomWorkLogChainPark',
  'code',
)
