import type { Card } from '../../../src/api/records/card'
import { getMsgContentTipByType, msgType } from '../../../src/lib/im/message'
import { date } from '../../../src/lib/date'
import { offset } from '../../clock'
import { control } from '../../controls'
import { refuse } from '../../on'
import { escaped, panel } from '../../page'
import { push } from '../../push'
import { users, who } from '../../who'
import {
  chatPhones,
  conversationRecord,
  conversationsOf,
  post,
  teams,
  userOf,
  whenPosted,
  type Place,
  type StoredMessage,
} from './model'
import { samples } from './samples'

/** Seeds have a past, of which no phone rings. */
const isOfThePast = ({ createTime }: StoredMessage) => createTime < Date.now() + offset() - 60_000

// ---- The closed phone gets a notice of each message that counts as unread ----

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
      // The payload names the sender's conversation; this phone has one of its own.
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

// ---- The maker's people write from the page `/dev` ----

const accountOf = (name: string) => who(name)?.imAccount || refuse(`${name} 没有沟通账号`)

/**
 * Writes as somebody of the staff, or anybody: `{ from, to, text }`, or a card, by the name of a sample or as the
 * whole record. `to` is a person or a team.
 */
control(
  'card',
  ({ from, to, text = '', card }: { from: string; to: string; text?: string; card?: string | Card }) => {
    const sender = accountOf(from)
    const place: Place = teams.get(to) ? { kind: 2, target: to } : { kind: 1, target: accountOf(to) }
    const sent = typeof card === 'string' ? (samples()[card] ?? refuse(`没有名为 ${card} 的卡片`)) : card
    if (!sent && !text) refuse('请输入内容')
    const { id } = sent
      ? post(sender, place, {
          messageType: msgType.custom,
          text: text || `【卡片】${'title' in sent ? sent.title : ''}`,
          attachment: { raw: JSON.stringify(sent) },
        })
      : post(sender, place, { messageType: msgType.text, text })
    return { id }
  },
)

panel(
  '沟通',
  () => {
    const staff = users.filter((user) => !user.password && !!user.imAccount && !user.closed)
    const others = users.filter((user) => !!user.password && !!user.imAccount)
    const options = (list: typeof staff) =>
      list.map((user) => `<option value="${escaped(user.imAccount)}">${escaped(user.name)}`).join('')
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
    const team = teams.filter((one) => !one.dismissed)
    return `<form data-name="card"><select name="from" title="谁">${options(staff)}</select>
      <select name="to" title="写给">${options(others)}${team.map((one) => `<option value="${one.teamId}">${escaped(one.name)}`).join('')}</select>
      <select name="card" title="卡片"><option value="">文字${Object.keys(samples())
        .map((name) => `<option>${name}`)
        .join('')}</select>
      <input name="text" placeholder="内容" autocomplete="off"><button class="strong">发送</button></form><ul>${last.join('')}</ul>`
  },
  '以厂家人员的身份写给登录的人。',
)
