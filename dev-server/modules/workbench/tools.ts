import type { Tool, ToolGroup } from '../../../src/api/records/workbench'
import { collection } from '../../store'
import { madeFile } from '../files'
import { icon, type ToolName } from './icons'

interface Group {
  name: string
  colour: string
  tools: ToolName[]
}

const SITE: Group = {
  name: '现场工具',
  colour: '#267ef0',
  tools: ['工程相机', '施工日志', '项目物资管理', '返修记录'],
}
const GROWTH: Group = { name: '学习考核', colour: '#12a37a', tools: ['知行阁'] }
const SERVICE: Group = {
  name: '服务保障',
  colour: '#f0762b',
  tools: ['保险', '视频会议', '辅材商城', '晴川严选', '内部任务'],
}
const BUSINESS: Group = {
  name: '经营管理',
  colour: '#6a5ae0',
  tools: ['项目管理', '财经数据', '结算单', '服务投标', '施工日志'],
}
/** Ratings are only for providers, and the weekly exam is only for engineers. */
const GROWTH_OF_PROVIDER: Group = { ...GROWTH, tools: ['知行阁', '服务评价'] }
const GROWTH_OF_ENGINEER: Group = { ...GROWTH, tools: ['知行阁', '每周一考'] }

/** The tools for users without orders. They are so few that they fit into one row. */
const FEW: Group = { name: '常用工具', colour: '#267ef0', tools: ['工程相机', '知行阁', '晴川严选'] }
const WITHOUT_ORDERS = [FEW]
const BUSINESS_CENTRE: Group[] = [{ ...FEW, tools: [...FEW.tools, '视频会议'] }]

/** The tools for each kind of role. */
const GRANTED: Record<string, Group[]> = {
  0: [BUSINESS, { ...SITE, tools: ['工程相机', '项目物资管理', '返修记录'] }, GROWTH_OF_PROVIDER, SERVICE],
  1: [SITE, GROWTH_OF_ENGINEER, SERVICE],
  2: [
    { ...BUSINESS, tools: ['项目管理', '施工日志'] },
    { ...SITE, tools: ['工程相机', '返修记录'] },
    GROWTH_OF_PROVIDER,
    { ...SERVICE, tools: ['晴川严选'] },
  ],
  5: [
    { ...SITE, tools: ['工程相机', '施工日志', '返修记录'] },
    GROWTH_OF_PROVIDER,
    { ...SERVICE, tools: ['保险', '晴川严选'] },
  ],
  7: BUSINESS_CENTRE,
  8: BUSINESS_CENTRE,
  10: BUSINESS_CENTRE,
}
/** The tools for visitors without an account. */
const VISITOR: Group[] = [{ ...SITE, tools: ['工程相机', '返修记录'] }, GROWTH_OF_ENGINEER]

const groupsFor = (kind: string | undefined) =>
  kind === undefined ? VISITOR : (GRANTED[kind] ?? WITHOUT_ORDERS)

const icons = collection<{ id: string; code: string }>('toolIcons')

function iconOf(name: ToolName, colour: string): string {
  const id = `${name} ${colour}`
  return (
    icons.get(id) ?? icons.add({ id, code: madeFile(`${name}.png`, { svg: icon(name, colour) }).attachCode })
  ).code
}

export const toolsFor = (
  kind: string | undefined,
  unread: Partial<Record<ToolName, number>> = {},
): ToolGroup[] =>
  groupsFor(kind).map(({ name, colour, tools }) => ({
    toolTypeName: name,
    toolList: tools.map((toolName) => ({
      ...toolOf(toolName, colour),
      unreadCount: unread[toolName] ?? 0,
    })),
  }))

const toolOf = (toolName: ToolName, colour: string): Tool => ({
  toolName,
  toolCode: `TOOL-${toolName}`,
  toolPath: PAGES[toolName] ?? '',
  toolIcon: iconOf(toolName, colour),
  unreadCount: 0,
})

// ---- Search ----

/** Further search words for the tools. */
const ALSO: Partial<Record<string, string>> = {
  晴川严选: '服务商城 配件 工具',
  辅材商城: '材料 线缆',
  工程相机: '拍照 水印',
  每周一考: '考试',
  视频会议: '开会',
  带宽计算: '码率 存储',
  综合布线: '网线 线缆',
}
/** Tools that are web pages. They can only be found by searching. */
const PAGES: Partial<Record<ToolName, string>> = {
  带宽计算: '/h5-wtp/tools/bandwidth',
  综合布线: '/h5-wtp/tools/cabling',
}

/** Finds tools of the role, and those for everybody. */
export function searchTools(kind: string, keyword: string): Tool[] {
  const granted = new Map(
    groupsFor(kind).flatMap(({ tools, colour }) => tools.map((name) => [name, colour] as const)),
  )
  for (const name of Object.keys(PAGES) as ToolName[]) granted.set(name, '#0e9aa7')
  return [...granted]
    .filter(([name]) => !!keyword && `${name} ${ALSO[name] ?? ''}`.includes(keyword))
    .map(([name, colour]) => toolOf(name, colour))
}
