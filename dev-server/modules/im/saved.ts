/*
 * Answers the requests about favourites and their groups, forwarded records, voice messages as
 * text, films and notes. A favourite stores the ids of its messages and not their content, so
 * `record` looks them up again whenever the list is requested. Each handler works for the account
 * of the requesting user and checks that the favourite, group, message or note is his or may be
 * read by him. Sample cards also store notes through `saveFor`, without a request.
 */
import {
  addFavorite,
  deleteFavorite,
  getMultipleForwardMsgsHistory,
  getRichTextInfo,
  moveFavoriteGroup,
  queryFavoriteGroup,
  queryFavoriteList,
  queryVoiceText,
  saveVoiceText,
  upsetFavoriteGroup,
  video265To264,
} from '../../../src/api/im'
import type { Favorite, RichTextInfo } from '../../../src/api/records/contact'
import { date } from '../../../src/lib/date'
import { cardOf, isRecalled } from '../../../src/lib/im/message'
import { now } from '../../clock'
import { on, page, refuse, whole } from '../../on'
import { collection, newId } from '../../store'
import type { User } from '../../who'
import { accountOf, maySee, messages } from './model'
import { profileOf } from './profiles'
import { readable, readableNote, saved, type Saved } from './reading'
import { attachOf, kindOf } from './search'
import { idsOf } from './subsets'
import { escaped } from '../../html'

/** Messages outside of their chat: favourites, forwarded records, and voice messages as text. */

// ---- Favourites ----

const savedGroups = collection<{ id: string; account: string; groupName: string }>('im-favorite-groups')

/**
 * A favourite of somebody else is refused with the same words as a missing one, so the answer
 * doesn't reveal that it exists.
 */
const savedBy = (user: User, id: unknown) => {
  const one = saved.get(String(id))
  return one?.account === accountOf(user) ? one : refuse('收藏不存在或已删除')
}

/**
 * `more` is spread last and can replace every default. A favourite without a group counts as
 * unsorted and is shown in the user's first group.
 */
export function saveFor(account: string, more: Partial<Saved>): Saved {
  return saved.add({
    id: newId(),
    account,
    groupId: '',
    favoriteType: '1',
    messages: [],
    shareName: '',
    fromName: '',
    note: '',
    time: now(),
    ...more,
  })
}

on(addFavorite, ({ data, user }) => {
  const account = accountOf(user)
  // Type 2 is a record of several messages; every other type saves the single message in
  // `msgidServer`.
  const asked = Number(data.favoriteType) === 2 ? (data.msgIds ?? []) : [data.msgidServer ?? '']
  // Messages that are unknown, withdrawn or not visible to the user are dropped without notice. If
  // one of three was withdrawn, the other two are saved; the request is refused only if none is
  // left.
  const found = asked.map(String).filter((id) => {
    const message = messages.get(id)
    return message && maySee(account, message) && !isRecalled(message)
  })
  if (!found.length) refuse('消息不存在或已撤回')
  const favoriteType = Number(data.favoriteType) === 2 ? '2' : '1'
  // Joining a list of one id gives that id, while two ids give "a,b", so only a favourite
  // consisting of just this message counts as a duplicate. Records of several messages may be
  // saved repeatedly.
  if (
    favoriteType === '1' &&
    saved.find((one) => one.account === account && one.messages.join() === found[0])
  )
    refuse('该消息已收藏')
  saveFor(account, {
    favoriteType,
    messages: found,
    shareName: String(data.shareName ?? ''),
    fromName: String(data.fromName ?? ''),
  })
})

/** Every user starts with one group, which contains the unsorted favourites. */
export function groupsOf(account: string) {
  // The first group is created when it is first needed, so even a request that only reads can add
  // one. Callers can rely on getting at least one group.
  if (!savedGroups.find((one) => one.account === account)) addGroup(account, '默认分组')
  return savedGroups.filter((one) => one.account === account)
}
/**
 * Checks neither the length nor duplicates; the handler for new groups does that before calling
 * it.
 */
export const addGroup = (account: string, groupName: string) =>
  savedGroups.add({ id: newId(), account, groupName })

on(queryFavoriteGroup, ({ user }) =>
  groupsOf(accountOf(user)).map(({ id, groupName }) => ({ id, groupName })),
)
on(upsetFavoriteGroup, ({ data, user }) => {
  const account = accountOf(user)
  // The name is cut before it is compared, so two long names with the same first 15 characters
  // collide. A name of spaces becomes blank and is refused.
  const groupName = data.groupName.trim().slice(0, 15) || refuse('请输入分组名称')
  // `groupsOf` creates the default group first, so its name is taken even for a user who has no
  // groups yet.
  if (groupsOf(account).some((one) => one.groupName === groupName)) refuse('分组名称已存在')
  addGroup(account, groupName)
})
on(moveFavoriteGroup, ({ data, user }) => {
  const group = savedGroups.get(data.moveGroupId)
  if (group?.account !== accountOf(user)) refuse('分组不存在')
  // `map` checks all favourites before the loop changes the first, so one wrong id refuses the
  // whole move and nothing is half done.
  for (const one of data.favoriteIds.map((id) => savedBy(user, id))) one.groupId = data.moveGroupId
})
on(deleteFavorite, ({ data, user }) => {
  // As with moving, all ids are checked before anything is removed.
  for (const one of idsOf(data.ids).map((id) => savedBy(user, id))) saved.remove(one.id)
})

