import { endpoint } from './endpoint'
import { EVENT_URL } from './env'
import type { InsuredPerson } from './records/attendance'
import type { MeetingRow } from './records/call'
import type {
  BindDevice,
  BindProblem,
  BindProblemItem,
  DeviceBinding,
  DeviceRecord,
  VideoDevice,
} from './records/device'
import type {
  InsuredDay,
  InsurancePurchase,
  PolicyQuery,
  PolicyRecord,
  ServiceDemand,
} from './records/insurance'
import type { FoundTool, Todo, ToolGroup } from './records/workbench'
import * as workspaceKeys from './registry/workspace'

/** To-do counts of the workbench */
export const queryTodo = /* @__PURE__ */ endpoint<
  { mobileEjectVO: Todo },
  { roleCode: string; accountNo: string }
>('GET', workspaceKeys.queryTodo, 'status')
/** Submit an invoice for project orders */
export const replyinvoice = /* @__PURE__ */ endpoint('POST', workspaceKeys.replyinvoice, 'status')
/** Export a file of an invoice (answer `data` with `url` and `fileName`) */
export const getAddress = /* @__PURE__ */ endpoint('POST', workspaceKeys.getAddress, 'any')
/** Display data of the yearly service memory */
export const getPermission = /* @__PURE__ */ endpoint('GET', workspaceKeys.getPermission, 'any')
/** Share data of the service memory */
export const getShare = /* @__PURE__ */ endpoint('GET', workspaceKeys.getShare, 'any')
/** Log a jump to the outside mall */
export const fyshopStatic = /* @__PURE__ */ endpoint('POST', workspaceKeys.fyshopStatic, 'any')
/** The user's video meetings */
export const getMeetingList = /* @__PURE__ */ endpoint<{ list: MeetingRow[]; total: number }>(
  'POST',
  EVENT_URL + '/mobile-quzel/meeting/list',
  'code',
)
/** Opening-link scheme of a meeting invitation */
export const getGeneratescheme = /* @__PURE__ */ endpoint(
  'GET',
  EVENT_URL + '/mobile-im/base/generatescheme',
  'code',
)
/** The workbench's tools */
export const getToolList = /* @__PURE__ */ endpoint<ToolGroup[], { userAccount: string; roleId: string }>(
  'POST',
  EVENT_URL + '/mobile/appTool/getToolList',
  'code',
)
/** Tool search */
export const appToolSearch = /* @__PURE__ */ endpoint<
  FoundTool[] | null,
  { keyword: string; roleId: string }
>('GET', EVENT_URL + '/mobile/appTool/appToolSearch', 'code')
/** Tools in browsing mode */
export const getBrowseToolList = /* @__PURE__ */ endpoint<ToolGroup[], object>(
  'GET',
  EVENT_URL + '/mobile/sm-person/getToolList',
  'code',
)
/** The user's cloud devices */
export const getAppDeviceList = /* @__PURE__ */ endpoint<
  { list: VideoDevice[]; total: number },
  { pageNum: number; pageSize: number; keyword: string }
>('POST', EVENT_URL + '/mobile/bindDevice/app/getAppDeviceList', 'code')
/** Devices bound to an order */
export const getAppBindDeviceList = /* @__PURE__ */ endpoint<
  VideoDevice[],
  { supplierName: string; keyword: string }
>('GET', EVENT_URL + '/mobile/bindDevice/app/getAppBindDeviceList', 'code')
/** Bind or unbind a device */
export const bindOrUnBindDevice = /* @__PURE__ */ endpoint<unknown, BindDevice>(
  'POST',
  EVENT_URL + '/mobile/bindDevice/bindOrUnBindDevice',
  'code',
)
/** Last binding of a task */
export const getLastBindByTaskNo = /* @__PURE__ */ endpoint<DeviceBinding | null, { taskNo: string }>(
  'GET',
  EVENT_URL + '/mobile/bindDevice/app/getLastBindByTaskNo',
  'code',
)
/** Binding history */
export const getAppDeviceRecordList = /* @__PURE__ */ endpoint<
  { list: DeviceRecord[]; total: number },
  { pageNum: number; pageSize: number; taskNo?: string; deviceId?: string }
>('POST', EVENT_URL + '/mobile/bindDevice/app/getAppDeviceRecordList', 'code')
/** Binding check of an order */
export const checkDeviceBind = /* @__PURE__ */ endpoint<boolean, { engineerId: string; taskNo: string }>(
  'GET',
  EVENT_URL + '/mobile/bindDevice/checkBind',
  'code',
)
/** Report a binding problem */
export const createBindAbnormal = /* @__PURE__ */ endpoint<unknown, BindProblem>(
  'POST',
  EVENT_URL + '/mobile/bindDevice/createAbnormal',
  'code',
)
/** Reported binding problems */
export const getAppAbnormalList = /* @__PURE__ */ endpoint<
  BindProblemItem[] | { list?: BindProblemItem[] | null } | null,
  { engineerId: string; taskNo: string; abnormalState?: string }
>('GET', EVENT_URL + '/mobile/bindDevice/getAppAbnormalList', 'code')
/** Page of staff insurance policies */
export const insurancePage = /* @__PURE__ */ endpoint<{ list: PolicyRecord[]; total: number }, PolicyQuery>(
  'POST',
  workspaceKeys.insurancePage,
  'status',
)
/** Buy a policy */
export const insuranceCreate = /* @__PURE__ */ endpoint<unknown, InsurancePurchase>(
  'POST',
  workspaceKeys.insuranceCreate,
  'status',
)
/** Record that a policy's file was downloaded */
export const insuranceRecordSave = /* @__PURE__ */ endpoint<
  unknown,
  { policyId: string; attachCode: string }
>('POST', workspaceKeys.insuranceRecordSave, 'status')
/** Page of the sign-in records of a policy */
export const getSignIn = /* @__PURE__ */ endpoint<
  { list: InsuredDay[]; total: number },
  { current: number; pageSize: number; policyId: string }
>('POST', workspaceKeys.getSignIn, 'status')
/** Engineers to choose in the policy filter */
export const getPolicyEngineer = /* @__PURE__ */ endpoint<
  { engineerId: string | number; name: string }[],
  { roleCode: string; engineerNameSearch: string }
>('POST', workspaceKeys.getPolicyEngineer, 'status')
/** Work address and content of a demand number */
export const getDemandAddress = /* @__PURE__ */ endpoint<ServiceDemand, { demandNo: string }>(
  'GET',
  workspaceKeys.getDemandAddress,
  'status',
)
/** Persons that can be insured */
export const buyPolicySelect = /* @__PURE__ */ endpoint<InsuredPerson[], { keyword: string }>(
  'GET',
  workspaceKeys.buyPolicySelect,
  'status',
)
