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
  /** The number of readers at the start. */
  readBefore: number
  content: string
  attachmentUrl: NoticeAttachment[]
  /** The kinds of roles that see it; empty for everybody, including visitors. */
  kinds: string[]
  /** The file code of its banner on the workbench. */
  banner?: string
}

/** A user who has read a notice; the record's id contains both. */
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

/** The notices for a role, the newest first. If the user doesn't have it, his current role counts. */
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

/** Finds a notice if any of the user's roles may see it: a push or a link doesn't depend on the current role. */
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
