import type { CardButton, Cards, UniversalCard } from '@/api/records/card'
import type { Message } from '@/api/records/im'
import { openCardPage, startChat } from '@/features/im'
import { openByCode } from '@/features/order'
import { cusMsgType, parseMsgServerExtension, sessionType } from '@/lib/im/message'
import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { session } from '@/session'

/**
 * What a tap on a card opens. Cards come from other people, so they can open only pages of the app, and orders that the
 * user may see.
 */

/** The parameters that a card carries as JSON; invalid JSON counts as none. */
export function paramsOf(text = ''): Record<string, unknown> {
  try {
    const read = JSON.parse(text || '{}') as Record<string, unknown> | null
    return typeof read === 'object' && read ? read : {}
  } catch {
    return {}
  }
}

/** Opens the page with the full text of a card. Without a `pageType` it uses the card's own. */
const openText = (card: UniversalCard, pageType = card.pageType) =>
  open('pages/page/im/pages/chat/generalPreviewDetail').channel.emit('acceptUniversalMsg', {
    ...card,
    pageType,
  })

const openOwnData = () => void open('pages/page/personal/personalInfo/personalInfo')

type Universal = Cards['universalCardMsg' | 'universalCardWithOrderMsg' | 'forwardNotesMsg']

/** Handles "查看详情" of a card that the server has sent. */
export function jumpToDetail(card: Universal, { serverExtension }: Partial<Message>): unknown {
  if (card.title === '证书即将过期提醒') return openOwnData()
  if (card.title === '证书过期提醒') {
    const { engineerAccount } = parseMsgServerExtension(serverExtension) ?? {}
    if (engineerAccount && engineerAccount === session.user.userAccount) return openOwnData()
    return showOnlyText('请前往WTP查看!')
  }
  if (card.type === cusMsgType.universalCardWithOrderMsg)
    return openByCode(String(paramsOf(card.pageParams).taskNo ?? ''))
  if (['1', '2'].includes(String(card.pageType))) return void openText(card)
  openCardPage(card)
}

/** Handles a tap on one of several buttons of a card. */
export function handleBtnClick(card: UniversalCard, button: CardButton): void {
  const { jumpType, jumpAccount, conType } = button
  const kind = String(conType)
  if (jumpType === '5') openText(card, '1')
  else if (jumpType === '6') openText(card, '2')
  else if (jumpType !== '4') openCardPage(button)
  else if (jumpAccount && (kind === sessionType.p2p || kind === sessionType.group))
    startChat(jumpAccount, '', kind, 1)
}

/**
 * The query fields with which a recommended item is opened, by its `recType`: an article, a video, a video with a
 * cover, or a course.
 */
const CONTENT: Record<string, string[]> = {
  0: ['informationNo', 'type'],
  1: ['informationNo', 'firstCategoryId', 'src', 'type'],
  2: ['informationNo', 'firstCategoryId', 'src', 'poster', 'type'],
  3: ['courseReleaseId', 'id', 'isPac'],
}

export function openKnowledge({ eappUrl, pageParams }: UniversalCard, poster = ''): void {
  const params = paramsOf(pageParams)
  const { recType: type, informationText: src, courseIdList } = params
  const given: Record<string, unknown> = { ...params, type, src, poster, id: [courseIdList].flat()[0] }
  const names = CONTENT[String(type)]
  if (!names) return
  const query = Object.fromEntries(names.map((name) => [name, given[name]]))
  openCardPage({ appUrl: eappUrl, eappUrl, pageParams: JSON.stringify(query) })
}

/** Opens somebody's personal card by his chat account. */
export function openPerson(accountId = ''): void {
  if (!accountId) return
  open('pages/page/im/pages/addressbook/IMPersonalData', { pageJumpType: '1' }).channel.emit('jsonString', {
    accountId,
  })
}

/** Opens the messages of a merged record. */
export const openRecord = (record: Cards['forwardMsg']): void =>
  open('pages/page/im/pages/chat/chatHistoryView').channel.emit('getForwardMsgInfos', record)
