import { INVITATION, type Card, type Cards, type InvitationKind } from '../../../src/api/records/card'
import { INVITED } from '../../../src/api/records/contact'
import { AT_ALL_ACCOUNT, getMsgContentTipByType, isRecalled, msgType } from '../../../src/lib/im/message'
import { date } from '../../../src/lib/date'
import { control } from '../../controls'
import { refuse } from '../../on'
import { choice, panel } from '../../page'
import { push } from '../../push'
import { users, who } from '../../who'
import { decide, invitations, invite } from './teamDesk'
import { addMembers, dismiss, isManager, removeMembers, setRole } from './teams'
import {
  alter,
  chatPhones,
  conversationRecord,
  conversationsOf,
  isOfThePast,
  memberOf,
  messagesFor,
  post,
  teams,
  userOf,
  whenPosted,
  type Talk,
  type StoredTeam,
} from './model'
import { samples } from './samples'
import { escaped } from '../../html'

// ---- Push notices for unread messages, for users without an open app ----

whenPosted((message, readers, payload) => {
  if (message.messageConfig?.unreadEnabled === false && !payload?.includes('"attachment":{')) return
  if (message.messageType === msgType.notification || isOfThePast(message)) return
  const online = new Set([...chatPhones().values()].map(({ account }) => account))
  for (const reader of readers) {
    const user = userOf(reader)
    if (!user?.password || reader === message.senderId || online.has(reader)) continue
    const sender = userOf(message.senderId)?.name ?? ''
    const team = message.kind === 2 ? teams.get(message.receiverId)?.name : undefined
    const tip = getMsgContentTipByType(message)
    push(user, {
      noticeType: 100,
      type: message.messageType,
      ...read(payload),
      // The payload has the id of the sender's conversation; the reader's has another id.
      converssationId: team ? `${reader}|2|${message.receiverId}` : `${reader}|1|${message.senderId}`,
      title: team ?? sender,
      content: team ? `${sender}:${tip}` : tip,
    })
  }
})

function read(payload = '{}'): object {
  try {
    return JSON.parse(payload) as object
  } catch {
    return {}
  }
}

// ---- Messages in the name of others, from the page `/dev` ----

const accountOf = (name: string) => who(name)?.imAccount || refuse(`${name} 没有沟通账号`)

/**
 * Sends a message in the name of the staff or of any user: `{ from, to, text }`, or a card, by the name of a sample or
 * as a record. `to` is a person or a team.
 */
control(
  'card',
  ({ from, to, text = '', card }: { from: string; to: string; text?: string; card?: string | Card }) => {
    const sender = accountOf(from)
    const talk: Talk = teams.get(to) ? { kind: 2, target: to } : { kind: 1, target: accountOf(to) }
    if (!card && !text) refuse('请输入内容')
    const sample = typeof card === 'string' && card ? samples[card] : undefined
    if (typeof card === 'string' && card && !sample) refuse(`没有名为 ${card} 的卡片`)
    const content = sample
      ? sample(sender, talk)
      : {
          messageType: card ? msgType.custom : msgType.text,
          ...(card && { text: '【卡片】', attachment: { raw: JSON.stringify(card) } }),
        }
    const { id } = post(sender, talk, { ...content, ...(text && { text }) })
    return { id }
  },
)

/** Does something in a chat in the name of a user. `in` is a team, by id or name, or the other person. */
control('chat', ({ as, in: where, do: what = 'write', text = '', who: other = '' }: Doing) => {
  const account = accountOf(as)
  const team = teams.get(where) ?? teams.find((one) => one.name === where && !one.dismissed)
  const talk: Talk = team ? { kind: 2, target: team.teamId } : { kind: 1, target: accountOf(where) }
  const ofTeam = () =>
    team && !team.dismissed && memberOf(team, account) ? team : refuse(`${as} 不在该群聊中`)
  if (team) ofTeam()
  if (what === 'write') return { id: post(account, talk, { messageType: msgType.text, text }).id }
  if (what === 'mention') {
    const all = !other || other === AT_ALL_ACCOUNT
    const name = all ? AT_ALL_ACCOUNT : who(other)!.name
    const mention = { name, accountId: all ? AT_ALL_ACCOUNT : accountOf(other), isRobot: false }
    const serverExtension = JSON.stringify({ AitPersonnel: [mention] })
    return {
      id: post(account, talk, { messageType: msgType.text, text: `@${name} ${text}`, serverExtension }).id,
    }
  }
  if (what === 'recall') {
    const last = messagesFor(account, talk).findLast((one) => one.senderId === account && !isRecalled(one))
    return alter(last ?? refuse('没有可以撤回的消息'), account, { serverExtension: '{"isRevoke":true}' })
  }
  if (what === 'remove') return removeMembers(ofTeam(), account, [accountOf(other)])
  if (what === 'dismiss') return dismiss(ofTeam(), account)
  if (what === 'invite') return inviteAs(ofTeam(), account, accountOf(other))
  if (what === 'approve' || what === 'refuse') return decideAs(ofTeam(), account, accountOf(other), what)
  if (what === 'promote' || what === 'demote' || what === 'transfer')
    return setRole(ofTeam(), accountOf(other), what)
  refuse(`Known: ${Object.keys(DOINGS).join(', ')}`)
})

