/*
 * Keeps the teams of the chat and answers the phones' requests to read or change them. A request
 * that changes a team first passes `teamFor` or `teamBy`, which check membership and role; a
 * helper then changes the stored team, announces it in the chat and sends events to the members.
 * The exported helpers check no rights, so other callers must do that first. Each team must have
 * exactly one member with role 1, since `ownerOf` relies on finding one.
 */
import { notificationType } from '../../../src/lib/im/message'
import { IM_CODE, type ConversationMarks, type TeamMember } from '../../../src/api/records/im'
import { now } from '../../clock'
import { refuse } from '../../on'
import { newId } from '../../store'
import { STAFF } from '../people'
import { chat } from './chat'
import { projectsFor } from './orders'
import {
  announce,
  changed,
  conversations,
  marksIn,
  marksOfTeam,
  memberOf,
  news,
  teamRecord,
  teams,
  userOf,
  type StoredTeam,
} from './model'

/** Finds the team if the user is a member. */
export function teamFor(account: string, teamId: string): StoredTeam {
  const team = teams.get(teamId)
  // A dismissed team stays in the store, but is refused here as if the user weren't a member.
  if (!team || team.dismissed || !memberOf(team, account)) refuse('您不在该群聊中', IM_CODE.notFound)
  return team
}

/**
 * Role 0 is an ordinary member, 1 the owner and 2 a manager. Any role but 0 passes, so the owner
 * counts as a manager too.
 */
export const isManager = (team: StoredTeam, account: string) => !!memberOf(team, account)?.memberRole
export const isOwner = (team: StoredTeam, account: string) => memberOf(team, account)?.memberRole === 1

/** Finds the team if the user may change it. */
function teamBy(account: string, teamId: string, rule = isManager): StoredTeam {
  // The default rule lets the owner and managers through; callers pass `isOwner` for what is
  // reserved for the owner.
  const team = teamFor(account, teamId)
  return rule(team, account) ? team : refuse('您暂无权限操作', IM_CODE.noRight)
}

/** The robot can't be a manager or owner, since it couldn't give the team back. */
export const isRobot = (accountId: string) => accountId === STAFF.robot.imAccount

const newMember = (accountId: string, memberRole: TeamMember['memberRole'] = 0): TeamMember => ({
  accountId,
  memberRole,
  joinTime: now(),
  teamNick: '',
})

export function createTeam(
  owner: string,
  name: string,
  others: string[],
  more: Partial<Pick<StoredTeam, 'joinMode' | 'serverExtension' | 'marks' | 'queryMsgSet'>> = {},
): StoredTeam {
  // The owner is taken out here because he is added separately with his role; otherwise he would
  // be a member twice.
  const accounts = [...new Set(others)].filter((one) => one !== owner && userOf(one))
  // `more` comes after the defaults, so it overrides them, but before the members, which it can't
  // replace.
  const team = teams.add({
    teamId: newId(),
    name: name.slice(0, 50),
    avatar: '',
    joinMode: 0,
    serverExtension: '',
    queryMsgSet: '1',
    ...more,
    members: [newMember(owner, 1), ...accounts.map((one) => newMember(one))],
    createTime: now(),
    dismissed: false,
  })
  announce(owner, team.teamId, notificationType.addTeamMembers, { targetIds: accounts })
  return team
}

export function addMembers(team: StoredTeam, actor: string, accountIds: string[]): void {
  const added = accountIds.filter((one) => userOf(one) && !memberOf(team, one))
  // Without anybody new there is neither an announcement nor an event.
  if (!added.length) return
  team.members = [...team.members, ...added.map((one) => newMember(one))]
  announce(actor, team.teamId, notificationType.addTeamMembers, { targetIds: added })
  updated(team)
}

/** Removes members, who are told about it. */
export function removeMembers(team: StoredTeam, actor: string, accountIds: string[]): void {
  const gone = accountIds.filter((one) => memberOf(team, one))
  if (!gone.length) return
  // It counts as leaving if the actor removes just himself; anything else is announced as a
  // removal by somebody.
  const left = gone.length === 1 && gone[0] === actor
  const type = left ? notificationType.leaveTeam : notificationType.teamKick
  team.members = team.members.filter(({ accountId }) => !gone.includes(accountId))
  announce(actor, team.teamId, type, { targetIds: gone })
  // These people are no longer in `team.members`, so `updated` below doesn't reach them and they
  // need their own event.
  for (const one of gone) news(one, 'onTeamLeft', teamRecord(team, one))
  updated(team)
}

