/*
 * Opens the tools of the workbench and reports their use. A tap goes through the login check, then
 * to the URL sent with the tool or to the action stored under its name. The answer of that action
 * controls the report: only an exact false suppresses it. Some actions first ask for privacy
 * consent or fetch data, so they are asynchronous and are awaited before anything is counted.
 */
import { DISPOSE } from '@/api/records/states'
import { getShopUrl, fyshopStatic } from '@/api/mall'
import { toolAddLog } from '@/api/workbench'
import type { MaterialCounts, Tool } from '@/api/records/workbench'
import { askPrivacy } from '@/features/consent'
import { useSubmit } from '@/lib/submit'
import { hideLoading, showLoading, showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { actionUniversalReport, beforeCheckIsLogin, session } from '@/session'

/** Data of the workbench that some tools need. */
export interface ToolExtra {
  /**
   * May be missing when the counts haven't been loaded; openMaterials then passes undefined for
   * them.
   */
  materials?: MaterialCounts
}

/**
 * Both shop tools share one consent key and differ only in the title shown.
 */
const mallConsent = (title: string) =>
  askPrivacy(12, { key: 'FCSCprivacy', value: 'FCSCagree', title: `${title}-隐私政策概要` })

async function openMall(): Promise<boolean> {
  if (!(await mallConsent('辅材商城'))) return false
  const { phone, name, userAccount } = session.user
  showLoading()
  // A rejected request becomes an empty string and an answer that isn't ok becomes false, so one
  // check below covers both, and the loading sign is hidden in either case.
  const url = await getShopUrl({ telephone: phone }, { quiet: true }).then(
    ({ ok, data }) => ok && data,
    () => '',
  )
  hideLoading()
  if (!url) {
    showOnlyText('获取商城路径失败')
    return false
  }
  // Sent without waiting; a failure here must not keep the shop from opening.
  fyshopStatic({ name, phone, userAccount }, { quiet: true }).catch(() => {})
  open('pages/page/webView/materialWebview', { type: '辅材商城', url })
  return true
}

function openMaterials({ materials }: ToolExtra) {
  // A time such as '2024-05' gives '2024' and '05'. Without one, the split of the empty string
  // leaves yearSub empty and monthSub undefined.
  const [yearSub, monthSub] = (materials?.defaultTime ?? '').split('-')
  open('pages/page/suborder/materialManage/index', {
    noManagerCount: materials?.noManagerCount,
    asManagerCount: materials?.asManagerCount,
    isWarehouseManager: materials?.isWarehouseManager,
    yearSub,
    monthSub,
  })
}

function openLogs() {
  actionUniversalReport({
    eventName: '打开施工日志',
    page: '工作台',
    element: '施工日志菜单',
    modelType: 2,
    nextPage: '施工日志',
  })
  open('pages/page/workspace/logStatistics/logStatistics', { type: 'work' })
}

/**
 * The actions of the tools, by name. If one answers false, its use isn't counted: it didn't open, or it is the camera,
 * which counts itself.
 */
const TOOLS: Record<string, (extra: ToolExtra) => unknown> = {
  待执行: () => open('pages/page/suborder/list/newIndex', { disposeState: DISPOSE.toStart }),
  执行中: () => open('pages/page/suborder/list/newIndex', { disposeState: DISPOSE.working }),
  待预约: () => open('pages/page/suborder/list/newIndex', { disposeState: DISPOSE.toAppoint }),
  项目管理: () => open('pages/page/suborder/projectManage/index', { disposeState: 3 }),
  项目物资管理: openMaterials,
  内部任务: () => open('pages/page/webView/webView', { type: '内部任务' }),
  // When consent is refused, the falsy answer itself is returned and the page stays closed.
  async 知行阁() {
    const asked = { key: 'ZXGprivacy', value: 'ZXGagree', title: '知行阁-隐私政策概要' }
    return (await askPrivacy(16, asked)) && open('pages/page/webView/webView', { type: '知行阁' })
  },
  辅材商城: openMall,
  晴川严选: async () =>
    (await mallConsent('晴川严选')) && open('pages/page/webView/materialWebview', { type: '服务商城' }),
  服务评价: () => open('pages/page/workspace/serviceAppraise/index'),
  施工日志: openLogs,
  返修记录: () => open('pages/page/suborder/list/repairList'),
  async 工程相机() {
    // The camera module is loaded on first use; later imports reuse it.
    await (await import('@/features/media')).openEngineeringCamera()
    return false
  },
  财经数据: () => open('pages/page/economicData/economicData'),
  结算单: () => open('pages/page/bill/settlementOrder'),
  服务投标: () => open('pages/page/workspace/serviceBidding/serviceBidding'),
  视频会议: () => open('pages/page/workspace/videoMeeting/index'),
  每周一考: () => open('pages/page/ecologicalCommunity/examEveryMonday'),
  保险: () => open('pages/page/workspace/insurance/index'),
}

/** Opens a tool: the URL that the server has sent for it, or the page for its name. */
const toolsJumpRouter = useSubmit(async (tool: Tool, extra: ToolExtra = {}) => {
  const { toolName, toolCode, toolPath } = tool
  // Object.hasOwn keeps inherited names such as 'toString' from passing as tools. A tool with a
  // URL needs no entry in TOOLS, and the URL wins if it has both.
  if (!toolPath && !Object.hasOwn(TOOLS, toolName)) return showOnlyText(`当前版本还不支持“${toolName}”`)
  const opened = toolPath
    ? open('pages/page/webView/webView', { url: toolPath })
    : await TOOLS[toolName]!(extra)
  // Actions that return nothing, such as openMaterials, are counted as well. The report isn't
  // awaited, and its failure is ignored.
  if (opened !== false) toolAddLog({ toolName, toolCode }, { quiet: true }).catch(() => {})
})

/**
 * The tool runs as a callback of the login check, so session.user is read only after that.
 */
export const itemMidemunu = (tool: Tool, extra?: ToolExtra): void =>
  beforeCheckIsLogin(() => void toolsJumpRouter.run(tool, extra))
