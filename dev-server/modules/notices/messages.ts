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

/** A message to a user in the message centre. */
export interface Message {
  id: string
  userId: string
  /** The kind of event, which decides which page a tap opens. */
  scene: number
  /** The key of the record for that page. */
  extCode: string
  title: string
  content: string
  sendTime: number
  /** "0" unread, "1" read. */
  readFlag: '0' | '1'
}

export const messages = collection<Message>('messages')

/** The kind of notice that opens the message centre. */
const TO_MESSAGES = 24

interface News {
  title: string
  content: string
  /**
   * The kind of event: a tap on the message opens its page with `extCode`. Without one, the page of the notice opens,
   * if there is any.
   */
  scene?: number
  extCode?: string
  /** Also sends a notice to the phone: its kind, and the data for its page. */
  push?: { noticeType: number; [more: string]: unknown }
}

/**
 * Tells users about an event, by a message in the message centre and by a notice on the phone. For a notice without a
 * message use `push`.
 *
 *   tell(engineer.id, { title, content, push: { noticeType: 13, id, orderCode, … } })
 *   tell(administratorsOf(supplierId).map(({ id }) => id), { title, content, scene: 90000, extCode: orderCode })
 *
 * The pages for kinds and scenes are in src/features/notices/leads.ts. Unknown accounts are ignored.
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
    // Users without a workbench have no other way to the message centre, so they get a notice.
    else if (stays && lacksWorkbench(user)) push(user, { ...words, noticeType: TO_MESSAGES })
  }
}

type Told = (message: Message, origin: string) => object | undefined
const told = new Map<number, Told>()

/** Adds data for the page that a message opens: `about([40000], ({ extCode }) => checkOf(extCode))`. */
export function about(scenes: number[], tellMore: Told): void {
  for (const scene of scenes) told.set(scene, tellMore)
}

/** Tells users about a record with a page of its own, by a message and a notice. A tap on either opens the page. */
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
