/*
 * Sorts a user's conversations into groups, keeps a list of messages and conversations to handle
 * later, and lists the team chats of each project. All of it starts from the caller's own account:
 * groups are looked up in groupsOf(), which also creates the built-in ones on the first call, and
 * entries for later carry the account in their id. The counts of the built-in groups are computed
 * at each request from the conversations and the saved messages, so a change there shows without
 * an update here.
 */
import {
  cancelDealWithLater,
  createGroupInfo,
  deleteGroup,
  getDealWithLaterList,
  getProjectList,
  getSessionListWithCustomGroup,
  moveGroup,
  queryAllGroupList,
  queryCustomGroupList,
  queryGroupList,
  setDealWithLater,
  upsetGroupList,
} from '../../../src/api/im'
import type { ProjectConversations } from '../../../src/api/records/contact'
import type { ConversationGroup } from '../../../src/api/records/im'
import { isRecalled } from '../../../src/lib/im/message'
import { on, refuse } from '../../on'
import { collection, newId } from '../../store'
import type { User } from '../../who'
import { projects } from '../orders/model'
import { groupNamed } from './conversations'
import {
  accountOf,
  conversationRecord,
  conversations,
  conversationsOf,
  hidden,
  marksIn,
  marksOfTeam,
  maySee,
  memberOf,
  messages,
  teams,
  type StoredMessage,
} from './model'

import { idsOf } from './subsets'

/** The groups above a user's list of conversations. For his own groups, the contained conversations are stored here. */
interface Group extends Pick<ConversationGroup, 'title' | 'groupCode' | 'hideState' | 'defaultState'> {
  id: string
  account: string
  /**
   * groupsOf() sorts by it. The built-in groups start with 0 to 3, so a user's first own group
   * gets 4.
   */
  place: number
  conversations: string[]
}
const groups = collection<Group>('im-groups')

/** The groups that every user has. Their conversations are computed, or come from the groups of the chat service. */
const BUILT_IN: [groupCode: string, title: string][] = [
  ['unread', '未读'],
  ['aitMe', '@我'],
  ['dealWithLater', '稍后处理'],
  ['projectGroup', '项目群'],
]

function groupsOf(user: User): Group[] {
  const account = accountOf(user)
  // Built-in groups can't be deleted, so this holds only until they have been made once.
  if (!groups.find((one) => one.account === account))
    BUILT_IN.forEach(([groupCode, title], index) =>
      groups.add({
        id: newId(),
        account,
        title,
        groupCode,
        place: index,
        hideState: '1',
        defaultState: '1',
        conversations: [],
      }),
    )
  return groups.filter((one) => one.account === account).sort((a, b) => a.place - b.place)
}

/**
 * Own groups have codes that start with “custom”, for which `counts` has no entry, so their count
 * is 0.
 */
const record = ({ id, title, groupCode, hideState, defaultState, account }: Group): ConversationGroup => ({
  id,
  title,
  groupCode,
  hideState,
  defaultState,
  count: counts[groupCode]?.(account) ?? 0,
})

/** The number of unread conversations in a built-in group. */
const counts: Record<string, (account: string) => number> = {
  // A muted conversation doesn't count, even if it is marked as unread. Others count as one,
  // however many of their messages are unread.
  unread: (account) =>
    conversationsOf(account).filter((one) => !one.mute && (one.unreadCount || marksIn(one).unread)).length,
  aitMe: (account) => conversationsOf(account).filter((one) => marksIn(one).aitInfo).length,
  dealWithLater: (account) => {
    const { groupId } = groupNamed(account, 'dealWithLater')
    const chats = conversationsOf(account).filter((one) => one.groupIds.includes(groupId))
    return chats.length + messagesAside(account).length
  },
}

const groupOf = (user: User, id: unknown) =>
  groupsOf(user).find((one) => one.id === String(id)) ?? refuse('分组不存在')
/**
 * defaultState is '0' for groups made by the user and '1' for the built-in ones, which can be
 * moved or hidden but not renamed, filled or deleted.
 */
const ownGroup = (user: User, id: unknown) => {
  const group = groupOf(user, id)
  return group.defaultState === '0' ? group : refuse('该分组不能修改')
}

on(queryGroupList, ({ user }) =>
  groupsOf(user)
    .filter(({ hideState }) => hideState === '1')
    .map(record),
)
on(queryAllGroupList, ({ user }) => groupsOf(user).map(record))
on(queryCustomGroupList, ({ data, user }) =>
  groupsOf(user)
    .filter(({ defaultState }) => defaultState === '0')
    .map((group) => ({
      ...record(group),
      includeStatus: group.conversations.includes(data.conId) ? '1' : '0',
    })),
)

export function makeGroup(user: User, title: string, inside: string[] = []): Group {
  const id = newId()
  return groups.add({
    id,
    account: accountOf(user),
    title,
    groupCode: `custom${id}`,
    hideState: '1',
    defaultState: '0',
    conversations: inside,
    place: groupsOf(user).length,
  })
}

on(createGroupInfo, ({ data, user }) => {
  const title = data.title.trim().slice(0, 36) || refuse('请输入分组名')
  // Without the comparison of ids, saving a group under its present title would be refused.
  // Built-in titles such as 未读 are taken too.
  if (groupsOf(user).some((one) => one.title === title && one.id !== data.id)) refuse('分组名已存在')
  if (!data.id) return record(makeGroup(user, title))
  const group = ownGroup(user, data.id)
  group.title = title
  return record(group)
})

