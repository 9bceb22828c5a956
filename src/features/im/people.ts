import { queryGroupList } from '@/api/im'
import { nim } from '@/api/nim'
import type { Conversation, Team, TeamMember } from '@/api/records/im'
import { showOnlyText } from '@/platform/feedback'
import { imInfo, updateGroups } from './store'

// ---- Teams ----

/**
 * Answers all members. With `ordered` the owner comes first, then the managers, then the others, each in the order of
 * joining.
 */
export async function getAllMemebers(
  teamId: string,
  roleQueryType: 0 | 1 = 0,
  ordered = false,
): Promise<TeamMember[]> {
  const all: TeamMember[] = []
  let nextToken = ''
  do {
    const page = await nim.getTeamMemberList({ teamId, roleQueryType, nextToken })
    all.push(...page.memberList)
    nextToken = page.nextToken
  } while (nextToken)
  const rank = { 1: 0, 2: 1, 0: 2 }
  return ordered
    ? all.sort((a, b) => rank[a.memberRole] - rank[b.memberRole] || a.joinTime - b.joinTime)
    : all
}

export const transferTeamOwner = (teamId: string, accountId: string) =>
  nim.transferTeam({ teamId, accountId })
/** `memberRole` 2: managers; 0: ordinary members. */
export const updateTeamMemberRole = (teamId: string, accountIds: string[], memberRole: 0 | 2 = 2) =>
  nim.updateTeamMemberRole({ teamId, accountIds, memberRole })
export const updateTeamInfo = (
  teamId: string,
  info: Partial<Pick<Team, 'name' | 'avatar' | 'joinMode' | 'serverExtension'>>,
) => nim.updateTeamInfo({ teamId, info })
export const inviteMember = (teamId: string, accountIds: string[]) =>
  nim.inviteTeamMembers({ teamId, accountIds })
export const kickMember = (teamId: string, accountIds: string[]) =>
  nim.kickTeamMembers({ teamId, accountIds })

/** Shows `words` to the user if the request fails, and rejects. */
async function told<T>(words: string, asked: Promise<T>): Promise<T> {
  try {
    return await asked
  } catch (failure) {
    showOnlyText(words)
    throw failure
  }
}

export const qx_getTeamInfo = (teamId: string): Promise<Team> =>
  told('获取群信息失败!', nim.getTeamInfo({ teamId }))
export const qx_getConversation = (conversationId: string): Promise<Conversation> =>
  told('获取单个会话信息失败!', nim.getConversation({ conversationId }))

// ---- Contacts ----

export async function manageFriend(accountId: string, action: 'add' | 'delete' = 'add'): Promise<true> {
  if (action === 'add') await told('添加好友失败！', nim.addFriend({ accountId }))
  else await told('删除好友失败！', nim.deleteFriend({ accountId, deleteAlias: true }))
  return true
}

/**
 * Subscribes to the online state of these people for one day, beginning with the current one. Any other `action` than 1
 * ends it.
 */
export const subscribeUserStatus = (accountIds: string[], action = 1) =>
  nim.subscribeUserStatus({ accountIds, seconds: action === 1 ? 86_400 : 0 })

// ---- Groups of conversations: the server's list, matched with the groups of the chat service ----

export async function getAllGroupsInfo(): Promise<void> {
  try {
    const { ok, data } = await queryGroupList({ accountId: imInfo.account }, { quiet: true })
    if (!ok) return
    // Keeps the ids of the chat service's groups until it has answered again.
    const before = new Map(imInfo.groups.map(({ groupCode, groupId }) => [groupCode, groupId]))
    updateGroups(data.map((group) => ({ ...group, groupId: before.get(group.groupCode) })))
    const found = await nim.getConversationGroups()
    updateGroups(
      imInfo.groups.map((group) => ({
        ...group,
        groupId: found.find(({ name }) => name === group.groupCode)?.groupId,
      })),
    )
  } catch (error) {
    console.warn('The groups of conversations could not be loaded', error)
  }
}

/** The chat service's group for a title such as "稍后处理". It is created at the first use. */
export async function getTargetGroups(
  title: string,
): Promise<{ success: true; data: string } | { success: false }> {
  const group = imInfo.groups.find((one) => one.title === title)
  if (!group) return { success: false }
  if (group.groupId) return { success: true, data: group.groupId }
  try {
    const { groupId } = await nim.createConversationGroup({ name: group.groupCode })
    updateGroups(imInfo.groups.map((one) => (one.id === group.id ? { ...one, groupId } : one)))
    return { success: true, data: groupId }
  } catch {
    return { success: false }
  }
}

/** Adds conversations to a group of the chat service, or removes them if `mode` isn't 1. */
export function qx_sessionMarking(conversationIds: string[], groupId: string, mode = 1): Promise<boolean> {
  const asked = { groupId, conversationIds }
  const done = mode === 1 ? nim.addConversationsToGroup(asked) : nim.removeConversationsFromGroup(asked)
  return done.then(
    () => true,
    () => false,
  )
}