const shown = (time: number) => date(time, 'yyyy-MM-dd hh:mm:ss')

function record(one: Saved): Favorite {
  const common = {
    id: one.id,
    favoriteType: one.favoriteType,
    groupId: one.groupId,
    fromNick: one.fromName,
    createTime: shown(one.time),
    updateTime: shown(one.time),
  }
  // Messages that no longer exist are skipped; the others keep the order in which they were saved.
  const found = one.messages.flatMap((id) => messages.get(id) ?? [])
  // A note has no messages, so its text fills all three fields. Only `mainText` is HTML and needs
  // escaping.
  if (one.favoriteType === '3')
    return {
      ...common,
      noteId: one.id,
      richTextContent: one.note,
      onlyNoteText: one.note,
      mainText: `<p>${escaped(one.note)}</p>`,
    }
  if (one.favoriteType === '2')
    return {
      ...common,
      shareName: one.shareName,
      messages: found.map((message) => ({
        msgId: message.id,
        text: message.text,
        name: profileOf(message.senderId)?.name ?? '',
        messageType: message.messageType,
        ...(message.attachment && {
          attachment: { name: message.attachment.name, ext: message.attachment.ext },
        }),
      })),
    }
  const [message] = found
  // If the message is gone, the favourite stays in the list with its own data and the sender's
  // name saved at the time.
  if (!message) return common
  return {
    ...common,
    fromNick: profileOf(message.senderId)?.name ?? '',
    accountId: one.account,
    fromAccount: message.senderId,
    toAccount: message.receiverId,
    convType: message.kind === 2 ? 'TEAM' : 'PERSON',
    msgidClient: message.messageClientId,
    msgidServer: message.id,
    msgTime: shown(message.createTime),
    msgTimestamp: message.createTime,
    msgType: kindOf(message),
    body: message.text,
    attach: attachOf(message),
    serverExtension: message.serverExtension,
  }
}

on(queryFavoriteList, ({ data, user }) => {
  const account = accountOf(user)
  const word = String(data.keyword ?? '').trim()
  const [first] = groupsOf(account)
  // Unsorted favourites get the id of the first group before the filter by group, or they would be
  // missing there. `reverse` puts those added last at the top. The keyword is searched in the
  // whole record as JSON, so names, texts and times all count, and upper and lower case differ.
  const found = saved
    .filter((one) => one.account === account)
    .map((one) => ({ ...record(one), groupId: one.groupId || first!.id }))
    .filter((one) => !data.groupId || one.groupId === data.groupId)
    .reverse()
    .filter((one) => !word || JSON.stringify(one).includes(word))
  const { list, total } = page(found, data)
  return whole({ code: '000', data: { list }, total })
})

// ---- Forwarded records ----

on(getMultipleForwardMsgsHistory, ({ data, user }) => {
  const account = accountOf(user)
  // Messages that the user may not read are left out instead of failing the request.
  const found = data.msgIds.flatMap((id) => readable(account, String(id)) ?? [])
  // A favourite keeps the order in which its messages were selected, so their times are sorted separately.
  const times = found
    .map(({ createTime }) => createTime)
    .sort((a, b) => a - b)
    .map((one) => date(one, 'yyyy年M月d日'))
  // Times are sorted as numbers before they become text, because as text "10月" would come before
  // "2月". Messages from 3 and 5 January 2027 give "2027年1月3日 至 2027年1月5日", those of a single day
  // just that date. Without messages the range is blank.
  const [first = '', last = ''] = [times[0], times.at(-1)]
  return {
    scopeTime: first === last ? first : `${first} 至 ${last}`,
    msgList: found.map((message) => ({
      accountId: message.senderId,
      name: profileOf(message.senderId)?.name ?? '',
      iconCode: '',
      createTime: date(message.createTime, 'MM-dd hh:mm'),
      messageType: message.messageType,
      text: message.text,
      attachment: message.attachment,
      attach: cardOf<{ type: string }>(message),
    })),
  }
})

// ---- Voice, films, files ----

const voices = collection<{ id: string; content: string }>('im-voice-texts')

// A message that can't be read and one without a saved text both give a blank answer, not an
// error.
on(queryVoiceText, ({ data, user }) => ({
  content: readable(accountOf(user), data.msgidServer) ? (voices.get(data.msgidServer)?.content ?? '') : '',
}))
// The text is stored under the message's id without an account, so everybody who may read the
// message gets the same text.
on(saveVoiceText, ({ data: { msgidServer, content }, user }) => {
  if (!readable(accountOf(user), msgidServer)) refuse('消息不存在')
  voices.add({ id: msgidServer, content })
})

/** Films aren't converted, since current browsers can play them. */
on(video265To264, ({ data, user }) => {
  // Only the right to read the message is checked; a successful request returns no content.
  if (!readable(accountOf(user), data.msgidServer)) refuse('消息不存在')
})

/** The full content of a card: a note, by its id. */
on<unknown, Record<string, unknown>>(
  { method: 'POST', address: getRichTextInfo.address + '/mobile-im/favorite/note/query', family: 'code' },
  ({ data, user }): RichTextInfo => {
    const note = readableNote(accountOf(user), String(data.id)) ?? refuse('笔记不存在或已删除')
    // The note is plain text but is shown as HTML, so a "<" in it must be escaped.
    return { answer: `<p>${escaped(note.note)}</p>`, fileDTOS: note.files ?? [] }
  },
)
