/** The grid of tools on an order's page. */
import { WORK } from '@/api/records/states'
import { TASK, isOfProject } from '@/api/records/order'
import { KIND } from '@/api/records/sop'
import type { WorkOrderDetail } from '@/api/records/workOrder'
import { askPrivacy, fetchPrivacy } from '@/features/consent'
import { date } from '@/lib/date'
import { toldInPlace } from '@/lib/inPlace'
import { withLoading, showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { consult } from './chats'
import { firstTaskName } from './record'
import { addedTools, type OrderTool } from './kinds'
import { loadProductProblems, ofChain } from './problems'
import type { ShownOrder } from './shown'

const isProject = ({ businessCategoryCode }: ShownOrder) => isOfProject(businessCategoryCode)

/** Support orders, and those that rectify their findings, offer only their files. */
const onlyFiles = ({ taskDetailedArray, firstTaskName, dataModel }: ShownOrder) =>
  taskDetailedArray[0]?.taskName === '支持' ||
  firstTaskName === '支持' ||
  dataModel?.parentOrderType === TASK.support

/** What an order in the pool offers: its customer and products are hidden until somebody takes it. */
const BEFORE_GRAB = ['项目附件', '技术咨询']

const REPAIR_SUMMARY = 14
/** Prefetches the terms that the user reads before the first "设备返修", which may happen without a signal. */
export const fetchSummary = async (): Promise<void> => {
  if (!storage.get('SBFXprivacy')) await fetchPrivacy(REPAIR_SUMMARY)
}

/** All tools of this feature, in the order in which they are shown. Other features add theirs in `tasks.ts`. */
const TOOLS: OrderTool[] = [
  {
    name: '项目附件',
    icon: 'attachment',
    offered: (order) => !isProject(order) || !!order.menuList.MENU_ORDER_ATTACH,
    open: ({ orderCode, btnShow }) =>
      open('pages/page/suborder/serviceManagement/dataDownload', { orderCode, btnShow }),
  },
  { name: '服务问题反馈', icon: 'problems', open: openProblems },
  {
    name: '产品登记',
    icon: 'scan',
    offered: (order) => order.of === 'service' && (!isProject(order) || !!order.menuList.MENU_SCAN),
    open: ({ orderCode, businessCategoryCode, btnShow, dataModel }) =>
      open('pages/page/suborder/serviceManagement/productList', {
        networkNo: dataModel!.networkNo,
        source: 'serviceOrder',
        businessCategoryCode,
        orderCode,
        btnShow,
        demandNo: dataModel!.demandNo,
      }),
  },
  {
    name: '设备返修',
    icon: 'repair',
    async open({ orderCode, dataModel }) {
      const summary = { key: 'SBFXprivacy', value: 'SBFXagree', title: '设备返修-隐私政策概要' } as const
      if (!(await askPrivacy(REPAIR_SUMMARY, summary))) return
      const { contact: khname, contactTel: khphone } = dataModel!
      open('pages/page/suborder/list/repair', { orderCode, khname, khphone })
    },
  },
  { name: '技术咨询', icon: 'consult', open: consult },
  {
    name: '调试工具下载',
    icon: 'download',
    offered: ({ of, taskDetailedArray }) =>
      of === 'work' && taskDetailedArray.some(({ taskType }) => taskType === KIND.debug),
    open: ({ orderCode }) => open('pages/page/suborder/debugToolsPage/debugToolsPage', { orderCode }),
  },
  {
    name: '保险报案',
    icon: 'insurance',
    open: () => open('pages/page/workspace/insurance/insuranceClaim'),
  },
]

/** The part of an order that the tools need, for pages that don't have the whole order. */
export type ToolOrder = Pick<
  ShownOrder,
  | 'of'
  | 'id'
  | 'orderCode'
  | 'workOrderCode'
  | 'businessCategoryCode'
  | 'btnShow'
  | 'dueTime'
  | 'firstTaskName'
  | 'dataModel'
>

/** The same, made from a work order's record. */
export const toolOrder = (
  dataModel: WorkOrderDetail,
  { id, businessCategoryCode = '' }: { id: string; businessCategoryCode?: string },
): ToolOrder => ({
  of: 'work',
  id,
  businessCategoryCode,
  dataModel,
  orderCode: dataModel.orderCode,
  workOrderCode: dataModel.workOrderCode,
  btnShow: dataModel.workStatus === WORK.open,
  dueTime: dataModel.actualVisitTime,
  firstTaskName: firstTaskName(dataModel),
})

/** Opens one of the tools, even if the order's page wouldn't offer it. */
export const openTool = (name: string, order: ToolOrder): unknown =>
  TOOLS.find((tool) => tool.name === name)?.open(order as ShownOrder)

export const formatTools = (order: ShownOrder): OrderTool[] =>
  [...TOOLS, ...addedTools].filter(
    (tool) =>
      (!order.isGrab || BEFORE_GRAB.includes(tool.name)) &&
      (tool.name === '项目附件' || !onlyFiles(order)) &&
      (tool.offered?.(order) ?? true),
  )

async function openProblems(order: ShownOrder): Promise<void> {
  if (ofChain(order)) return goAddProblem(order)
  const { orderCode, workOrderCode, id, btnShow, of, businessCategoryCode } = order
  const { businessSceneCode, secondBizName: biz } = order.dataModel!
  if (of === 'work')
    return void open('pages/page/suborder/serviceManagement/problemList', {
      businessSceneCode,
      workOrderCode,
      orderCode,
      id,
      biz,
      pushType: 1,
      btnShow,
    })

  const codes = { orderCode, workOrderCode: '', businessSceneCode: businessCategoryCode, biz, btnShow }
  // Outside of projects, a user who hasn't reported a problem yet gets the form at once, not an empty list. Without a
  // network, the list shows the cached problems.
  const ask = () => toldInPlace(() => loadProductProblems({ orderCode }))
  const told = isProject(order) ? undefined : await withLoading('加载中', ask).catch(() => undefined)
  if (told && !told.ok) return showOnlyText(told.message || told.msg || '加载失败')
  if (!told || told.data.length)
    open('pages/page/suborder/serviceManagement/problemList', { ...codes, id, pushType: 1, type: 1 })
  else open('pages/page/suborder/serviceManagement/feedback', codes)
}

const written = (time: number | null | undefined) => (time ? date(time) : undefined)

/** Opens the form for a problem, with the order's times. `source` says from where. */
export function goAddProblem(order: ShownOrder, source?: 'yyOverdue'): void {
  const record = order.dataModel!
  const { needVisitTime, confirmVisitTime, needCompletionTime, actualVisitTime } = record
  open('pages/page/suborder/list/addProblem', {
    orderCode: order.orderCode,
    projectCode: record.projectCode,
    workStatus: '',
    btnShow: order.btnShow,
    timeSM: written(needVisitTime),
    timeQR: written(confirmVisitTime),
    timeYQYMD: written(order.dueTime),
    taskName: order.firstTaskName,
    timeSJSM: (order.of === 'work' ? needCompletionTime : actualVisitTime) ?? undefined,
    timeYQ: written(order.dueTime),
    orderStatus: order.of === 'work' ? record.wtpOrderState : record.orderStatus,
    appointment: record.appointment ? 1 : 0,
    payableState: record.payableState ? '1' : '2',
    firstSignInTime: record.firstSignInTime ?? undefined,
    source,
  })
}
