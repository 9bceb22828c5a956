/*
 * Answers the requests with which a user looks for people, teams, messages and projects, and keeps
 * the words of earlier searches. The main search turns the request's type into steps that fill one
 * result object, and returns early once the type needs nothing more. Message search and chat
 * history share `readable`, which decides what a user can still see of a conversation, so a change
 * there affects both. Conversation ids have the form account|kind|target, with kind 1 for a person
 * and 2 for a team.
 */
import {
  checkMutualClick,
  clearSearchHistory,
  queryChatHistory,
  queryFriendRemark,
  queryOfIM,
  queryPhonebook,
  querySearchHistory,
  querySearchProject,
  saveSearchHistory,
} from '../../../src/api/im'
import type {
  HistoryHit,
  Located,
  MessageHit,
  MessageKind,
  TeamEntry,
} from '../../../src/api/records/contact'
import { WORK } from '../../../src/api/records/states'
import { msgType, isRecalled } from '../../../src/lib/im/message'
import { on, page, refuse } from '../../on'
import { collection } from '../../store'
import { users, who, type User } from '../../who'
import { projectOf } from '../orders/model'
import { administratorsOf } from '../people/record'
import { maySee as maySeeWork, membersOf, orderOf, workOrders } from '../workorders/model'
import { consultsFor } from './duty'
import {
  accountOf,
  conversationRecord,
  conversationsOf,
  marksOfTeam,
  messagesFor,
  memberOf,
  talkOf,
  teams,
  userOf,
  type StoredMessage,
  type StoredTeam,
} from './model'
import { projectsFor } from './orders'
import { friendOf, friends, mayCall, staffRecord } from './people'
import { profileOf, userTypeOf } from './profiles'

/** The search for people, teams and messages. */

const teamsOf = (account: string) => teams.filter((one) => !one.dismissed && !!memberOf(one, account))

const teamEntry = (team: StoredTeam, message = ''): TeamEntry => ({
  tid: team.teamId,
  tname: team.name,
  icon: team.avatar,
  projectNo: marksOfTeam(team).projectNo ?? '',
  message,
})

/**
 * The people who work on the order or work order with this code, and its project manager, if the user may see the
 * order.
 */
function peopleOf(code: string, reader: User): Set<string> {
  // The search text is put in upper case, but the stored codes are compared as they are, so those
  // have to be in upper case. The whole code must match, not a part of it.
  const wanted = code.toUpperCase()
  const found = workOrders.filter(
    (work) =>
      [work.orderCode, work.workOrderCode].includes(wanted) &&
      work.workStatus !== WORK.void &&
      maySeeWork(work, reader),
  )
  // Several work orders found by one code can share a supplier; the set makes sure that its
  // administrators are looked up once.
  const providers = new Set(found.map((work) => orderOf(work).supplierId))
  const leaders = [...providers].flatMap(administratorsOf).map(({ id }) => id)
  const members = found.flatMap(membersOf)
  // An account without a user becomes an empty list, which `flatMap` drops, so an unfilled post of
  // manager or assistant leaves no gap in the result.
  const managers = found.flatMap((work) => {
    const { manager, assistant } = projectOf(orderOf(work))
    return [manager, assistant].flatMap(({ account }) => who(account)?.id ?? [])
  })
  // These are user ids, not chat accounts. Someone who is both a member and an administrator
  // counts once.
  return new Set([...members, ...leaders, ...managers])
}

const isPerson = (user: User) => !user.closed && (!!user.imAccount || !!user.password)

