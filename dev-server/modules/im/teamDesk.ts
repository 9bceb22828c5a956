/*
 * Answers requests about the staff, notices, invitations and history setting of teams. Requests
 * about an existing team pass `teamFor`, which wants a member, or `managedBy`, which also wants
 * the owner or a manager, before anything is changed. An invitation starts as waiting in `invite`
 * and is settled by `decide`, which then rewrites the cards in the chat that asked for the
 * decision. `publish` and `invite` check no rights themselves, so their callers must do it.
 */
import {
  createGroupChat,
  noticeDel,
  noticeList,
  noticeUpset,
  queryLookHistroyLimit,
  queryTeamStaff,
  teamInvite,
  teamInviteApproval,
  teamInviteList,
  updateLookHistroyLimit,
} from '../../../src/api/im'
import { INVITATION, type Cards } from '../../../src/api/records/card'
import { INVITED, type InvitedState } from '../../../src/api/records/contact'
import { date } from '../../../src/lib/date'
import { cardOf, cusMsgType } from '../../../src/lib/im/message'
import { now } from '../../clock'
import { concerned, leadsTo } from '../../news'
import { on, page, refuse } from '../../on'
import { collection, newId } from '../../store'
import type { User } from '../../who'
import { accountOf, alter, memberOf, messages, teams, userOf } from './model'
import { staffRecord } from './people'
import { profileOf } from './profiles'
import { createTeam, isManager, teamFor } from './teams'

/** The data about teams that the app's own server stores, not the chat service. */

/** Notices and invitations contain the id of their team, so that the open pages of its members are refreshed. */
leadsTo.push((text) => (teams.get(text) ? [text] : []))
// Turns the id of a team into the accounts of its members; other keys concern nobody here.
concerned.push((key) => teams.get(key)?.members.map(({ accountId }) => accountId) ?? [])

on(createGroupChat, ({ data, user }) => {
  if (!data.inviteAccountIds.length) refuse('请选择群成员')
  const { teamId, name } = createTeam(accountOf(user), data.name || user.name, data.inviteAccountIds)
  return { teamId, name }
})

/**
 * The numbers for staff differ from the member roles: the owner has role 1 but type 0, ordinary
 * members have role 0 but type 1.
 */
const STAFF_TYPE = { 1: '0', 0: '1', 2: '2' } as const

on(queryTeamStaff, ({ data, user }) => {
  // The owner comes first, then managers, then ordinary members, each by the time of joining.
  const order = { 1: 0, 2: 1, 0: 2 }
  // The `map` makes a copy, because `sort` works in place and would reorder the stored members.
  return teamFor(accountOf(user), data.tid)
    .members.map((one) => one)
    .sort((a, b) => order[a.memberRole] - order[b.memberRole] || a.joinTime - b.joinTime)
    .flatMap(({ accountId, memberRole }) => {
      const member = userOf(accountId)
      return member ? { ...staffRecord(member, user), staffType: STAFF_TYPE[memberRole] } : []
    })
})

/** Finds the team if the user is its owner or a manager. */
function managedBy(user: User, tid: string) {
  // Strangers are already refused by `teamFor`, so the refusal below is for ordinary members.
  const team = teamFor(accountOf(user), tid)
  return isManager(team, accountOf(user)) ? team : refuse('您暂无权限操作')
}

// ---- Notices ----

interface Notice {
  id: string
  tid: string
  notice: string
  accountId: string
  time: number
  isTop: 0 | 1
}
const notices = collection<Notice>('im-notices')

export function publish(tid: string, accountId: string, notice: string, isTop: 0 | 1, id = newId()): void {
  // Only one notice can be pinned.
  if (isTop) for (const one of notices.filter((other) => other.tid === tid)) one.isTop = 0
  // An edit builds the whole record anew under the given id, so writer and time are those of the
  // edit. Texts are cut to 1000 characters.
  notices.add({ id, tid, notice: notice.slice(0, 1000), accountId, time: now(), isTop })
}

on(noticeUpset, ({ data: { tid, notice, id, isTop }, user }) => {
  managedBy(user, tid)
  if (!notice) refuse('请输入公告内容')
  // The right was checked for `tid` only, so the notice must belong to that team. An unknown id is
  // refused too, since its team is undefined.
  if (id && notices.get(id)?.tid !== tid) refuse('公告不存在')
  publish(tid, accountOf(user), notice, isTop ? 1 : 0, id)
})
on(noticeDel, ({ data, user }) => {
  // The request names no team, so the notice must be found before the right can be checked.
  const one = notices.get(data.ids) ?? refuse('公告不存在')
  managedBy(user, one.tid)
  notices.remove(one.id)
})
on(noticeList, ({ data, user }) => {
  teamFor(accountOf(user), data.tid)
  // `isTop` is 0 or 1, so the difference puts the pinned notice first; the others follow with the
  // newest first.
  const found = notices
    .filter((one) => one.tid === data.tid)
    .sort((a, b) => b.isTop - a.isTop || b.time - a.time)
    .map(({ id, notice, accountId, time, isTop }) => {
      const writer = profileOf(accountId)
      return {
        id,
        notice,
        accountId,
        isTop,
        updateTime: date(time, 'yyyy-MM-dd hh:mm'),
        name: writer?.name ?? '',
        icon: writer?.avatar ?? '',
      }
    })
  return page(found, data)
})

