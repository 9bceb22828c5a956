import {
  clearNoRead,
  getNoticeFilter,
  messageClearAll,
  messageCount,
  messageDelete,
  messageDetail,
  messagePage,
} from '../../../src/api/notices'
import { SCENE } from '../../../src/api/records/notice'
import { now } from '../../clock'
import { control } from '../../controls'
import { on, page, refuse } from '../../on'
import { push } from '../../push'
import { isSeeding } from '../../scenarios'
import { collection } from '../../store'
import { lacksWorkbench, who } from '../../who'

/** What the server tells one person about something that happened. */
export interface Message {
  id: string
  userId: string
  /** The kind of event: it decides which page a tap opens. */
  scene: number
  /** The key that this page needs. */
  extCode: string
  title: string
  content: string
  sendTime: number
  /** "0" unread, "1" read. */
  readFlag: '0' | '1'
}

export const messages = collection<Message>('messages')

/** A notice that leads where its message does. */
const TO_MESSAGES = 24

interface News {
  title: string
  content: string
  /** A tap on the message opens the page of this scene with `extCode`; without one that of the notice, if it has any. */
  scene?: number
  extCode?: string
  /** Reaches the phone, too: the kind of notice, and what its page must know. */
  push?: { noticeType: number; [more: string]: unknown }
}

/**
 * Tells people of something that happened: by a message, which stays in the message centre, and by a notice of the phone.
 * What only the phone shows is a `push`.
 *
 *   tell(engineer.id, { title, content, push: { noticeType: 13, id, orderCode, … } })
 *   tell(administratorsOf(supplierId).map(({ id }) => id), { title, content, scene: 90000, extCode: orderCode })
 *
 * Which page a kind or scene opens stands in src/features/notices/leads.ts. Whoever doesn't exist is told nothing.
 */
export function tell(
  accounts: string | string[],
  { scene, extCode = '', title, content, push: more }: News,
): void {
  const words = { title, content }
  const leads =
    scene === undefined && more && more.noticeType !== TO_MESSAGES
      ? { scene: SCENE.notice, extCode: JSON.stringify({ ...words, ...more }) }
      : { scene: scene ?? 0, extCode }
  const stays = scene !== undefined || !isSeeding()
  for (const account of new Set([accounts].flat())) {
    const user = who(account)
    if (!user) continue
    const message =
      stays &&
      messages.add({
        ...words,
        ...leads,
        userId: user.id,
        sendTime: now(),
        readFlag: '0',
      } as Message)
    if (more) push(user, { ...words, ...(message && { ...leads, messageId: message.id }), ...more })
    // Who has no workbench finds the message centre by this notice alone.
    else if (stays && lacksWorkbench(user)) push(user, { ...words, noticeType: TO_MESSAGES })
  }
}

type Told = (message: Message, origin: string) => object | undefined
const told = new Map<number, Told>()

/** What pages that a message opens show beside it: `about([40000], ({ extCode }) => checkOf(extCode))`. */
export function about(scenes: number[], tellMore: Told): void {
  for (const scene of scenes) told.set(scene, tellMore)
}

/** Tells people of a thing that has a page of its own, by a message and on the phone: a tap on either opens it. */
export const tellOf = (
  accounts: string | string[],
  thing: keyof typeof SCENE,
  extCode: string,
  title: string,
  content: string,
): void => tell(accounts, { title, content, scene: SCENE[thing], extCode, push: { noticeType: 24 } })

control('message', ({ account, ...message }: { account: string } & News) => tell(account, message))

const messagesOf = (userId: string) =>
  messages.filter((one) => one.userId === userId).sort((a, b) => b.sendTime - a.sendTime)

function messageOf(id: unknown, userId: string): Message {
  const message = messages.get(id as string)
  return message?.userId === userId ? message : refuse('消息不存在或已删除')
}

on(messageCount, ({ user }) => messagesOf(user.id).filter(({ readFlag }) => readFlag === '0').length)

on(messagePage, ({ data, user }) => {
  const { sceneList, pageKeyWord } = data as { sceneList?: (string | number)[]; pageKeyWord?: string }
  const word = pageKeyWord?.trim() ?? ''
  const found = messagesOf(user.id).filter(
    ({ scene, title, content }) =>
      (!sceneList?.length || sceneList.some((one) => Number(one) === scene)) &&
      (title + content).includes(word),
  )
  return { data: page(found, data) }
})

on(messageDetail, ({ data, user, origin }) => {
  const message = messageOf(data.id, user.id)
  message.readFlag = '1'
  return { data: { ...message, ...told.get(message.scene)?.(message, origin) } }
})

on(messageDelete, ({ data, user }) => messages.remove(messageOf(data.id, user.id).id))

on(clearNoRead, ({ user }) => {
  for (const message of messagesOf(user.id)) message.readFlag = '1'
})

on(messageClearAll, ({ user }) => {
  for (const { id } of messagesOf(user.id)) messages.remove(id)
})

const TYPES: [name: string, scenes: number[]][] = [
  [
    '服务单',
    [
      90000,
      26300,
      28000,
      SCENE.work,
      SCENE.repair,
      SCENE.binding,
      SCENE.quotation,
      SCENE.rating,
      SCENE.order,
      SCENE.dayLog,
    ],
  ],
  ['签到', [40000, 40002]],
  [
    '项目',
    [
      70000,
      70002,
      70003,
      61785,
      61786,
      61002,
      SCENE.givenChange,
      SCENE.changeToCheck,
      SCENE.askedChange,
      SCENE.bidding,
      SCENE.siteTask,
      SCENE.siteProblem,
    ],
  ],
  ['人员', [61777, SCENE.application, SCENE.certificate, SCENE.leave, SCENE.missedClock, SCENE.assessment]],
  ['沟通', [61783, SCENE.complaint]],
  ['学习与商城', [91000, 51001, SCENE.weeklyExam]],
]

on(getNoticeFilter, () =>
  TYPES.map(([dataName, scenes], index) => ({
    dataName,
    dataValue: String(index + 1),
    children: scenes.map((scene) => ({ dataValue: String(scene) })),
  })),
)
