import type { Conversation, Profile, ProfileMarks } from '@/api/records/im'
import {
  getMsgContentTipByType,
  isRecalled,
  msgSendState,
  msgType,
  notificationType,
  parseConversationId,
} from '@/lib/im/message'
import { parseText, type Segment } from '@/lib/im/text'
import type { RowAction as Action } from '@/ui/actions'
import { marksOf } from '../marks'

/** The texts and actions of a row in the list of conversations. */

/** The user who reads the list, and the people whose profiles are loaded. */
export interface Reader {
  account: string
  people: Record<string, Profile | undefined>
}

const otherIn = (one: Conversation) => (one.type === 1 ? parseConversationId(one.conversationId).target : '')
export const isWithSelf = (one: Conversation, account: string): boolean =>
  !!account && otherIn(one) === account

/** Why the user can't write in this team any more: it was dissolved, or he has left it. "" if he can. */
export function isOver({ lastMessage }: Conversation, account: string): string {
  const { type, targetIds } = lastMessage?.attachment ?? {}
  if (type === notificationType.teamDismiss) return '该群聊已解散'
  const isOut = type === notificationType.teamKick && targetIds?.includes(account)
  return isOut ? '您已离开群组' : ''
}

export function titleOf(one: Conversation, { account, people }: Reader): string {
  if (isWithSelf(one, account)) return '文件传输助手'
  const { dutyAccount, dutyName } = marksOf(one)
  return (
    people[otherIn(one)]?.name ||
    (dutyAccount && dutyName) ||
    one.name ||
    parseConversationId(one.conversationId).target
  )
}

/** The labels for the kind of person or team. */
export function tagsOf(one: Conversation, { account, people }: Reader): string[] {
  if (isWithSelf(one, account)) return []
  if (one.type === 1) {
    const kind = kindOf(people[otherIn(one)])
    return kind && kind !== '服务商' ? [kind] : []
  }
  const { processNo, customerUserId, projectNo, teamTypeCode } = marksOf(one)
  const session = (processNo && '流程') || (customerUserId && '客用户') || (projectNo && '项目群')
  const team = { 1: '内部', 2: '外部' }[teamTypeCode ?? '']
  return [session, team].filter((tag) => !!tag) as string[]
}

function kindOf(profile: Profile | undefined): string {
  try {
    return ((JSON.parse(profile?.serverExtension || '{}') as ProfileMarks | null) ?? {}).userType ?? ''
  } catch {
    return ''
  }
}

export const DRAFT = '[草稿]'

/** The text below the title: the draft if there is one, otherwise the last message. */
export function tipOf(one: Conversation, { account, people }: Reader): Segment[] {
  const draft = draftIn(one)
  if (draft) return [{ type: 'text', value: DRAFT }, ...parseText(draft.inputText)]
  const last = one.lastMessage
  if (!last || last.sendingState === msgSendState.sending) return []
  if (last.sendingState !== msgSendState.success) return [{ type: 'text', value: '[发送失败]' }]

  const { senderId } = last.messageRefer
  const mine = senderId === account
  if (isRecalled(last))
    return [{ type: 'text', value: mine ? '你撤回了一条消息' : `${nameOf()}:撤回了一条消息` }]
  const said: Segment[] =
    last.messageType === msgType.text
      ? parseText(last.text)
      : [{ type: 'text', value: getMsgContentTipByType(last) }]
  return one.type === 2 && senderId && !mine ? [{ type: 'text', value: `${nameOf()}:` }, ...said] : said

  function nameOf() {
    const isConsultation = !!marksOf(one).dutyAccount
    return (!isConsultation && one.type === 2 && people[senderId]?.name) || last!.senderName
  }
}

function draftIn({ localExtension }: Conversation): { inputText?: string } | undefined {
  try {
    const draft = JSON.parse(localExtension || '{}') as object | null
    return draft && Object.keys(draft).length ? draft : undefined
  } catch {
    return undefined
  }
}

// ---- Actions ----

export type ActionType =
  | 'action-delete'
  | 'action-delete-group'
  | 'action-add-group'
  | 'action-disturb'
  | 'action-read'
  | 'action-unread'
  | 'action-handle'
  | 'action-later'
  | 'action-top'
  | 'action-more'

export interface RowAction extends Action {
  type: ActionType
}
const LOOKS: Partial<Record<ActionType, Action['look']>> = {
  'action-later': 'warning',
  'action-handle': 'warning',
  'action-read': 'primary',
  'action-unread': 'primary',
  'action-delete': 'danger',
  'action-delete-group': 'danger',
}
const action = (type: ActionType, name: string): RowAction => ({ name, type, look: LOOKS[type] })

/** The state of a row that decides which actions it has. */
export interface RowState {
  withSelf?: boolean
  /** The row is shown in one of the user's own groups. */
  inCustomGroup?: boolean
  mute?: boolean
  stickTop?: boolean
  unread?: boolean
  /** The conversation is in the group "稍后处理". */
  waits?: boolean
}

const topping = ({ stickTop }: RowState) => action('action-top', stickTop ? '取消置顶' : '置顶')

function moreActions(row: RowState): RowAction[] {
  if (row.withSelf) return [action('action-delete', '关闭聊天'), topping(row)]
  const [read, later] = [
    row.unread ? action('action-read', '标为已读') : action('action-unread', '标为未读'),
    row.waits ? action('action-handle', '已处理') : action('action-later', '稍后处理'),
  ]
  const group = action('action-add-group', '添加至分组')
  if (row.inCustomGroup) return [action('action-delete-group', '从分组中移除'), group, read, later]
  return [
    action('action-delete', '关闭聊天'),
    group,
    action('action-disturb', row.mute ? '关闭消息免打扰' : '开启消息免打扰'),
    read,
    later,
    topping(row),
  ]
}

/** The buttons that a swipe to the left reveals. */
export function slideActions(row: RowState, onlyProcessed = false): RowAction[] {
  if (onlyProcessed) return [action('action-handle', '已处理')]
  const all = moreActions(row)
  if (all.length <= 4) return all
  const pick = (...types: ActionType[]) => all.filter(({ type }) => types.includes(type))
  return [
    ...pick('action-handle', 'action-later'),
    ...pick('action-read', 'action-unread'),
    action('action-more', '更多'),
    action('action-delete', '关闭'),
  ]
}

const onStrip = ['action-later', 'action-handle', 'action-unread', 'action-read', 'action-delete']
/** The actions that "更多" opens. */
export const moreSheetActions = (row: RowState): RowAction[] =>
  moreActions(row)
    .filter(({ type }) => !onStrip.includes(type))
    .reverse()
