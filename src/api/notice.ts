import { endpoint } from './endpoint'
import type { AppMessage, MessageType, Notice, NoticeDetail, NoticeScope, PUBLISHED } from './records/notice'
import type { Banner } from './records/workbench'
import * as noticeKeys from './registry/notice'

/** Mark all app messages read */
export const clearNoRead = /* @__PURE__ */ endpoint<unknown, { account: string }>(
  'POST',
  noticeKeys.clearNoRead,
  'status',
)
/** Delete all app messages */
export const messageClearAll = /* @__PURE__ */ endpoint<unknown, { account: string }>(
  'POST',
  noticeKeys.messageClearAll,
  'status',
)
/** Page of notices */
export const noticeList = /* @__PURE__ */ endpoint<
  { list: Notice[] },
  NoticeScope & { current: number; pageSize: number }
>('POST', noticeKeys.list, 'status')
/** One notice */
export const noticeDetail = /* @__PURE__ */ endpoint<NoticeDetail, { noticeId: string }>(
  'GET',
  noticeKeys.detail,
  'status',
)
/** Mark a notice read */
export const noticeRead = /* @__PURE__ */ endpoint<unknown, { noticeId: number }>(
  'GET',
  noticeKeys.read,
  'any',
)
/** Mark all notices read */
export const readingAllNotice = /* @__PURE__ */ endpoint<unknown, NoticeScope>(
  'POST',
  noticeKeys.readingAllNotice,
  'code',
)
/** Banner of the workbench */
export const noticeBanner = /* @__PURE__ */ endpoint<Banner[], { roleId: string }>(
  'POST',
  noticeKeys.banner,
  'status',
)
/** Number of unread app messages */
export const messageCount = /* @__PURE__ */ endpoint<number, object>('POST', noticeKeys.countNoRead, 'status')
/** Page of app messages */
export const messagePage = /* @__PURE__ */ endpoint<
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
>('POST', noticeKeys.messagePage, 'status')
/** Delete an app message */
export const messageDelete = /* @__PURE__ */ endpoint<unknown, { id: string }>(
  'POST',
  noticeKeys.messageDelete,
  'status',
)
/** One app message */
export const messageDetail = /* @__PURE__ */ endpoint<{ data: unknown }, { id: string }>(
  'POST',
  noticeKeys.messageDetail,
  'status',
)
/** Message types for the filter */
export const getNoticeFilter = /* @__PURE__ */ endpoint<MessageType[] | null, { type: string }>(
  'GET',
  noticeKeys.noticeFilter,
  'code',
)
