import { endpoint } from './endpoint'
import { EVENT_URL, MOBILE_URL, OGM_URL } from './env'
import type { AppMessage, MessageType, Notice, NoticeDetail, NoticeScope, PUBLISHED } from './records/notice'
import type { Banner } from './records/workbench'

/** Mark all app messages read */
export const clearNoRead = endpoint<unknown, { account: string }>(
  'POST',
  EVENT_URL + '/app-message/clearNoRead',
  'status',
)
/** Delete all app messages */
export const messageClearAll = endpoint<unknown, { account: string }>(
  'POST',
  EVENT_URL + '/app-message/clearAll',
  'status',
)
/** Page of notices */
export const noticeList = endpoint<{ list: Notice[] }, NoticeScope & { current: number; pageSize: number }>(
  'POST',
  MOBILE_URL + '/workspace/notice/queries',
  'status',
)
/** One notice */
export const noticeDetail = endpoint<NoticeDetail, { noticeId: string }>(
  'GET',
  MOBILE_URL + '/workspace/notice',
  'status',
)
/** Mark a notice read */
export const noticeRead = endpoint<unknown, { noticeId: number }>(
  'GET',
  MOBILE_URL + '/workspace/add-reading',
  'any',
)
/** Mark all notices read */
export const readingAllNotice = endpoint<unknown, NoticeScope>(
  'POST',
  MOBILE_URL + '/workspace/notice/readingAllNotice',
  'code',
)
/** Banner of the workbench */
export const noticeBanner = endpoint<Banner[], { roleId: string }>(
  'POST',
  MOBILE_URL + '/workspace/banner',
  'status',
)
/** Number of unread app messages */
export const messageCount = endpoint<number, object>('POST', EVENT_URL + '/app-message/countNoRead', 'status')
/** Page of app messages */
export const messagePage = endpoint<
  { data: { list: AppMessage[] | null } },
  {
    current: number
    pageSize: number
    publishStatus?: typeof PUBLISHED
    account?: string
    /** Events; empty for all. */
    sceneList?: string[]
    pageKeyWord?: string
  }
>('POST', EVENT_URL + '/app-message/page', 'status')
/** Delete an app message */
export const messageDelete = endpoint<unknown, { id: string }>(
  'POST',
  EVENT_URL + '/app-message/delete',
  'status',
)
/** One app message */
export const messageDetail = endpoint<{ data: unknown }, { id: string }>(
  'POST',
  EVENT_URL + '/app-message/info',
  'status',
)
/** Message types for the filter */
export const getNoticeFilter = endpoint<MessageType[] | null, { type: string }>(
  'GET',
  OGM_URL + '/thirdpart/eAppCommon/getMessageType',
  'code',
)
