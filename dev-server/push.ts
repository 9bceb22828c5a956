import type { PushedNotice } from '../src/lib/push'
import { date } from '../src/lib/date'
import { now } from './clock'
import { accounts, control } from './controls'
import { hear, phonesOf, tell, whenSocket } from './socket'
import { refuse } from './on'
import { choice, panel } from './page'
import { isSeeding } from './scenarios'
import { collection, newId } from './store'
import { users, who, type User } from './who'
import { escaped } from './html'

/** An unread notice, which is sent again: the phone was closed or dark, or its connection dead. */
interface Waiting {
  id: string
  userId: string
  time: number
  notice: PushedNotice
}
const waiting = collection<Waiting>('pushes')
/**
 * The maximum of waiting notices. Chat messages are counted separately, so that a busy chat displaces no notice about
 * an order.
 */
const MOST = { messages: 20, others: 200 }

/** Tests of other modules whether a user has switched his notices off. */
export const silenced: ((userId: string) => boolean)[] = []

/**
 * Sends a push notice to a user's phone: `push(engineer, { title, content, noticeType: 13, id, orderCode, … })`. The
 * kind and its fields decide which page a tap opens. For one that is also kept in the message centre, use `tell` of
 * the module `notices`.
 */
export function push(
  user: Pick<User, 'id' | 'userAccount'>,
  {
    title,
    content,
    ...extras
  }: { title: string; content: string; noticeType: number; [more: string]: unknown },
): void {
  if (isSeeding() || silenced.some((is) => is(user.id))) return
  const id = newId()
  // The page that a tap opens may repeat its words.
  const told = { ...extras, title, content, pushTime: date(now()), skipId: id }
  const notice = { id, to: user.userAccount, title, content, extras: told }
  const arrives = tell(user.id, 'pushed', notice)
  const ofMessage = isMessage(notice)
  if (arrives && ofMessage) return
  const alike = waiting.filter((one) => one.userId === user.id && isMessage(one.notice) === ofMessage)
  if (alike.length >= (ofMessage ? MOST.messages : MOST.others)) waiting.remove(alike[0]!.id)
  waiting.add({ id, userId: user.id, time: now(), notice })
}

/** The notices that a user hasn't read yet. */
const pushedTo = (userId: string) =>
  waiting.filter((one) => one.userId === userId).map(({ time, notice }) => ({ time, ...notice }))

/** Whether a notice is about a chat message, which the chat itself delivers, too. */
const isMessage = ({ extras }: PushedNotice) => extras.type !== undefined

// A browser keeps no notices while the app is closed, so they are sent when the user opens it.
whenSocket({
  opened(phone) {
    for (const { id, notice } of waiting.filter((one) => one.userId === phone.userId))
      if (isMessage(notice)) waiting.remove(id)
      else tell(phone, 'pushed', notice)
  },
})

hear('noticesRead', ({ data, user }) => {
  for (const id of data) if (waiting.get(id)?.userId === user.id) waiting.remove(id)
})

/**
 * Sends a notice, or answers the unread ones of `account`. `fields` are the parameters of the page that it opens, as
 * a record or as JSON.
 */
control(
  'push',
  ({
    account,
    noticeType,
    title = '维途通知',
    content = '请点击查看',
    fields = {},
  }: {
    account: string
    noticeType?: number
    title?: string
    content?: string
    fields?: object | string
  }) => {
    const user = who(account) ?? refuse(`没有名为 ${account} 的账号`)
    if (noticeType !== undefined) {
      const more = (typeof fields === 'string' ? JSON.parse(fields) : fields) as object
      push(user, { ...more, title, content, noticeType: Number(noticeType) })
    }
    return { online: phonesOf(user.id).length > 0, waiting: pushedTo(user.id) }
  },
)

panel(
  '推送',
  () => {
    const people = accounts().map(({ phone, name }) => [phone, name] as const)
    const closed = waiting
      .all()
      .slice(-10)
      .reverse()
      .map(
        ({ userId, time, notice: { title, content } }) =>
          `<li><span><b>${escaped(users.get(userId)?.name)}</b> ${escaped(title)}：${escaped(content)}</span><time>${date(time, 'hh:mm')}</time></li>`,
      )
    return `<form data-name="push">${choice('发给', 'account', people)}
      <input name="noticeType" type="number" value="9" title="noticeType"><input name="title" placeholder="标题">
      <input name="content" placeholder="内容"><input name="fields" placeholder='{"id":"1"}' title="其他字段">
      <button class="strong">发送</button></form><ul>${closed.join('')}</ul>`
  },
  '还没有看过的通知列在下面。',
)
