/*
 * Follows a tapped notice from storage to its page, then checks the tables in `leads.ts` that
 * choose the page. Navigation and dialogs are mocked, so a page counts as opened once `open` was
 * called with its address. The stored notice and the roles of the session aren't reset between
 * tests, so a test that depends on them sets them first.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { User } from '@/api/records/account'
import { SCENE } from '@/api/records/notice'
import { confirmBox, showOnlyText } from '@/platform/feedback'
import { open, openUrl, relaunch, switchTab, topAddress } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { session } from '@/session'
import { handlePushClick, openTold } from './leads'
import { openTapped } from './tapped'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn(), confirmBox: vi.fn() }))
// `bringForward` finds no open page here, so the leads go on to `open`.
vi.mock('@/platform/pages')

const as = (userAccount: string) => void (session.user = { ...session.user, userAccount } as User)
/**
 * Type 24 without a `scene` leads to the list of messages.
 */
const tapped = (to?: string) =>
  storage.set('tappedNotice', { to, title: '', content: '', extras: { noticeType: 24 } })
const workbench = 'pages/page/workspace/engineer/index'

beforeEach(() => {
  vi.clearAllMocks()
  // Clearing the mocks drops their calls but keeps their return values, so the top page must be
  // set again after a test that changed it.
  vi.mocked(topAddress).mockReturnValue(workbench)
  as('A')
})

it('opens the page of a tapped notice once, and only for its owner', () => {
  tapped('A')
  openTapped(true)
  // The second call finds the notice used up, so `open` isn't called again.
  openTapped()
  expect(open).toHaveBeenCalledExactlyOnceWith('pages/page/workspace/engineer/message')

  tapped('B')
  // A is still logged in, so B's notice only shows a text. It is then gone: B's own login opens
  // nothing, and the count of `open` stays at one.
  openTapped(true)
  as('B')
  openTapped()
  expect(open).toHaveBeenCalledOnce()
  expect(showOnlyText).toHaveBeenCalledOnce()
})

it('waits for the login of its owner, and for the first page after it', () => {
  as('')
  tapped('A')
  openTapped(true)
  expect(relaunch).toHaveBeenCalledWith('pages/login/login')
  vi.mocked(topAddress).mockReturnValue('pages/login/login')
  openTapped()
  // Having the account isn't enough: while the login page is on top, the notice stays stored for a
  // later call.
  as('A')
  openTapped()
  expect(open).not.toHaveBeenCalled()
  vi.mocked(topAddress).mockReturnValue(workbench)
  openTapped()
  expect(open).toHaveBeenCalledOnce()
})

/**
 * The numbers show that values become texts, and `more` that only named fields reach the query.
 */
const order = { id: 7, orderCode: 'FW1', businessCategoryCode: 20, operatorId: '3', more: 1 }
it.each([
  [
    { noticeType: 13, ...order },
    'suborder/list/serviceDetails',
    { id: '7', orderCode: 'FW1', businessCategoryCode: '20', operatorId: '3' },
  ],
  [{ noticeType: '9', id: 5 }, 'notice/details', { id: '5' }],
  [
    { noticeType: 26, taskType: 2, orderCode: 'K1' },
    'knowledge/videoDetailOfFile',
    { informationNo: 'K1', type: '2', source: 'notBar' },
  ],
  [
    { noticeType: 27, taskType: 1, dataId: 'LY1', isWarehouse: true },
    'suborder/materialManage/useDetails',
    { dataId: 'LY1', isWarehouse: 'true' },
  ],
  [
    { aps: { noticeType: '100' }, attachment: '{"type":"1160","pageParams":"{\\"noticeId\\":7}"}' },
    'notice/details',
    { id: '7' },
  ],
])('the notice %j leads to %s', (extras, address, query) => {
  handlePushClick(extras)
  expect(open).toHaveBeenCalledExactlyOnceWith(`pages/page/${address}`, query)
})

// Task type 5 is neither article nor film, 25 has no entry, and a missing type becomes NaN, which
// has none either.
it.each([{ noticeType: 26, taskType: 5 }, { noticeType: 25 }, {}])(
  'the notice %j opens nothing',
  (extras) => {
    handlePushClick(extras)
    expect(open).not.toHaveBeenCalled()
  },
)

it('a message opens the page that it is about, or else its text', () => {
  const told = (scene: number | string, extCode: string) =>
    openTold({ id: '1', scene, extCode, title: '', content: '', sendTime: 0, readFlag: '0' })
  // Scenes may be numbers or texts; 1 has no page, hence false.
  expect([told(70000, 'orderCode=P1&type=2'), told('90000', ''), told(1, '')]).toEqual([true, true, false])
  expect(openUrl).toHaveBeenCalledWith(
    expect.stringMatching(/projectServiceOrderDetail\?orderCode=P1&type=2$/),
  )
  // No waiting is needed: without a question to ask, `inRole` calls its lead before its first
  // await.
  expect(switchTab).toHaveBeenCalledOnce()
  // The code of this scene is a whole push notice as JSON, which goes through `handlePushClick`
  // again.
  told(SCENE.notice, '{"noticeType":27,"taskType":2,"dataId":"DB1"}')
  expect(open).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('transfer'), { dataId: 'DB1' })
  told(SCENE.dayLog, 'orderCode=F1&workOrderCode=G1')
  expect(open).toHaveBeenLastCalledWith(expect.stringContaining('addlog'), {
    orderCode: 'F1',
    workOrderCode: 'G1',
  })
})

it('a user with several roles is asked to switch to the one that can open the page', async () => {
  const roleOf = (roleDistribute: string) => ({
    roleId: roleDistribute,
    roleName: roleDistribute,
    roleDistribute,
  })
  // The user acts as '1', but only his role '0' can open the pages of types 6 and 20.
  session.user.roleList = [roleOf('1'), roleOf('0')]
  session.roleKind = '1'
  vi.mocked(confirmBox).mockResolvedValueOnce({ confirm: false } as never)
  handlePushClick({ noticeType: 6 })
  await vi.waitFor(() => expect(confirmBox).toHaveBeenCalledOnce())
  // A refusal changes neither the role nor the page.
  expect([session.roleKind, vi.mocked(open).mock.calls]).toEqual(['1', []])
  vi.mocked(confirmBox).mockResolvedValue({ confirm: true } as never)
  handlePushClick({ noticeType: 6 })
  await vi.waitFor(() => expect(open).toHaveBeenCalledExactlyOnceWith('pages/page/bill/index'))
  expect(session.roleKind).toBe('0')
  // The role now fits, so the count stays at the two questions from before.
  handlePushClick({ noticeType: 20 })
  expect(confirmBox).toHaveBeenCalledTimes(2)
})
