/*
 * Works out which tools an order offers and carries out the one that is tapped. formatTools
 * filters a fixed table by the order's category, menus and task cards, and clickgird takes one of
 * the resulting entries and acts on its name. Problem reports branch once more: chain stores go
 * straight to the form, others to the list of problems.
 */
import { KIND } from '@/api/records/sop'
import { askPrivacy } from '@/features/consent'
import { enterIM, openServiceConsult } from '@/features/im'
import { date } from '@/lib/time'
import { emit } from '@/platform/events'
import { open } from '@/platform/pages'
import type { IconName } from '@/ui/icons'
import type { OpenOrder } from './order'

/**
 * The names are also the keys of the logic: a new one needs a row in TOOLS and a case in
 * clickgird, and is offered to every order without onlyFiles unless formatTools restricts it.
 */
export type ToolName = '项目附件' | '服务问题反馈' | '设备返修' | '技术咨询' | '调试工具下载' | '保险报案'

/** Every tool that an order can offer, in the order in which they stand. */
const TOOLS: [name: ToolName, icon: IconName][] = [
  ['项目附件', 'attachment'],
  ['服务问题反馈', 'problems'],
  ['设备返修', 'repair'],
  ['技术咨询', 'consult'],
  ['调试工具下载', 'download'],
  ['保险报案', 'insurance'],
]

export interface Tool {
  name: ToolName
  icon: IconName
}

/** What decides about the tools. */
type Offering = Pick<
  OpenOrder,
  'businessCategoryCode' | 'menuList' | 'taskDetailedArray' | 'isSupportOrderAbarbeitung'
>

export function formatTools(order: Offering): Tool[] {
  const cards = order.taskDetailedArray
  // Only the first card is looked at. With no cards the name is undefined, and the flag alone
  // decides.
  const onlyFiles = cards[0]?.taskName === '支持' || order.isSupportOrderAbarbeitung
  const offered = (name: ToolName) => {
    // Checked before onlyFiles, so support orders can keep their attachments. Category 20 needs
    // the menu entry, while other categories don't; the conversion to a string makes 20 and '20'
    // equal.
    if (name === '项目附件')
      return String(order.businessCategoryCode) !== '20' || !!order.menuList.MENU_ORDER_ATTACH
    if (onlyFiles) return false
    // The download needs at least one debug card; the remaining tools have no further condition.
    return name !== '调试工具下载' || cards.some(({ taskType }) => taskType === KIND.debug)
  }
  return TOOLS.filter(([name]) => offered(name)).map(([name, icon]) => ({ name, icon }))
}

/** Chain stores report problems on a page of their own. */
const ofChain = ({ dataModel }: OpenOrder) =>
  ['连锁项目', '晴川服务'].includes(dataModel!.secondBizName) ||
  Number(dataModel!.secondBusinessCategoryCode) === 2000

function openProblems(order: OpenOrder): void {
  const record = order.dataModel!
  if (ofChain(order)) return goAddProblem(order)
  open('pages/page/suborder/serviceManagement/problemList', {
    businessSceneCode: record.businessSceneCode,
    workOrderCode: record.workOrderCode,
    orderCode: order.orderCode,
    id: order.id,
    biz: record.secondBizName,
    pushType: 1,
    btnShow: order.btnShow,
  })
}

/**
 * Null and 0 both count as not set and give undefined instead of a date.
 */
const written = (time: number | null) => (time ? date(time) : undefined)

/** The form for a problem, with the order's times; `source` names what led there. */
export function goAddProblem(order: OpenOrder, source?: 'yyOverdue'): void {
  const record = order.dataModel!
  open('pages/page/suborder/list/addProblem', {
    orderCode: order.orderCode,
    projectCode: record.projectCode,
    workStatus: '',
    btnShow: order.btnShow,
    timeSM: written(record.needVisitTime),
    timeQR: written(record.confirmVisitTime),
    timeYQYMD: written(record.actualVisitTime),
    taskName: order.firstTaskName,
    timeSJSM: record.needCompletionTime ?? undefined,
    timeYQ: written(record.actualVisitTime),
    orderStatus: record.wtpOrderState,
    appointment: record.appointment,
    payableState: record.payableState ? '1' : '2',
    firstSignInTime: record.firstSignInTime ?? undefined,
    source,
  })
}

export async function clickgird(order: OpenOrder, { name }: Tool): Promise<void> {
  const { orderCode, btnShow } = order
  // Problems, repair and consult read fields of the record, so it must be loaded before they are
  // used; the other tools don't touch it.
  const record = order.dataModel!
  /** The duty desk sees at once which order it is about. */
  const sendCard = () => void setTimeout(() => emit('customEvent', { orderCode }), 2000)
  switch (name) {
    case '项目附件':
      open('pages/page/suborder/serviceManagement/dataDownload', { orderCode, btnShow })
      break
    case '服务问题反馈':
      openProblems(order)
      break
    case '设备返修':
      // The repair form opens only after consent; a refusal ends the tap without a message from
      // here.
      if (await askPrivacy(14, { key: 'SBFXprivacy', value: 'SBFXagree', title: '设备返修-隐私政策概要' }))
        open('pages/page/suborder/list/repair', {
          orderCode,
          khname: record.contact,
          khphone: record.contactTel,
        })
      break
    case '技术咨询':
      // The consultation starts only if enterIM answers truthy. sendCard is handed over as a
      // callback, and its event follows two seconds after it is called.
      if (await enterIM()) await openServiceConsult(record.consultTid, '', record.dutyAccount, sendCard)
      break
    case '调试工具下载':
      open('pages/page/suborder/debugToolsPage/debugToolsPage', { orderCode })
      break
    case '保险报案':
      open('pages/page/workspace/insurance/insuranceClaim')
      break
  }
}
