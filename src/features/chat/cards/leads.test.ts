/*
 * Checks where taps on cards, their buttons and recommended items lead. Page opening and user
 * messages are mocked, so each case calls a handler and compares the address that was last opened,
 * where undefined means that nothing was. `beforeEach` clears the recorded calls, without which a
 * case that opens nothing would see the address of the one before.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { queryServiceOrder } from '@/api/im'
import type { CardButton, Cards } from '@/api/records/card'
import { showOnlyText } from '@/platform/feedback'
import { open, openUrl } from '@/platform/pages'
import { emit } from '@/platform/pages/__mocks__'
import { session } from '@/session'
import { handleBtnClick, jumpToDetail, openKnowledge } from './leads'

vi.mock('@/platform/pages')
vi.mock('@/platform/feedback', () => ({
  showOnlyText: vi.fn(),
  // Runs the work at once and passes on its result, so the code under test still gets its reply.
  withLoading: (_: string, work: () => unknown) => work(),
}))
// Only this query is replaced; the rest of the module stays real for the other imports that use
// it.
vi.mock('@/api/im', async (real) => ({ ...(await real<object>()), queryServiceOrder: vi.fn() }))
beforeEach(() => {
  vi.clearAllMocks()
  Object.assign(session.user, { id: '7', userAccount: 'lu' })
})

/**
 * Card pages are opened by address through `openUrl`, the app's own pages through `open`, so both
 * are looked at.
 */
const opened = () => vi.mocked(openUrl).mock.lastCall?.[0] ?? vi.mocked(open).mock.lastCall?.[0]
const text = 'pages/page/im/pages/chat/generalPreviewDetail'
const own = 'pages/page/personal/personalInfo/personalInfo'

// A row without a third entry expects that no page opens. In the row with `pageParams`, `eappUrl`
// wins over `appUrl`, and "&" is encoded as %26 so that it doesn't start another parameter.
it.each<[card: object, extension: string, leads?: string]>([
  [{ title: '证书即将过期提醒', pageType: 2 }, '', own],
  [{ title: '证书过期提醒' }, '{"engineerAccount":"lu"}', own],
  [{ title: '证书过期提醒' }, '{"engineerAccount":"gu"}'],
  [{ pageType: 1 }, '', text],
  [{ pageType: '2' }, '', text],
  [
    { pageType: 3, appUrl: 'pages/inner', eappUrl: '/pages/b?c=1', pageParams: '{"d":"&"}' },
    '',
    '/pages/b?c=1&d=%26',
  ],
  [{ pageType: 3, appUrl: 'pages/inner', eappUrl: '' }, ''],
  [{ pageType: 3, eappUrl: 'https://example.com' }, ''],
  [{ type: '1120', pageParams: 'no JSON' }, ''],
])('a card with %o and the extension "%s" leads to %s', (card, serverExtension, leads) => {
  jumpToDetail({ type: '1100', ...card } as Cards['universalCardMsg'], { serverExtension })
  expect(opened()).toBe(leads)
})

it('an order opens as a work order for those who work on it, and as a service order for all others', async () => {
  // The card's number is only used for the search. The work order then gets both numbers, FW1 as
  // `orderCode` and 55 as `id`, while the service order gets 55 as its `orderCode`.
  const card = { type: '1120', pageParams: '{"taskNo":"FW1"}' } as const
  const found = { taskNo: '55', businessCategoryCode: '20', exitQualityFlag: true }
  const answer = (isWork: boolean) =>
    vi.mocked(queryServiceOrder).mockResolvedValue({ ok: true, data: { ...found, isWork } } as never)
  answer(true)
  await jumpToDetail(card, {})
  expect(open).toHaveBeenLastCalledWith('pages/page/suborder/list/serviceDetails', {
    id: '55',
    orderCode: 'FW1',
    businessCategoryCode: '20',
    operatorId: '7',
  })
  answer(false)
  await jumpToDetail(card, {})
  expect(vi.mocked(open).mock.lastCall?.[1]).toMatchObject({ orderCode: '55', ShowExit: '离场质检' })
})

// The comparison of `jumpType` is strict: the number 4 opens the button's page, but the text '4'
// means a chat. That chat needs an account and a known kind of conversation, so the last two rows
// open nothing.
it.each<[button: object, leads?: string, card?: object]>([
  [{ jumpType: '5' }, text, { pageType: '1' }],
  [{ jumpType: '6' }, text, { pageType: '2' }],
  [{ jumpType: '7' }, '/pages/a?'],
  [{ jumpType: 4, jumpAccount: 'im01', conType: 1 }, '/pages/a?'],
  [{ jumpType: '4', conType: 1 }],
  [{ jumpType: '4', jumpAccount: 'im01', conType: 3 }],
])('a button with %o leads to %s', (button, leads, card) => {
  handleBtnClick({ pageType: 3 }, { btnName: '', eappUrl: 'pages/a', ...button } as CardButton)
  expect(opened()).toBe(leads)
  // The button decides the `pageType` that is sent, '1' for 5 and '2' for 6, and overrides the 3
  // of the card.
  if (card) expect(emit).toHaveBeenCalledWith('acceptUniversalMsg', expect.objectContaining(card))
  expect(showOnlyText).not.toHaveBeenCalled()
})

// Only the fields listed for a `recType` reach the address, so `isPac` is dropped for '0'. For
// '2', `src` comes from `informationText` and `poster` from the second argument; for '3', `id` is
// the first of the course ids, 9. An unlisted or missing type opens nothing.
it.each<[params: object, leads?: string]>([
  [{ recType: '0', informationNo: 'Z1', isPac: 1 }, '/pages/k?informationNo=Z1&type=0'],
  [
    { recType: '2', informationNo: 'Z1', firstCategoryId: 3, informationText: 'v' },
    '/pages/k?informationNo=Z1&firstCategoryId=3&src=v&poster=icon&type=2',
  ],
  [
    { recType: '3', courseReleaseId: 'K', courseIdList: ['9', '8'], isPac: 0 },
    '/pages/k?courseReleaseId=K&id=9&isPac=0',
  ],
  [{ recType: '4' }],
  [{}],
])('knowledge with %o opens %s', (params, leads) => {
  openKnowledge({ eappUrl: 'pages/k', pageParams: JSON.stringify(params) }, 'icon')
  expect(opened()).toBe(leads)
})
