/** The functions of the chat service for conversations and their groups. */
import { IM_CODE, type CloudGroup } from '../../../src/api/records/im'
import { now } from '../../clock'
import { refuse } from '../../on'
import { collection, newId } from '../../store'
import { chat } from './chat'
import {
  changed,
  conversationOf,
  conversationRecord,
  conversations,
  conversationsOf,
  memberOf,
  messages,
  news,
  nextSeq,
  talkOf,
  teams,
  unreadOf,
  userOf,
  type Own,
  type Talk,
} from './model'

/**
 * The ids of all users are in one collection, so the account must be compared as well. A foreign,
 * deleted or unknown conversation gives the same refusal, which doesn't tell the caller which it
 * was.
 */
const own = (account: string, id: string): Own => {
  const found = conversations.get(id)
  return found?.account === account && !found.deleted ? found : refuse('会话不存在', IM_CODE.notFound)
}

/** Only present and former members have a conversation with a team. */
function talkFor(account: string, id: string): Talk {
  const talk = talkOf(account, id)
  if (talk.kind === 2 && !conversations.get(id) && !memberOf(teams.get(talk.target), account))
    refuse('群聊不存在', IM_CODE.notFound)
  return talk
}

/**
 * Pinned conversations come first, since `true` counts as 1. Where both or neither are pinned, the
 * difference is 0 and the later update wins. The given array itself is sorted.
 */
const inOrder = (list: Own[]) =>
  list.sort((a, b) => Number(b.stickTop) - Number(a.stickTop) || b.updateTime - a.updateTime)

// Filtering and sorting come before the slice, so that `offset` and `limit` count positions in the
// finished order. Without a `groupId` all conversations of the user are taken.
chat('getConversationList', ({ data: { offset, limit, groupId }, account }) =>
  inOrder(conversationsOf(account).filter((one) => !groupId || one.groupIds.includes(groupId)))
    .slice(offset, offset + limit)
    .map(conversationRecord),
)
/** A conversation also exists before the first message, but no list contains it. */
chat('getConversation', ({ data: { conversationId }, account }) => {
  const talk = talkFor(account, conversationId)
  // `talkFor` has checked teams only, so a talk with a single person needs its own check.
  if (talk.kind === 1 && !userOf(talk.target)) refuse('用户不存在', IM_CODE.notFound)
  return conversationRecord(conversationOf(account, talk))
})
chat('getConversationListByIds', ({ data: { conversationIds }, account }) =>
  conversationIds.flatMap((id) => {
    // Unlike `own`, this leaves out what isn't found, so one unknown id doesn't spoil the answer
    // for the others.
    const found = conversations.get(id)
    return found?.account === account && !found.deleted ? conversationRecord(found) : []
  }),
)

chat('deleteConversation', ({ data: { conversationId, clearMessages }, account }) => {
  const one = own(account, conversationId)
  if (clearMessages) clear(one)
  // The record stays and is only marked, with its settings taken back. The new `seq` is stored
  // first, because the news below must carry the same number.
  Object.assign(one, { deleted: true, unreadCount: 0, stickTop: false, groupIds: [], seq: nextSeq() })
  news(account, 'onConversationDeleted', [one.id], one.seq)
  // The total is worked out after the unread count was set to 0, so it no longer contains this
  // conversation.
  news(account, 'onTotalUnreadCountChanged', unreadOf(account))
})

/** Changes settings that belong to one user only, such as a pinned conversation. */
export function change(account: string, id: string, to: Partial<Own>): void {
  // `talkFor` refuses a team that the user has nothing to do with before anything is changed.
  const one = conversationOf(account, talkFor(account, id))
  Object.assign(one, to)
  changed(one)
}

chat('stickTopConversation', ({ data: { conversationId, stickTop }, account }) =>
  change(account, conversationId, { stickTop: !!stickTop }),
)
chat('updateConversationServerExtension', ({ data: { conversationId, serverExtension }, account }) =>
  change(account, conversationId, { serverExtension: String(serverExtension).slice(0, 4096) }),
)

/**
 * Builds the id from account, kind and target, such as `im02|1|im01` for a person, where kind 2 is
 * a team. The total is sent after the setting is stored.
 */
const mute = (kind: 1 | 2) => (account: string, target: string, on: boolean) => {
  change(account, `${account}|${kind}|${target}`, { mute: on })
  news(account, 'onTotalUnreadCountChanged', unreadOf(account))
}
chat('setP2PMessageMuteMode', ({ data, account }) => mute(1)(account, data.accountId, !!data.mute))
chat('setTeamMessageMuteMode', ({ data, account }) => mute(2)(account, data.teamId, !!data.mute))

