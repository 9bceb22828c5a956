import type { CardButton, Cards, UniversalCard } from '@/api/records/card'
import type { Message } from '@/api/records/im'
import { openCardPage, startChat } from '@/features/im'
import { openByCode } from '@/features/order'
import { cusMsgType, parseMsgServerExtension, sessionType } from '@/lib/im/message'
import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { session } from '@/session'

/** Where cards lead. What they name comes from other people: only pages that the app has, orders that the user may see. */

/** The parameters that a card carries as JSON; none where they can't be read. */
export function paramsOf(text = ''): Record<string, unknown> {
  try {
    const read = JSON.parse(text || '{}') as Record<string, unknown> | null
    return typeof read === 'object' && read ? read : {}
  } catch {
    return {}
  }
}

/** The page with a card's whole text; as which kind, the card says if nobody else does. */
const openText = (card: UniversalCard, pageType = card.pageType) =>
  open('pages/page/im/pages/chat/generalPreviewDetail').channel.emit('acceptUniversalMsg', {
    ...card,
    pageType,
  })

const openOwnData = () => void open('pages/page/personal/personalInfo/personalInfo')

type Universal = Cards['universalCardMsg' | 'universalCardWithOrderMsg' | 'forwardNotesMsg']

/** "查看详情" of a card that the server has sent. */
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

/** A button of a card that has several. */
export function handleBtnClick(card: UniversalCard, button: CardButton): void {
  const { jumpType, jumpAccount, conType } = button
  const kind = String(conType)
  if (jumpType === '5') openText(card, '1')
  else if (jumpType === '6') openText(card, '2')
  else if (jumpType !== '4') openCardPage(button)
  else if (jumpAccount && (kind === sessionType.p2p || kind === sessionType.group))
    startChat(jumpAccount, '', kind, 1)
}

/** What a recommended article, film, film with its picture, or course is opened with, by its `recType`. */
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

/** Somebody's personal card, by his chat account. */
export function openPerson(accountId = ''): void {
  if (!accountId) return
  open('pages/page/im/pages/addressbook/IMPersonalData', { pageJumpType: '1' }).channel.emit('jsonString', {
    accountId,
  })
}

/** The messages of a merged record. */
export const openRecord = (record: Cards['forwardMsg']): void =>
  open('pages/page/im/pages/chat/chatHistoryView').channel.emit('getForwardMsgInfos', record)
