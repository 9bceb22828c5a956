import { computed, reactive } from 'vue'
import { getDealWithLaterList, getProjectList, getSessionListWithCustomGroup } from '@/api/im'
import { nim } from '@/api/nim'
import type { ProjectConversations, TodoMessage } from '@/api/records/contact'
import type { Conversation } from '@/api/records/im'
import { projectSortOfSessions, sortOfSessions } from '@/lib/im/order'
import { storage } from '@/platform/storage'
import type { Group } from '../declarations'
import { getAllGroupsInfo, getTargetGroups } from '../people'
import { aitMeList, allSessions, knowSessions, sessionOf, unreadSessionList } from '../sessions'
import { imInfo, updateGroups, updateTagerGroup } from '../store'

/**
 * The groups above the list of conversations, and what they contain. They are cached on the phone for use without a
 * network.
 */
interface Lists {
  account: string
  groups: Group[]
  /** The messages in the group "稍后处理". */
  later: TodoMessage[]
  projects: ProjectConversations[]
  /** The conversations in the user's own groups, by the id of the group. */
  custom: Record<string, string[]>
}
declare module '@/platform/storage' {
  interface StoredValues {
    imLists: Lists
  }
}

const nothing = (): Lists => ({ account: imInfo.account, groups: [], later: [], projects: [], custom: {} })
export const lists = reactive<Lists>({ ...nothing(), account: '' })

/** Loads the cached groups of this user. */
export function recallLists(): void {
  if (lists.account === imInfo.account) return
  const known = storage.get('imLists')
  Object.assign(lists, known?.account === imInfo.account ? known : nothing())
  if (!imInfo.groups.length) updateGroups(lists.groups)
}
function keep(change: Partial<Lists>): void {
  Object.assign(lists, change)
  storage.set('imLists', { ...lists })
}

const LATER = '稍后处理'
const laterGroup = computed(() => imInfo.groups.find(({ title }) => title === LATER)?.groupId)
export const waits = ({ groupIds }: Conversation): boolean =>
  !!laterGroup.value && !!groupIds?.includes(laterGroup.value)
/** The conversations in the group "稍后处理". */
export const dealLaterList = computed(() => sortOfSessions(allSessions.value.filter(waits)))

export const customGroupList = ({ id }: Group): Conversation[] =>
  projectSortOfSessions((lists.custom[id] ?? []).flatMap((conId) => sessionOf(conId) ?? []))

/** The conversations of a project. Its internal team is marked. */
export const sessionsOfProject = ({ cons }: ProjectConversations): Conversation[] =>
  projectSortOfSessions(
    cons.flatMap(({ conId, innerProjectMark }) => {
      const found = sessionOf(conId)
      return found ? { ...found, innerProjectMark: innerProjectMark === '1' } : []
    }),
  )

/** The numbers next to the names of the groups, by `groupCode`. */
export const counts = computed(() => ({
  unread: unreadSessionList.value.length,
  aitMe: aitMeList.value.length,
  dealWithLater: dealLaterList.value.length + lists.later.length,
}))
export function count(): void {
  for (const [key, number] of Object.entries(counts.value)) updateTagerGroup({ key, count: number })
}

// ---- Loading; after a failure the old data is kept ----

/**
 * Prefetches everything for use without a network. Lists that have been loaded before are refreshed when the user opens
 * them.
 */
export async function loadLists(): Promise<void> {
  await loadGroups()
  await loadLater()
  if (!lists.projects.length) await loadProjects()
  for (const group of imInfo.groups)
    if (group.defaultState === '0' && !lists.custom[group.id]) await loadCustom(group)
}

export async function loadGroups(): Promise<void> {
  await getAllGroupsInfo()
  keep({ account: imInfo.account, groups: imInfo.groups })
}

export async function loadLater(): Promise<void> {
  const target = await getTargetGroups(LATER)
  if (target.success) {
    const found = await nim.getConversationList({ offset: 0, limit: 100, groupId: target.data })
    await knowSessions(found.map((one) => one.conversationId))
  }
  const { ok, data } = await getDealWithLaterList({ accountId: imInfo.account }, { quiet: true })
  if (ok) keep({ later: data.todos ?? [] })
}

export async function loadProjects(): Promise<void> {
  const { ok, data } = await getProjectList({ accountId: imInfo.account }, { quiet: true })
  if (!ok) return
  await knowSessions(data.flatMap(({ cons }) => cons.map(({ conId }) => conId)))
  keep({ projects: data })
}

export async function loadCustom({ id }: Group): Promise<void> {
  const { ok, data } = await getSessionListWithCustomGroup({ groupId: id }, { quiet: true })
  if (!ok) return
  const ids = (data ?? []).map(({ conId }) => conId)
  await knowSessions(ids)
  keep({ custom: { ...lists.custom, [id]: ids } })
}

export const dropFromCustom = ({ id }: Group, conversationId: string): void =>
  keep({ custom: { ...lists.custom, [id]: lists.custom[id]!.filter((one) => one !== conversationId) } })
export const dropLater = (messageId: string): void =>
  keep({ later: lists.later.filter((one) => one.messageId !== messageId) })
