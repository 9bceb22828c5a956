import { reactive } from 'vue'
import type { Profile } from '@/api/records/im'
import { hasTab, updateTabBarList } from '@/session'
import type { Group } from './declarations'

/** The state of the chat that all pages share. Only the functions below change it. */
export const imInfo = reactive({
  account: '',
  token: '',
  /** 0: not logged in yet, 1: logged in, 2: logged out. */
  loginStatus: 0 as 0 | 1 | 2,
  /** The number of unread messages, without muted conversations. */
  unReadNum: 0,
  /** The loaded profiles by account. */
  localUsers: {} as Record<string, Profile>,
  /** The groups above the list of conversations, in their order. */
  groups: [] as Group[],
  /** The user's token for calls. */
  vqToken: '',
  /** The account or team of the open chat. */
  chattingObj: '',
  chatPageScrolling: false,
  dataSyncStatus: 'start' as 'start' | 'finish' | 'fail',
  /** 0: disconnected, 1: connected, 2: connecting, 3: waiting for the next attempt. */
  connectStatus: 1 as 0 | 1 | 2 | 3,
})

export const updateImInfo = (to: Pick<typeof imInfo, 'account' | 'token' | 'loginStatus'>) =>
  void Object.assign(imInfo, to)
export const updateVQInfo = (vqToken: string) => void (imInfo.vqToken = vqToken)
export const updateLocalUser = (users: Record<string, Profile>) => void (imInfo.localUsers = users)
export const updateGroups = (groups: Group[]) => void (imInfo.groups = groups)
export const updateChattingObj = (target: string) => void (imInfo.chattingObj = target)
export const updateChatPageScrollState = (scrolling: boolean) => void (imInfo.chatPageScrolling = scrolling)

/** The tab "沟通". Who doesn't have it finds his chats on the tab "我的". */
export const HOME = 'pages/page/im/home'

/** Also updates the badge of the tab that leads to the chats. */
export function updateUnreadNum(count?: number): void {
  imInfo.unReadNum = Number(count) || 0
  updateTabBarList({ text: hasTab(HOME) ? '沟通' : '我的', count: imInfo.unReadNum })
}

/** Sets the number next to a group's name, by its `groupCode`. */
export function updateTagerGroup({ key, count }: { key: string; count: number }): void {
  const group = imInfo.groups.find(({ groupCode }) => groupCode === key)
  if (group) group.count = count
}
