import { computed, reactive, watch } from 'vue'
import { countNotPassBasicCert } from '@/api/courses'
import type { Address } from '@/platform/pages'
import { session } from './user'

export interface Tab {
  pagePath: Address
  text: string
  /** The number in its badge; 0 hides it. */
  count?: number
  /** The badge is a dot without a number. */
  isDot?: boolean
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A tab was tapped twice within 300 ms. */
    dbClick: Tab
  }
}

const pages = {
  工作台: 'pages/page/workspace/engineer/index',
  首页: 'pages/page/onSite/projectService/projectService',
  工单: 'pages/page/suborder/list/index',
  服务单: 'pages/page/suborder/serviceManagement/serviceManagement',
  服务日志: 'pages/page/onSite/serviceLog/serviceLog',
  问题管理: 'pages/page/onSite/problemManagement/problemManagement',
  沟通: 'pages/page/im/home',
  社区: 'pages/page/ecologicalCommunity/ecologicalCommunity',
  学习: 'pages/page/ecologicalCommunity/courseListNew',
  晓问: 'pages/page/xiaoWen/xiaoWen',
  我的: 'pages/page/personal/personalCenter/index',
} satisfies Record<string, Address>

const tabs = (...texts: (keyof typeof pages)[]): Tab[] =>
  texts.map((text) => ({ text, pagePath: pages[text] }))

/** The tabs by kind of role. Each list keeps the badges of its own tabs. */
const lists = reactive({
  serviceEngineer: tabs('工作台', '工单', '沟通', '社区', '学习', '我的'),
  administrators: tabs('工作台', '服务单', '沟通', '社区', '学习', '我的'),
  ResidentEngineer: tabs('首页', '服务日志', '问题管理', '沟通', '学习', '我的'),
  noAcceptOrdersEngineer: tabs('社区', '学习', '晓问', '我的'),
  serviceCenter: tabs('社区', '工作台', '学习', '沟通', '我的'),
  temporaryAdmin: tabs('工单', '学习', '我的'),
  browserMode: tabs('工作台', '社区', '学习', '我的'),
})

/** Answers which list of tabs a user has, by his role number and whether he comes from outside. */
export function tabsFor(roleNumber: string, loggedIn: boolean, isThird?: string): keyof typeof lists {
  if (!loggedIn) return 'browserMode'
  switch (roleNumber) {
    case '1':
      return 'serviceEngineer'
    case '2':
      return 'ResidentEngineer'
    case '3':
      return 'administrators'
    case '4':
    case '6':
      return isThird === '1' ? 'serviceCenter' : 'noAcceptOrdersEngineer'
    case '7':
    case '8':
    case '10':
      return 'serviceCenter'
    default:
      return 'temporaryAdmin'
  }
}

/** The tabs of the present user. */
export const tabBarList = computed(
  () => lists[tabsFor(session.roleNumber, session.loggedIn, session.user.isThird)],
)

/** Whether this page is one of the present user's tabs. */
export const hasTab = (address: string): boolean =>
  tabBarList.value.some(({ pagePath }) => pagePath === address)

// Clears the badges when another user logs in.
watch(
  () => session.user.id,
  () => {
    for (const tab of Object.values(lists).flat()) delete tab.count
  },
  { flush: 'sync' },
)

/** Sets the badge of the tab with this text, if the present user has it. */
export function updateTabBarList({ text, count }: { text: string; count?: number }): void {
  const tab = tabBarList.value.find((one) => one.text === text)
  if (tab) tab.count = Number(count) || 0
}

/** Loads how many basic certificates the user still has to pass, for the badge of 学习. */
export async function getNotReadCount(): Promise<void> {
  const answer = await countNotPassBasicCert().catch(() => undefined)
  if (answer?.ok) updateTabBarList({ text: '学习', count: Number(answer.data) })
}
