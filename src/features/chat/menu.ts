/*
 * Decides what a message's menu offers and what copying takes from the message. actionList returns
 * early with short menus for transcripts, unsent messages and content outside the known lists;
 * everything else gets the full list. Nothing here changes the message or reads the clock: the
 * caller passes the time in.
 */
import { cardOf, cusMsgType, isRecalled, msgSendState, msgType } from '@/lib/im/message'
import type { IconName } from '@/ui/icons'
import type { ChatMessage } from './talk'

/** All actions of a message's menu, by name. */
export const ACTIONS = {
  totext_return: { title: '收起文字', icon: 'up' },
  totext: { title: '转文字', icon: 'words' },
  copy: { title: '复制', icon: 'copy' },
  quote: { title: '引用', icon: 'quote' },
  forward: { title: '转发', icon: 'pass' },
  later: { title: '稍后处理', icon: 'later' },
  multiplechoice: { title: '多选', icon: 'tasks' },
  trashcan: { title: '删除', icon: 'remove' },
  view: { title: '查看文件', icon: 'folder' },
  download: { title: '下载', icon: 'download' },
  share: { title: '分享微信', icon: 'chat' },
  withdraw: { title: '撤回', icon: 'undo' },
  collect: { title: '收藏', icon: 'star' },
} as const satisfies Record<string, { title: string; icon: IconName }>
/**
 * A new entry in ACTIONS widens this type, but shows in a menu only once actionList returns it.
 */
export type Action = keyof typeof ACTIONS

const { text, image, file, audio, video, call, custom } = msgType
const known: number[] = [text, image, file, audio, video, call]
/**
 * Cards outside this list get the short menu, without quote, forward or collect.
 */
const knownCards: (string | undefined)[] = [
  cusMsgType.quoteMsg,
  cusMsgType.forwardMsg,
  cusMsgType.meetingMsg,
  cusMsgType.orderInfoMsg,
  cusMsgType.forwardNotesMsg,
  cusMsgType.richTextCardMsg,
]
const RECALL_TIME = 1_800_000

interface Situation {
  now: number
  /** Whether the message's file has been downloaded. */
  saved?: boolean
  /** The menu was opened on the transcript of a voice message. */
  voiceText?: boolean
}

/** The actions that the menu of a message offers, in the order of display. */
export function actionList(message: ChatMessage, { now, saved, voiceText }: Situation): Action[] {
  const { messageType: type, sendingState, isSelf } = message
  const card = cardOf(message)?.type
  // Conditions that fail leave a falsy entry, which is dropped here, so the written order is the
  // display order.
  const pick = (actions: (Action | false)[]) => actions.filter((one) => !!one)

  if (voiceText) return ['copy', 'forward', 'totext_return']
  // An unsent text offers copy and trashcan, an unsent picture only trashcan.
  if (sendingState === msgSendState.sending || sendingState === msgSendState.failed)
    return pick([type === text && 'copy', 'trashcan'])
  if (!known.includes(type) && !(type === custom && knownCards.includes(card)))
    return pick([card === cusMsgType.noticeMsg && 'copy', 'multiplechoice', 'trashcan'])

  const hasFile = type === image || type === video || type === file
  // The limit is exclusive: at an age of exactly RECALL_TIME the message can no longer be
  // withdrawn.
  const canRecall = isSelf && now - message.createTime < RECALL_TIME && !isRecalled(message)
  return pick([
    type === audio && (message.voiceText && message.showVoiceText ? 'totext_return' : 'totext'),
    (type === text || card === cusMsgType.richTextCardMsg) && 'copy',
    'quote',
    type !== audio && 'forward',
    'later',
    'multiplechoice',
    'trashcan',
    hasFile && (saved ? 'view' : 'download'),
    type === file && 'share',
    canRecall && 'withdraw',
    'collect',
  ])
}

/** The text that "复制" copies. */
export function copied(message: ChatMessage, voiceText?: boolean): string {
  // The fallback lets a message without a card reach the last line and give its own text.
  const { type, notice, content } = cardOf<{ type: string; notice?: string; content?: string }>(message) ?? {
    type: '',
  }
  // Tested first, so that a transcript wins over the message's own text.
  if (voiceText) return message.voiceText ?? ''
  if (type === cusMsgType.noticeMsg) return notice ?? ''
  return type === cusMsgType.richTextCardMsg ? (content ?? '') : message.text
}