chat('getTotalUnreadCount', ({ account }) => unreadOf(account))
// Goes through the user's conversations and not through the ids, so an id given twice is counted
// once and a foreign one not at all.
chat('getUnreadCountByIds', ({ data: { conversationIds }, account }) =>
  conversationsOf(account)
    .filter(({ id }) => conversationIds.includes(id))
    .reduce((sum, { unreadCount }) => sum + unreadCount, 0),
)
/**
 * Without ids everything unread is marked as read, but an empty list marks nothing. Conversations
 * that have no unread messages cause no news, and the total is sent once at the end instead of
 * once for each conversation.
 */
export function read(account: string, conversationIds?: string[]): void {
  const read = conversationsOf(account).filter(
    ({ id, unreadCount }) => unreadCount && (!conversationIds || conversationIds.includes(id)),
  )
  for (const one of read) {
    one.unreadCount = 0
    changed(one)
  }
  if (read.length) news(account, 'onTotalUnreadCountChanged', unreadOf(account))
}
chat('clearUnreadCountByIds', ({ data: { conversationIds }, account }) => read(account, conversationIds))

/**
 * Empties the history for one user, by a time limit on that user's own record: the messages
 * themselves are not touched. Callers must send `changed` or the deletion, and the new total,
 * themselves.
 */
function clear(one: Own) {
  // With no last message there is nothing to clear, so no number is used up and no news is sent.
  if (!one.last) return
  // The limit must not lie before the last message, whose time can be ahead of the clock: with the
  // clock at 100 and the message at 105 it becomes 105. If the message isn't found, the clock
  // alone counts.
  one.cleared = Math.max(now(), messages.get(one.last)?.createTime ?? 0)
  one.clearedAt = nextSeq()
  one.last = ''
  one.unreadCount = 0
  news(one.account, 'onClearHistoryNotifications', [{ conversationId: one.id }], one.clearedAt)
}
chat('clearHistoryMessage', ({ data: { conversationId }, account }) => {
  const one = conversationOf(account, talkFor(account, conversationId))
  clear(one)
  changed(one)
  news(account, 'onTotalUnreadCountChanged', unreadOf(account))
})

// ---- Groups of the chat service. Each conversation stores to which groups it belongs ----

interface Group extends CloudGroup {
  account: string
}
/**
 * Holds the groups of all users, so each lookup has to compare `account` too.
 */
const groups = collection<Group>('im-cloud-groups', 'groupId')

const groupOf = (account: string, groupId: string) => {
  const group = groups.get(groupId)
  return group?.account === account ? group : refuse('分组不存在', IM_CODE.notFound)
}

/** Adds conversations to a group, or removes them. */
export function regroup(account: string, groupId: string, ids: string[], into: boolean): void {
  // A refusal in `talkFor` stops the loop, and the conversations before it stay changed.
  for (const id of ids) {
    const one = conversationOf(account, talkFor(account, id))
    // Skips conversations that are already as wanted. This keeps a group from being listed twice
    // in `groupIds` and avoids needless news.
    if (one.groupIds.includes(groupId) === into) continue
    one.groupIds = into ? [...one.groupIds, groupId] : one.groupIds.filter((other) => other !== groupId)
    changed(one)
  }
}

/** Finds the group with this name, or creates it. */
export const groupNamed = (account: string, name: string): Group =>
  groups.find((one) => one.account === account && one.name === name) ??
  groups.add({ groupId: newId(), account, name })

chat('getConversationGroups', ({ account }) =>
  groups.filter((one) => one.account === account).map(({ groupId, name }) => ({ groupId, name })),
)
// A name that the user already has gives the existing group, and the conversations are added to
// those it contains.
chat('createConversationGroup', ({ data: { name, conversationIds = [] }, account }) => {
  const { groupId } = groupNamed(account, String(name))
  regroup(account, groupId, conversationIds, true)
  return { groupId, name }
})
chat('addConversationsToGroup', ({ data: { groupId, conversationIds }, account }) =>
  regroup(account, groupOf(account, groupId).groupId, conversationIds, true),
)
// Only takes the conversations out: the group itself stays, even when it is empty.
chat('removeConversationsFromGroup', ({ data: { groupId, conversationIds }, account }) =>
  regroup(account, groupOf(account, groupId).groupId, conversationIds, false),
)
