import {
  noticeList,
  noticeBanner,
  noticeDetail,
  noticeRead,
  readingAllNotice,
} from '../../../src/api/notices'
import type { NoticeAttachment } from '../../../src/api/records/notice'
import { on, page, refuse } from '../../on'
import { collection } from '../../store'
import { kindsOf, type Role, type User } from '../../who'

export interface StoredNotice {
  id: number
  theme: string
  publishTime: number
  /** How often it had been read before anybody here did. */
  readBefore: number
  content: string
  attachmentUrl: NoticeAttachment[]
  /** The kinds of role that it is for; empty for everybody, visitors too. */
  kinds: string[]
  /** The code of its picture on the workbench. */
  banner?: string
}

/** Who read a notice; its id names both. */
interface Reading {
  id: string
  noticeId: number
}

export const notices = collection<StoredNotice>('notices')
const readings = collection<Reading>('readings')

const readingId = (noticeId: number, user: User) => `${noticeId} ${user.id}`
const hasRead = (noticeId: number, user?: User) => !!user && !!readings.get(readingId(noticeId, user))

function read(noticeId: number, user: User): void {
  if (!hasRead(noticeId, user)) readings.add({ id: readingId(noticeId, user), noticeId })
}

const isFor = ({ kinds }: StoredNotice, mine: string[]) =>
  !kinds.length || kinds.some((kind) => mine.includes(kind))
export const mayRead = (notice: StoredNotice, user: User) => isFor(notice, kindsOf(user))

/** Newest first, for the role that the list is asked for, provided that the user holds it. */
function noticesFor(user?: User, role?: Role, roleId?: unknown): StoredNotice[] {
  const asked = user?.roleList.find((one) => one.roleId === roleId) ?? role
  return notices
    .filter((notice) => isFor(notice, asked ? [asked.roleDistribute] : []))
    .sort((a, b) => b.publishTime - a.publishTime)
}

function readCounts(): Map<number, number> {
  const counts = new Map<number, number>()
  for (const { noticeId } of readings.all()) counts.set(noticeId, (counts.get(noticeId) ?? 0) + 1)
  return counts
}

on(
  noticeList,
  ({ data, user, role }) => {
    const asked = page(noticesFor(user, role, data.roleId), data)
    const counts = readCounts()
    return {
      ...asked,
      list: asked.list.map(({ id, theme, publishTime, readBefore }) => ({
        id,
        theme,
        publishTime,
        readNum: readBefore + (counts.get(id) ?? 0),
        isRead: hasRead(id, user),
      })),
    }
  },
  { visitors: true },
)

/** A notice is open to whoever holds any of its roles: a push or a link doesn't know the current one. */
function noticeOf(id: unknown, user?: User): StoredNotice {
  const notice = notices.get(Number(id))
  return notice && isFor(notice, user ? kindsOf(user) : []) ? notice : refuse('公告不存在或已下架')
}

on(
  noticeDetail,
  ({ data, user }) => {
    const { id, theme, publishTime, readBefore, content, attachmentUrl } = noticeOf(data.noticeId, user)
    return {
      id,
      theme,
      publishTime,
      readNum: readBefore + (readCounts().get(id) ?? 0),
      content,
      attachmentUrl,
    }
  },
  { visitors: true },
)

on(noticeRead, ({ data, user }) => read(noticeOf(data.noticeId, user).id, user))

on(readingAllNotice, ({ data, user, role }) => {
  for (const { id } of noticesFor(user, role, data.roleId)) read(id, user)
  return true
})

on(
  noticeBanner,
  ({ data, user, role }) =>
    noticesFor(user, role, data?.roleId)
      .filter(({ banner }) => banner)
      .slice(0, 5)
      .map(({ id, banner }) => ({ id, fileDTOS: [{ attachCode: banner! }] })),
  { visitors: true },
)
