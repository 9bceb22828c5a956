/** Constants and types of chat messages, for app and server. */

/** The kinds of message. */
export const msgType = {
  invalid: -1,
  text: 0,
  image: 1,
  audio: 2,
  video: 3,
  location: 4,
  /** An event in a team: see `notificationType`. */
  notification: 5,
  file: 6,
  avchat: 7,
  tips: 10,
  robot: 11,
  call: 12,
  /** A card; `attachment.raw` says which. */
  custom: 100,
} as const
export type MsgType = (typeof msgType)[keyof typeof msgType]

/** The kinds of card in custom messages. A card's `type` is always a text. */
export const cusMsgType = {
  recallMsg: '1000',
  forwardMsg: '1001',
  quoteMsg: '1002',
  noticeMsg: '1003',
  initiateCallMsg: '1004',
  meetingMsg: '1005',
  orderInfoMsg: '1006',
  universalCardMsg: '1100',
  universalCardShareKnowledgeMsg: '1101',
  universalCardWithOrderMsg: '1120',
  bidCardMsg: '1130',
  forwardNotesMsg: '1140',
  serviceEvaluateMsg: '1150',
  liveAnnouncementMsg: '1160',
  processCardMsg: '1170',
  universalCardMultiBtnMsg: '1200',
  inviteMemberMsg: '2001',
  richTextCardMsg: '3001',
} as const
export type CusMsgType = (typeof cusMsgType)[keyof typeof cusMsgType]

export const msgSendState = { unknown: 0, success: 1, failed: 2, sending: 3 } as const
export type MsgSendState = (typeof msgSendState)[keyof typeof msgSendState]

/** The kinds of conversation, as texts; records carry them as numbers. */
export const sessionType = { unknown: '0', p2p: '1', group: '2', superGroup: '3' } as const

/** The events that a message of the kind `notification` reports. */
export const notificationType = {
  addTeamMembers: 0,
  teamKick: 1,
  leaveTeam: 2,
  teamUpdateInfo: 3,
  teamDismiss: 4,
  transferTeam: 6,
  addTeamManagers: 7,
  removeTeamManagers: 8,
} as const
export type NotificationType = (typeof notificationType)[keyof typeof notificationType]

const labels: Record<number, string> = {
  [msgType.text]: '文本消息',
  [msgType.image]: '图片消息',
  [msgType.audio]: '音频消息',
  [msgType.video]: '视频消息',
  [msgType.location]: '地理位置消息',
  [msgType.notification]: '通知消息',
  [msgType.file]: '文件消息',
  [msgType.avchat]: '音视频通话消息',
  [msgType.tips]: '提示消息',
  [msgType.robot]: '机器消息',
  [msgType.call]: '话单消息',
  [msgType.custom]: '自定义消息',
}

/** Whether a message was recalled: nobody may read it any more. */
export const isRecalled = ({ serverExtension }: { serverExtension?: string }): boolean =>
  /"isRevoke":\s*true/.test(serverExtension ?? '')

/** A one-line preview of a message: its text, or its kind in square brackets. */
export function getMsgContentTipByType({
  messageType,
  text,
}: {
  messageType: number
  text?: string
}): string {
  const speaks = messageType === msgType.text || messageType === msgType.custom
  return (speaks && text) || `[${labels[messageType] ?? '未知消息体'}]`
}

/** Somebody whom a message mentions; `AT_ALL_ACCOUNT` stands for everybody. */
export interface Mention {
  name: string
  accountId: string
  isRobot?: boolean
}
export const AT_ALL_ACCOUNT = '所有人'

/** Metadata of a message, beside its content. */
export interface MessageExtension {
  AitPersonnel?: Mention[]
  /** The duty desk to whose consultation it belongs. */
  dutyAccount?: string
  /** It was taken back. */
  isRevoke?: boolean
  engineerAccount?: string
  [more: string]: unknown
}

/** Converts the mentions of older messages to JSON: `{AitPersonnel=[{accountId=abc, name=Li}]}`. */
const fromOldForm = (text: string) =>
  `{${text
    .replace(/^\{/, '')
    .replace(/\}$/, '')
    .replace(/(\w+)=/, '"$1":')
    .replace(/\[[^\]]*\]/g, (list) =>
      list.replace(/\{([^}]*)\}/g, (group) => group.replace(/(\w+)=([^,}]*)/g, '"$1":"$2"')),
    )}}`

/** Parses a message's extension. Invalid JSON gives an empty record, a missing extension undefined. */
export function parseMsgServerExtension(
  extension: string | MessageExtension | null | undefined,
): MessageExtension | undefined {
  if (extension === '' || extension === '[object Object]') return undefined
  if (typeof extension === 'object' || extension === undefined) return extension ?? {}
  try {
    const text = extension.includes('AitPersonnel=') ? fromOldForm(extension) : extension
    const read = JSON.parse(text) as MessageExtension | null
    if (typeof read !== 'object' || !read) return {}
    // Other clients write it, too, so a value that is no list counts as no mentions.
    const { AitPersonnel: named, ...more } = read
    return Array.isArray(named) && named.every((one) => typeof one === 'object' && one) ? read : more
  } catch (error) {
    console.warn('The extension of a message could not be read', error)
    return {}
  }
}

/** Parses the card of a custom message; undefined for any other message, or when it is invalid. */
export function cardOf<Card extends { type: string }>(message: {
  messageType: number
  attachment?: { raw?: string } | null
}): Card | undefined {
  if (message.messageType !== msgType.custom || !message.attachment?.raw) return undefined
  try {
    const card = JSON.parse(message.attachment.raw) as Card | null
    return typeof card === 'object' ? (card ?? undefined) : undefined
  } catch {
    return undefined
  }
}

/** Builds a conversation's id: the user's account, the kind, and the other account or team. */
export const conversationIdOf = (own: string, kind: 1 | 2, target: string) => `${own}|${kind}|${target}`

export function parseConversationId(id: string): { own: string; kind: number; target: string } {
  const [own = '', kind = '0', ...target] = id.split('|')
  return { own, kind: Number(kind), target: target.join('|') }
}