/** Name and picture of the team are part of each member's list. */
function updated(team: StoredTeam): void {
  for (const { accountId } of team.members) {
    news(accountId, 'onTeamInfoUpdated', teamRecord(team, accountId))
    // Conversations are stored under account, kind 2 and team id. One that the member has deleted
    // is left alone.
    const own = conversations.get(`${accountId}|2|${team.teamId}`)
    if (own && !own.deleted) changed(own)
  }
}

chat('getTeamInfo', ({ data: { teamId }, account }) => {
  const team = teams.get(teamId)
  // Former members still have a conversation with the team, so they can read its record after
  // leaving. Dismissed teams are answered as well.
  const wasIn = !!conversations.get(`${account}|2|${teamId}`)
  return team && (wasIn || memberOf(team, account))
    ? teamRecord(team, account)
    : refuse('群聊不存在', IM_CODE.notFound)
})

/**
 * Phones may only set a team's project, and only one of the user's own. Other marks decide who answers in the team, so
 * only the server sets them.
 */
function projectIn(
  serverExtension: unknown,
  account: string,
): { projectNo: string; projectName: string } | undefined {
  const { projectNo } = marksOfTeam({ serverExtension: String(serverExtension) })
  // Without a project the result is undefined, and any other marks that the phone sent are
  // ignored.
  if (!projectNo) return undefined
  // The name is taken from the stored project, not from what the phone sent.
  const own = projectsFor(userOf(account)!).find(({ project }) => project.projectCode === projectNo)
  return own
    ? { projectNo, projectName: own.project.projectName }
    : refuse('只能关联您参与的项目', IM_CODE.noRight)
}

/** Copies the marks into the conversations of all members, also of those who join later. */
function markLists(team: StoredTeam, marks: ConversationMarks): void {
  team.marks = { ...team.marks, ...marks }
  for (const { accountId } of team.members) {
    const own = conversations.get(`${accountId}|2|${team.teamId}`)
    // The new marks are merged into those of the conversation, so its other marks stay.
    if (own) own.serverExtension = JSON.stringify({ ...marksIn(own), ...marks })
  }
}

chat('updateTeamInfo', ({ data: { teamId, info }, account }) => {
  const team = teamBy(account, teamId)
  const { name, avatar, joinMode } = info
  // A missing name means that it doesn't change; a blank one is refused. This and the other
  // refusals come before the first change, so a refused request leaves the team as it was.
  if (name !== undefined && !String(name).trim()) refuse('群名称不能为空', 414)
  const project = projectIn(info.serverExtension, account)
  const marks = marksOfTeam(team)
  if (project && marks.processNo) refuse('流程群不能修改关联项目', IM_CODE.noRight)
  // The team's other marks are kept beside the new project. Without a project this is undefined
  // and is filtered out below.
  const serverExtension = project && JSON.stringify({ ...marks, ...project })
  // Only fields that were sent are left after the filter, and just these are stored and announced.
  // An empty `avatar` isn't undefined, so it passes and clears the picture.
  const given = Object.entries({
    name: name && String(name).slice(0, 50),
    avatar: avatar && String(avatar),
    joinMode: joinMode === undefined ? undefined : Number(joinMode) === 1 ? 1 : 0,
    serverExtension,
  }).filter(([, value]) => value !== undefined)
  const change = Object.fromEntries(given)
  Object.assign(team, change)
  if (project) markLists(team, { projectNo: project.projectNo })
  announce(account, teamId, notificationType.teamUpdateInfo, { updatedTeamInfo: change })
  updated(team)
})

chat('getTeamMemberList', ({ data: { teamId, roleQueryType, nextToken, limit = 100 }, account }) => {
  // With a `roleQueryType`, only the owner and the managers are listed.
  const all = teamFor(account, teamId).members.filter(({ memberRole }) => !roleQueryType || memberRole)
  // The token is the position of the next member as text. With 250 members and pages of 100 the
  // answers carry 100, then 200, then an empty token at the end.
  const from = Number(nextToken) || 0
  const end = from + Math.min(limit, 100)
  return { memberList: all.slice(from, end), nextToken: end < all.length ? String(end) : '' }
})
chat('getTeamMemberListByIds', ({ data: { teamId, accountIds }, account }) => {
  const team = teamFor(account, teamId)
  // Accounts that aren't members are skipped; the request is refused only if none is found.
  const found = accountIds.flatMap((one) => memberOf(team, one) ?? [])
  return found.length ? found : refuse('群昵称不存在', IM_CODE.noTeamNick)
})

