import { computed, shallowReactive, watch } from 'vue'
import { getAppTaskCount } from '@/api/materials'
import { noticeList, messageCount, noticeBanner } from '@/api/notices'
import { facilitatorOrder } from '@/api/orders'
import { PUBLISHED, type Notice } from '@/api/records/notice'
import type { CallFailure } from '@/api/failure'
import type { Banner, MaterialCounts, Todo, ToolGroup } from '@/api/records/workbench'
import { noNetwork } from '@/api/request'
import { getBrowseToolList, getToolList, queryTodo } from '@/api/workbench'
import { whenOnline } from '@/lib/online'
import { siteKept } from '@/platform/ahead'
import type { Said } from '@/lib/inPlace'
import { showOnlyText } from '@/platform/feedback'
import { ADMIN_ROLE, session, takesNoOrders, UserRole } from '@/session'
import { keepCached, cached } from '@/session/cache'

/** The data of the workbench. */
interface Sections {
  counts?: Omit<Todo, 'theme' | 'noticeId' | 'shutdownTime'>
  /** The provider has projects that need maintenance. */
  maintains?: boolean
  tools: ToolGroup[]
  banners: Banner[]
  notices: Notice[]
  unread: number
  materials?: MaterialCounts
}

const empty = (): Sections => ({
  counts: undefined,
  maintains: undefined,
  tools: [],
  banners: [],
  notices: [],
  unread: 0,
  materials: undefined,
})

export interface Announcement {
  theme: string
  noticeId: number
  shutdownTime: number
}

/** Loads the camera ahead, since engineers also open it without a network. */
const fetchCamera = () =>
  void setTimeout(async () => {
    await siteKept
    const [{ prepareCamera }, { hasWaiting }] = await Promise.all([
      import('@/features/media'),
      import('@/features/photos'),
    ])
    await prepareCamera(session.user.id, () => hasWaiting('watermark')).catch(() => {})
  }, 3000)

export function useSections(announce: (announcement: Announcement) => void) {
  const owner = computed(() => `${session.user.userAccount} ${session.roleCode}`)
  const shown = shallowReactive(empty())
  const kept = () => `workbench ${session.roleCode}`

  /** Starts with the cached data. */
  const begin = () => void Object.assign(shown, empty(), cached<Sections>(kept()))
  begin()
  watch(owner, begin, { flush: 'sync' })

  const rounds: Record<string, number> = {}
  /** Accepts an answer only if it belongs to the newest request of its section, and the user is still the same. */
  async function take<T>(
    section: string,
    request: Promise<{ ok: boolean; data: T }>,
    accept: (data: T) => void,
  ) {
    const round = (rounds[section] = (rounds[section] ?? 0) + 1)
    const asked = owner.value
    try {
      const { ok, data } = await request
      if (!ok || round !== rounds[section] || asked !== owner.value) return
      accept(data)
      if (session.loggedIn) keepCached(kept(), { ...shown })
    } catch {
      // The section keeps its old data; the user has read the error.
    }
  }

  /**
   * Only one request shows an error, so that a missing network isn't reported several times: the one for notices for
   * visitors, the one for the counts for others.
   */
  const quiet = { quiet: true }
  const roleId = () => session.roleCode || ADMIN_ROLE

  const getnoticeList = () =>
    take(
      'notices',
      noticeList(
        { current: 1, publishStatus: PUBLISHED, pageSize: 5, roleId: roleId() },
        { quiet: session.loggedIn },
      ),
      ({ list }) => (shown.notices = list ?? []),
    )

  const getBannerData = async () =>
    !session.loggedIn || takesNoOrders(session.roleKind)
      ? void (shown.banners = [])
      : take('banners', noticeBanner({ roleId: roleId() }, quiet), (data) => (shown.banners = data ?? []))

  const getTopMenuList = () =>
    take(
      'tools',
      session.loggedIn
        ? getToolList({ userAccount: session.user.userAccount, roleId: session.roleCode }, quiet)
        : getBrowseToolList({}, quiet),
      (data) => {
        shown.tools = data ?? []
        const hasCamera = shown.tools.some(({ toolList }) =>
          toolList.some(({ toolName }) => toolName === '工程相机'),
        )
        if (session.loggedIn && hasCamera) fetchCamera()
      },
    )

  /** The user has already been told that there is no network. */
  let isCutOff = false
  /** Tells the user once, without an error message, that the page shows cached data. */
  function tellCutOff(failure: CallFailure & Said) {
    if (failure.errMsg !== noNetwork || !shown.counts) return
    failure.unsay?.()
    if (!isCutOff) showOnlyText('没有网络，这里是上次的内容')
    isCutOff = true
  }
  whenOnline(() => void (isCutOff && refresh()))

  function getqueryTodoData(quietly?: boolean) {
    const { userAccount } = session.user
    const request = queryTodo({ roleCode: session.roleCode, accountNo: userAccount }, { quiet: quietly })
    // The server sends an announcement only once, so it is shown even if the answer itself is outdated.
    request.then(
      ({ ok, data }) => {
        isCutOff = false
        const { theme, noticeId = 0, shutdownTime = 0 } = (ok && data?.mobileEjectVO) || {}
        if (theme) announce({ theme, noticeId, shutdownTime })
      },
      (failure: CallFailure & Said) => quietly || tellCutOff(failure),
    )
    return take('todo', request, (data) => {
      if (!data?.mobileEjectVO) return
      const { theme: _, noticeId: _id, shutdownTime: _time, ...counts } = data.mobileEjectVO
      shown.counts = counts
    })
  }

  /** The requests that need a login. */
  const loadOwn = (quietly?: boolean) => [
    getqueryTodoData(quietly),
    take(
      'unread',
      messageCount(
        { current: 1, publishStatus: PUBLISHED, pageSize: 5, account: session.user.userAccount },
        quiet,
      ),
      (count) => (shown.unread = count || 0),
    ),
    take(
      'materials',
      getAppTaskCount({ engineerId: session.user.id }, quiet),
      (materials) => (shown.materials = materials),
    ),
    session.roleKind === UserRole.SERVICE_PROVIDER_ADMIN &&
      take(
        'maintains',
        facilitatorOrder({ facilitatorName: session.user.supplierName }, quiet),
        (orders) => (shown.maintains = !!orders?.length),
      ),
  ]

  /** Loads all data. Resolves when all requests are finished. `pulled`: the user asked for it, and wants an answer. */
  async function refresh(pulled = false): Promise<void> {
    if (pulled) isCutOff = false
    await Promise.all([
      ...(session.loggedIn ? loadOwn() : []),
      getTopMenuList(),
      getnoticeList(),
      getBannerData(),
    ])
  }

  /** Loads what changes through the work of others. */
  const renew = () => Promise.all([...loadOwn(true), getnoticeList()])

  /** Loads what visitors see; they get the tools only after a refresh. */
  const look = () => Promise.all([getnoticeList(), getBannerData()])

  return { shown, refresh, renew, look }
}