on(upsetGroupList, ({ data, user }) =>
  data.groups.forEach(({ id, hideState }, index) => {
    const group = groupOf(user, id)
    group.place = index
    group.hideState = hideState === '0' ? '0' : '1'
  }),
)
on(deleteGroup, ({ data, user }) => {
  // All ids are checked before the first removal, so one unknown or built-in group refuses the
  // call and nothing is deleted.
  for (const group of idsOf(data.ids).map((id) => ownGroup(user, id))) groups.remove(group.id)
})

/** A conversation can only be in one of the user's own groups. */
on(moveGroup, ({ data: { conId, groupId, moveType }, user }) => {
  const chosen = ownGroup(user, groupId)
  if (conversations.get(conId)?.account !== accountOf(user)) refuse('会话不存在')
  for (const group of groupsOf(user)) {
    // Taking the conversation out first keeps it from being listed twice. With A = [x, y] and B =
    // [z], moving x to B gives A = [y] and B = [z, x]. Any other moveType only takes it out of the
    // chosen group.
    const others = group.conversations.filter((one) => one !== conId)
    if (group.id === chosen.id) group.conversations = moveType === '1' ? [...others, conId] : others
    else if (moveType === '1' && others.length < group.conversations.length) group.conversations = others
  }
})
on(getSessionListWithCustomGroup, ({ data, user }) =>
  groupOf(user, data.groupId).conversations.map((conId) => ({ conId })),
)

// ---- Saved for later ----

interface Todo {
  id: string
  account: string
  conversationId: string
  /** Empty if it is the whole conversation. */
  message: string
}
const todos = collection<Todo>('im-todos')

on(setDealWithLater, ({ data, user }) => {
  const account = accountOf(user)
  const { conversationId, todoType } = data
  if (conversations.get(conversationId)?.account !== account) refuse('会话不存在')
  const message = todoType === '1' ? messages.get(data.messageId) : undefined
  if (todoType === '1' && (!message || !maySee(account, message))) refuse('消息不存在或已删除')
  return saveForLater(account, conversationId, message?.id)
})

/** Answers false if it was in the list already. */
export function saveForLater(account: string, conversationId: string, message = ''): boolean {
  // One id for each user and message, or user and conversation, so a repeated request finds the
  // first entry. A whole conversation gives “im01 im01|1|im00”.
  const id = `${account} ${message || conversationId}`
  if (todos.get(id)) return false
  todos.add({ id, account, conversationId, message })
  return true
}

const messagesAside = (account: string) =>
  todos.filter(
    (one) => one.account === account && !!one.message && maySeeSaved(one, messages.get(one.message)),
  )
/** Messages that the user has deleted or cleared since are no longer in the list. */
const maySeeSaved = ({ account, conversationId }: Todo, message: StoredMessage | undefined) =>
  !!message &&
  !isRecalled(message) &&
  maySee(account, message) &&
  !hidden.get(`${account} ${message.id}`) &&
  message.createTime > (conversations.get(conversationId)?.cleared ?? 0)

on(getDealWithLaterList, ({ user }) => {
  const account = accountOf(user)
  return {
    todos: messagesAside(account)
      .reverse()
      .map(({ id, conversationId, message: messageId }) => {
        const message = messages.get(messageId)!
        const own = conversations.get(conversationId)!
        // `attachment` becomes a string in each case: the raw text if there is one, otherwise
        // JSON, which is a pair of quotes for a message without attachment.
        return {
          id,
          conversationId,
          name: conversationRecord(own).name,
          messageId,
          opposingAccount: message.senderId,
          msgTime: message.createTime,
          messageType: message.messageType,
          messageBody: message.text,
          attachment: message.attachment?.raw ?? JSON.stringify(message.attachment ?? ''),
        }
      }),
  }
})

on(cancelDealWithLater, ({ data, user }) => {
  const account = accountOf(user)
  // Ids of saved messages come from the list; the one of a whole conversation is built as in
  // saveForLater().
  const ids = data.todoType === '1' ? idsOf(data.ids) : [`${account} ${data.conversationId}`]
  // Unknown ids and those of other users are passed over without an error.
  for (const id of ids) if (todos.get(id)?.account === account) todos.remove(id)
})

// ---- Conversations by project ----

on(getProjectList, ({ user }): ProjectConversations[] => {
  const account = accountOf(user)
  const mine = teams.filter(
    (one) => !one.dismissed && !!memberOf(one, account) && !!marksOfTeam(one).projectNo,
  )
  // Going through the projects keeps their order and gathers all teams of a project in one entry.
  // Projects without a team of the user are left out.
  return projects
    .filter(({ projectCode }) => mine.some((one) => marksOfTeam(one).projectNo === projectCode))
    .map(({ projectCode, projectName }) => ({
      projectNo: projectCode,
      projectName,
      cons: mine
        .filter((one) => marksOfTeam(one).projectNo === projectCode)
        .map((one) => ({
          conId: `${account}|2|${one.teamId}`,
          innerProjectMark: marksOfTeam(one).innerProjectMark === '1' ? '1' : '0',
        })),
    }))
})