chat('inviteTeamMembers', ({ data: { teamId, accountIds }, account }) => {
  const team = teamFor(account, teamId)
  // With `joinMode` 1, ordinary members can't add people directly.
  if (team.joinMode === 1 && !isManager(team, account)) refuse('您暂无权限操作', IM_CODE.noRight)
  addMembers(team, account, accountIds)
})
chat('kickTeamMembers', ({ data: { teamId, accountIds }, account }) => {
  const team = teamBy(account, teamId)
  // Nobody can remove the owner, and only the owner can remove a manager. One such account in the
  // list refuses the whole request.
  const above = accountIds.some(
    (one) => isOwner(team, one) || (isManager(team, one) && !isOwner(team, account)),
  )
  // Removing oneself isn't possible here; `leaveTeam` is the way for that.
  if (above || accountIds.includes(account)) refuse('您暂无权限操作', IM_CODE.noRight)
  removeMembers(team, account, accountIds)
})
function setManagers(team: StoredTeam, accountIds: string[], are: boolean): void {
  // The owner and the robot are passed over silently. Without this, demoting the owner would leave
  // the team without one.
  const others = team.members.filter(
    (one) => accountIds.includes(one.accountId) && one.memberRole !== 1 && !isRobot(one.accountId),
  )
  for (const member of others) member.memberRole = are ? 2 : 0
  const type = are ? notificationType.addTeamManagers : notificationType.removeTeamManagers
  announce(ownerOf(team), team.teamId, type, { targetIds: others.map(({ accountId }) => accountId) })
  updated(team)
}
function transfer(team: StoredTeam, accountId: string): void {
  const next = memberOf(team, accountId) ?? refuse('对方不在群聊中', IM_CODE.notFound)
  if (isRobot(accountId)) refuse('机器人不能担任群主', IM_CODE.noRight)
  // The old owner must be read before the roles change, since he is found by his role and the
  // announcement is made in his name.
  const before = ownerOf(team)
  // The old role is cleared before the new one is set. If the owner transfers the team to himself,
  // he therefore ends as owner; in the other order nobody would be.
  memberOf(team, before)!.memberRole = 0
  next.memberRole = 1
  announce(before, team.teamId, notificationType.transferTeam, { targetIds: [accountId] })
  updated(team)
}
export const ownerOf = ({ members }: StoredTeam) =>
  members.find(({ memberRole }) => memberRole === 1)!.accountId
/** Changes a member's role; only the owner may do so. */
export const setRole = (team: StoredTeam, other: string, to: 'promote' | 'demote' | 'transfer'): void =>
  to === 'transfer' ? transfer(team, other) : setManagers(team, [other], to === 'promote')

// Role 2 makes the people managers; any other value makes them ordinary members.
chat('updateTeamMemberRole', ({ data: { teamId, accountIds, memberRole }, account }) =>
  setManagers(teamBy(account, teamId, isOwner), accountIds, memberRole === 2),
)
chat('transferTeam', ({ data: { teamId, accountId }, account }) =>
  transfer(teamBy(account, teamId, isOwner), accountId),
)

chat('leaveTeam', ({ data: { teamId }, account }) => {
  const team = teamFor(account, teamId)
  // If the owner left, `ownerOf` would find nobody, so he has to transfer the team first.
  if (isOwner(team, account)) refuse('群主不能退出群聊，请先转让群主', IM_CODE.noRight)
  removeMembers(team, account, [account])
})
export function dismiss(team: StoredTeam, actor: string): void {
  announce(actor, team.teamId, notificationType.teamDismiss)
  // The team is marked, not deleted, and keeps its members, so the loop below can tell each of
  // them. From now on `teamFor` refuses it.
  team.dismissed = true
  for (const { accountId } of team.members) news(accountId, 'onTeamDismissed', teamRecord(team, accountId))
}
chat('dismissTeam', ({ data: { teamId }, account }) => dismiss(teamBy(account, teamId, isOwner), account))