// ---- Invitations that the owner or a manager must approve ----

interface Invitation {
  id: string
  tid: string
  inviteId: string
  receptionId: string
  time: number
  inviteState: InvitedState
  decidedBy?: string
}
export const invitations = collection<Invitation>('im-invitations')

/**
 * While somebody waits for a decision, further invitations to the same team are skipped, whoever
 * sends them. After a decision he can be invited again, so one person can have several records in
 * a team.
 */
export function invite(tid: string, inviteId: string, receptionIds: string[]): void {
  for (const receptionId of new Set(receptionIds)) {
    const waits = (one: Invitation) =>
      one.tid === tid && one.receptionId === receptionId && one.inviteState === INVITED.waiting
    if (!invitations.find(waits))
      invitations.add({ id: newId(), tid, inviteId, receptionId, time: now(), inviteState: INVITED.waiting })
  }
}

on(teamInvite, ({ data, user }) => {
  const account = accountOf(user)
  const team = teamFor(account, data.tid)
  // Unknown people and members are dropped silently; the request is refused only if nobody is
  // left.
  const fresh = data.receptionIds.filter((one) => userOf(one) && !memberOf(team, one))
  if (!fresh.length) refuse('所选人员已在群聊中')
  invite(team.teamId, account, fresh)
})
/** The first decision counts. The approver's phone then adds the person by the chat service. */
export function decide(id: string, user: User, inviteState: InvitedState): Invitation {
  const one = invitations.get(id) ?? refuse('邀请不存在')
  managedBy(user, one.tid)
  const account = accountOf(user)
  // The same person may repeat his decision, since the first answer may have got lost.
  const isAgain = one.decidedBy === account && one.inviteState === inviteState
  // If im01 has approved, im01 may approve again, but a refusal by im01 or any answer by im00 is
  // rejected.
  if (one.inviteState !== INVITED.waiting && !isAgain)
    refuse(`该申请已由${profileOf(one.decidedBy ?? '')?.name ?? '其他管理员'}处理`)
  Object.assign(one, { inviteState, decidedBy: account })
  // A repeated decision comes here too, but cards that are settled already are skipped.
  settleCards(one)
  return one
}

/** When all people on a card are decided, the card no longer asks for it. It also says if nobody was accepted. */
function settleCards({ tid, inviteId, decidedBy = '' }: Invitation): void {
  // The last record counts, because a person can be invited again after a refusal. Somebody
  // without a record gives undefined, which is neither waiting nor refused.
  const stateOf = ({ account }: { account: string }) =>
    invitations.filter((one) => one.tid === tid && one.receptionId === account).at(-1)?.inviteState
  const refusal = {
    inviteType: INVITATION.refused,
    applyUserId: decidedBy,
    applyUserName: profileOf(decidedBy)?.name ?? '',
  }
  // Only cards that the inviter himself sent to this team can ask for this invitation.
  for (const message of messages.filter((one) => one.receiverId === tid && one.senderId === inviteId)) {
    const card = cardOf<Cards['inviteMemberMsg']>(message)
    if (card?.type !== cusMsgType.inviteMemberMsg || Number(card.inviteType) !== INVITATION.waits) continue
    const states = card.beInvitedUsers.map(stateOf)
    // A card for three people stays open while one of them waits. Once all are decided, a single
    // approval is enough to mark it as added; it is marked as refused only if all three were
    // refused.
    if (states.includes(INVITED.waiting)) continue
    const isRefused = states.every((state) => state === INVITED.refused)
    // The other fields of the card are kept. A refusal also names the person who made the last
    // decision.
    const raw = JSON.stringify({ ...card, ...(isRefused ? refusal : { inviteType: INVITATION.added }) })
    alter(message, inviteId, { attachment: { ...message.attachment, raw } })
  }
}
on(teamInviteApproval, ({ data, user }) => {
  // Any state other than 1 counts as a refusal.
  decide(data.id, user, Number(data.inviteState) === 1 ? INVITED.approved : INVITED.refused)
})
on(teamInviteList, ({ data, user }) => {
  managedBy(user, data.tid)
  // The records are turned round to list the latest first.
  const found = invitations
    .filter((one) => one.tid === data.tid)
    .reverse()
    .map(({ id, tid, inviteId, receptionId, time, inviteState }) => ({
      id,
      tid,
      inviteId,
      receptionId,
      inviteState,
      inviteName: profileOf(inviteId)?.name ?? '',
      receptionName: profileOf(receptionId)?.name ?? '',
      inviteTime: date(time, 'yyyy-MM-dd hh:mm'),
    }))
  return page(found, data)
})

// ---- Whether new members can read earlier messages ----

on(updateLookHistroyLimit, ({ data, user }) => {
  // Any value other than 1 is stored as 0.
  managedBy(user, data.tid).queryMsgSet = String(data.queryMsgSet) === '1' ? '1' : '0'
})
on(queryLookHistroyLimit, ({ data, user }) => {
  const team = teamFor(accountOf(user), data.tid)
  // `teamFor` has just proved the membership, so the member is found here.
  return { queryMsgSet: team.queryMsgSet, joinTime: memberOf(team, accountOf(user))!.joinTime }
})