interface Doing {
  as: string
  in: string
  do?: keyof typeof DOINGS
  text?: string
  who?: string
}
const DOINGS = {
  write: '写',
  mention: '提到',
  recall: '撤回最后一条',
  remove: '移出群聊',
  dismiss: '解散群聊',
  invite: '邀请进群',
  approve: '同意进群',
  refuse: '拒绝进群',
  promote: '设为管理员',
  demote: '取消管理员',
  transfer: '转让群主',
}

/** Follows the rules of the app: managers add members themselves, others need their approval. */
function inviteAs(team: StoredTeam, account: string, other: string): void {
  if (memberOf(team, other)) refuse('所选人员已在群聊中')
  const direct = isManager(team, account) || team.joinMode === 0
  if (direct) addMembers(team, account, [other])
  else invite(team.teamId, account, [other])
  const managers = team.members.filter(({ memberRole }) => memberRole).map(({ accountId }) => accountId)
  tellOf(team, account, {
    by: account,
    other,
    inviteType: direct ? INVITATION.added : INVITATION.waits,
    targetIds: managers,
  })
}

function decideAs(team: StoredTeam, account: string, other: string, what: 'approve' | 'refuse'): void {
  const waits = invitations.find(
    (one) => one.tid === team.teamId && one.receptionId === other && one.inviteState === INVITED.waiting,
  )
  if (!waits) refuse('没有待处理的申请')
  decide(waits.id, userOf(account)!, what === 'approve' ? INVITED.approved : INVITED.refused)
  if (what === 'refuse') return
  addMembers(team, account, [other])
  const managers = team.members.filter(({ memberRole }) => memberRole).map(({ accountId }) => accountId)
  tellOf(team, account, {
    by: waits.inviteId,
    other,
    inviteType: INVITATION.approved,
    targetIds: [...managers, other],
  })
}

function tellOf(
  team: StoredTeam,
  account: string,
  told: { by: string; other: string; inviteType: InvitationKind; targetIds: string[] },
): void {
  const nameOf = (one: string) => userOf(one)?.name ?? ''
  const { by, other, inviteType, targetIds } = told
  const content: Cards['inviteMemberMsg'] = {
    type: '2001',
    inviteType,
    inviteUserAccount: by,
    inviteUserName: nameOf(by),
    beInvitedUsers: [{ account: other, name: nameOf(other) }],
    ...(inviteType !== INVITATION.waits && { applyUserId: account, applyUserName: nameOf(account) }),
    ...(inviteType !== INVITATION.added && { targetIds }),
  }
  const quiet = { lastMessageUpdateEnabled: false, unreadEnabled: false }
  post(
    account,
    { kind: 2, target: team.teamId },
    {
      messageType: msgType.custom,
      text: '[通知消息]',
      attachment: { raw: JSON.stringify(content) },
      ...(inviteType !== INVITATION.added && { messageConfig: quiet }),
    },
  )
}

panel(
  '沟通',
  () => {
    const staff = users.filter((user) => !user.password && !!user.imAccount && !user.closed).slice(0, 30)
    const others = users.filter((user) => !!user.password && !!user.imAccount)
    const options = (list: typeof staff) => list.map(({ imAccount, name }) => [imAccount!, name] as const)
    const last = staff
      .flatMap((user) =>
        conversationsOf(user.imAccount!).map((one) => ({ user, one: conversationRecord(one) })),
      )
      .filter(({ one }) => one.lastMessage)
      .sort((a, b) => b.one.updateTime - a.one.updateTime)
      .slice(0, 8)
      .map(
        ({ user, one }) =>
          `<li><span><b>${escaped(user.name)}</b> 与 ${escaped(one.name)}：${escaped(getMsgContentTipByType(one.lastMessage!))}</span><time>${date(one.updateTime, 'hh:mm')}</time></li>`,
      )
    const all = options([...others, ...staff])
    const team = teams.filter((one) => !one.dismissed).map(({ teamId, name }) => [teamId, name] as const)
    const cards = Object.keys(samples).map((name) => [name, name] as const)
    return `<form data-name="card">${choice('以谁的身份', 'from', options(staff))}
      ${choice('写给谁', 'to', [...options(others), ...team])}${choice('发什么', 'card', [['', '文字'], ...cards])}
      <input name="text" placeholder="内容" autocomplete="off"><button class="strong">发送</button></form>
      <form data-name="chat">${choice('以谁的身份', 'as', all)}
      ${choice('在哪个会话', 'in', [...team.toReversed(), ...all])}${choice('做什么', 'do', Object.entries(DOINGS))}
      ${choice('对谁', 'who', [['', '所有人'], ...all])}
      <input name="text" placeholder="内容" autocomplete="off"><button class="strong">执行</button></form>
      <ul>${last.join('')}</ul>`
  },
  '第一行以厂家人员的身份发消息或卡片；第二行是会话里任何一个人能做的事。',
)