/** People and teams have the same address; the request says which are searched. */
on(queryOfIM, ({ data, user }): Located => {
  // Type 4 lists a project's teams and their members, 1 finds people, and 0 finds people, teams,
  // consults and messages. Another number, such as 2, passes both blocks below and finds messages
  // alone.
  const word = String(data.keyword ?? '').trim()
  const kind = Number(data.queryType)
  // A user without a chat account can still search for people; the empty account ends the search
  // before the conversations are touched.
  const account = user.imAccount ?? ''
  const found: Located = { staffs: [], teams: [], messages: [], consults: [] }
  if (kind === 4) {
    // The search text plays no part for this type. Teams are limited to those in which the user is
    // a member, so other teams of the project stay hidden.
    const mine = teamsOf(account).filter((one) => marksOfTeam(one).projectNo === data.projectNo)
    // Someone in two of these teams is listed once. The user himself isn't filtered out here,
    // unlike in the search for people below.
    const people = new Set(mine.flatMap(({ members }) => members.map(({ accountId }) => accountId)))
    found.teams = mine.map((one) => teamEntry(one))
    found.staffs = [...people].flatMap((one) => (userOf(one) ? staffRecord(userOf(one)!, user) : []))
    return found
  }
  if (kind === 0 || kind === 1) {
    // Without a search text, the people whom the user may call.
    const ofOrder = peopleOf(word, user)
    // A phone number must match completely, while a part of a name or of a supplier's name is
    // enough. `ofOrder` is worked out before this test, so the work orders are searched once per
    // request and not once per user.
    const fits = (one: User) =>
      word
        ? ofOrder.has(one.id) ||
          one.phone === word ||
          [one.name, one.supplierName].some((text) => text.includes(word))
        : mayCall(user, one)
    // The limit of 50 comes before `map`, so no records are built for people who are cut off. With
    // an empty text `includes` is true, and `tips` then holds the supplier's name for everybody.
    found.staffs = users
      .filter((one) => one.id !== user.id && isPerson(one) && fits(one))
      .slice(0, 50)
      .map((one) => ({
        ...staffRecord(one, user),
        tips: one.supplierName.includes(word) ? one.supplierName : '',
      }))
  }
  // Without this exit an empty text would match every message, because `includes('')` is true.
  if (!word || !account || kind === 1) return found
  if (kind === 0) {
    found.teams = teamsOf(account)
      .filter(({ name }) => name.includes(word))
      .map((one) => teamEntry(one))
    found.consults = consultsFor(account).filter((one) => (one.name + one.introduction).includes(word))
  }
  // A conversation gives at most one hit, the last match in the order of `messagesFor`. Ten
  // matches in one chat are therefore still one row.
  found.messages = conversationsOf(account).flatMap((own): MessageHit[] => {
    const hit = readable(account, own.id).findLast(({ text }) => text.includes(word))
    if (!hit) return []
    const { name, avatar } = conversationRecord(own)
    const team = own.kind === 2
    // `name` and `tname` exclude each other: a person's chat fills the first and a team's chat the
    // second. The target of a person's chat has to be a known user, since `userTypeOf` gets it
    // unchecked.
    return [
      {
        convType: team ? 'TEAM' : 'PERSON',
        opposingAccount: own.target,
        name: team ? '' : name,
        tname: team ? name : '',
        icon: avatar,
        userType: team ? '' : userTypeOf(userOf(own.target)!),
        tips: '',
        projectNo: team ? (marksOfTeam(teams.get(own.target)!).projectNo ?? '') : '',
        body: hit.text,
      },
    ]
  })
  return found
})

/** The messages of a conversation that the user can still read, without withdrawn ones. */
function readable(account: string, conversationId: string): StoredMessage[] {
  const talk = talkOf(account, conversationId)
  const team = talk.kind === 2 ? teams.get(talk.target) : undefined
  // A team that was dismissed or that the user has left yields nothing, even if his conversation
  // with it still exists. Both message search and chat history rely on this check.
  if (team && (team.dismissed || !memberOf(team, account))) return []
  return messagesFor(account, talk).filter(
    (one) => !isRecalled(one) && one.messageType !== msgType.notification,
  )
}

on(queryPhonebook, ({ data, user }) => {
  const account = accountOf(user)
  const kind = String(data.queryType)
  // The three answers have the same three lists, with empty ones for what wasn't asked. Any type
  // other than '1' or '2' gives the user's own contacts and consults.
  if (kind === '2') return { friends: [], consults: [], teams: teamsOf(account).map((one) => teamEntry(one)) }
  if (kind === '1') {
    const wanted = String(data.friendType) === '2' ? '服务商' : '晴川'
    const people = users.filter((one) => one.id !== user.id && isPerson(one) && userTypeOf(one) === wanted)
    return {
      friends: people.map((one) => ({ ...staffRecord(one, user), alias: '' })),
      consults: [],
      teams: [],
    }
  }
  // A contact belongs to one side: the row holds the remark of `account` about `friend`, and the
  // other direction needs its own row. Rows whose friend has no user are left out.
  const mine = friends
    .filter((one) => one.account === account)
    .flatMap(({ friend, remark }) => {
      const other = userOf(friend)
      return other ? { ...staffRecord(other, user), alias: remark } : []
    })
  return { friends: mine, consults: consultsFor(account), teams: [] }
})

on(checkMutualClick, ({ data, user }) => mayCall(user, who(data.accountId) ?? refuse('用户不存在')))

on(queryFriendRemark, ({ data, user }) => {
  // The row found is the stored one and is changed in place. Trimming comes before the cut, so
  // spaces at the start don't use up the 20 characters, and a blank text clears the remark.
  const friend = friendOf(accountOf(user), data.friendAccountId) ?? refuse('请先设为常用联系人')
  friend.remark = data.remark.trim().slice(0, 20)
})

/** The projects of the user's orders; an order's code finds its project, too. */
on(querySearchProject, ({ data, user, role }) => {
  const word = String(data.keyword ?? '')
    .trim()
    .toUpperCase()
  accountOf(user)
  // Both sides are in upper case, so the case of the input doesn't matter. An empty text matches
  // every project, which makes the same request serve as a plain list.
  const found = projectsFor(user, role)
    .filter(({ project: { projectName, projectCode }, codes }) =>
      [projectName, projectCode, ...codes].some((text) => text.toUpperCase().includes(word)),
    )
    .map(({ project: { projectCode: projectNo, projectName } }) => ({ projectNo, projectName }))
  // The request's own values come last and win over the page size of 50.
  return page(found, { pageSize: 50, ...data })
})

// ---- Earlier searches ----

interface Searched {
  /**
   * Made of the account and the search type, so each type of search has its own list.
   */
  id: string
  account: string
  searchType: string
  keywords: string[]
}
const searched = collection<Searched>('im-searches')

on(querySearchHistory, ({ data, user }) => ({
  keywords: [...(searched.get(`${accountOf(user)} ${data.searchType}`)?.keywords ?? [])],
}))
// The word moves to the front instead of being stored twice: saving b to [a, b, c] gives [b, a,
// c]. An eleventh word pushes out the oldest. `add` is used for new and existing ids alike, so it
// has to replace the earlier row.
on(saveSearchHistory, ({ data: { searchType, keyword }, user }) => {
  const account = accountOf(user)
  const id = `${account} ${searchType}`
  const before = searched.get(id)?.keywords.filter((one) => one !== keyword) ?? []
  searched.add({ id, account, searchType, keywords: [keyword, ...before].slice(0, 10) })
})
on(clearSearchHistory, ({ user }) => {
  // This clears the words of all the search types of the account, not just one.
  for (const { id } of searched.filter((one) => one.account === accountOf(user))) searched.remove(id)
})

// ---- The history of one chat ----

const KINDS: Partial<Record<number, MessageKind>> = {
  [msgType.text]: 'TEXT',
  [msgType.image]: 'PICTURE',
  [msgType.audio]: 'AUDIO',
  [msgType.video]: 'VIDEO',
  [msgType.location]: 'LOCATION',
  [msgType.file]: 'FILE',
  [msgType.tips]: 'TIPS',
  [msgType.notification]: 'NOTIFICATION',
}
export const kindOf = ({ messageType }: StoredMessage): MessageKind => KINDS[messageType] ?? 'CUSTOM'
/** The field `attach`: the text of a card, or the record of a file. */
export const attachOf = ({ attachment }: StoredMessage) =>
  attachment?.raw ?? (attachment ? JSON.stringify(attachment) : '')

const hitOf = (message: StoredMessage): HistoryHit => {
  const { attachment } = message
  const sender = profileOf(message.senderId)
  // A sender without a profile leaves name and icon empty. The extension loses its leading dot, so
  // '.xlsx' becomes 'xlsx'.
  return {
    msgidServer: message.id,
    fromNick: sender?.name ?? '',
    icon: sender?.avatar ?? '',
    msgTime: message.createTime,
    msgType: kindOf(message),
    body: message.text,
    attach: attachOf(message),
    attachName: attachment?.name ?? '',
    attachExt: attachment?.ext?.replace(/^\./, '') ?? '',
    attachSize: attachment?.size ?? 0,
    attachUrl: attachment?.url ?? '',
  }
}

on(queryChatHistory, ({ data, user }) => {
  const account = accountOf(user)
  const { keyword = '', msgAccounts = [], msgType: kinds = [], startTime, endTime } = data
  const team = Number(data.chatType) === 2
  // The id starts with the user's own account, so a request can't name someone else's side of a
  // chat.
  const conversationId = `${account}|${team ? 2 : 1}|${team ? data.tid : data.toAccount}`
  // Both days count in full and in local time. A missing day gives an invalid date, and thus NaN.
  const [from, to] = [+new Date(`${startTime}T00:00`), +new Date(`${endTime}T23:59:59.999`)]
  const name = (one: StoredMessage) => `${one.text}${one.attachment?.name ?? ''}`
  // The time checks are negated on purpose: comparing with NaN is false, so `!(…)` lets every
  // message pass when a limit is missing, where `>=` would drop them all. Empty lists of senders
  // or types don't restrict anything either.
  const found = readable(account, conversationId).filter(
    (one) =>
      !(one.createTime < from) &&
      !(one.createTime > to) &&
      (!msgAccounts.length || msgAccounts.includes(one.senderId)) &&
      (!kinds.length || kinds.map(Number).includes(one.messageType)) &&
      (!keyword || name(one).includes(keyword)),
  )
  // `reverse` works in place, which is harmless because `filter` has made a new array. It puts the
  // newest hits on the first page.
  return page(found.reverse().map(hitOf), data)
})
