/*
 * Runs the quotation composables against a development server in the same process, so loading,
 * merging and saving are tested together, while page navigation and messages are mocked. Each test
 * gets an order of its own, whose code is in `taskNo`; `open` starts a page for it and `stored`
 * reads what the server holds. Colleagues are played by a second page, by direct API calls or by
 * editing the stored quotation. In that last case the test must also raise `version`, as this is
 * how a save learns that its copy is outdated.
 */
import { effectScope, nextTick } from 'vue'
import { beforeAll, beforeEach, expect, it, test, vi } from 'vitest'
import { codeLogin } from '@/api/accounts'
import { quotaOrderDetailV2, updateQuotaOrderV2 } from '@/api/quotes'
import type { QuotationRow, SavedSolutionQuotation } from '@/api/records/quote'
import { KIND } from '@/api/records/sop'
import { confirmBox, showOnlyText } from '@/platform/feedback'
import { logIn } from '@/session'
import { as } from '../../../dev-server/call'
import { orders } from '../../../dev-server/modules/orders/model'
import { cardsOf } from '../../../dev-server/modules/orders/work'
import { asked, quotations } from '../../../dev-server/modules/quotes/quotations'
import { playServer, turn } from '../../../dev-server/testing'
import { emptyRow, identify, isComplete, noLists } from './rows'
import { usePlainQuotation } from './usePlainQuotation'
import { useSolutionQuotation } from './useSolutionQuotation'

// Vitest hoists these mocks above the imports, so the composables already get them when they are
// loaded.
vi.mock('@/platform/pages')
vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn(), confirmBox: vi.fn() }))
/** The last message that the user has seen. */
const told = () =>
  vi.mocked(confirmBox).mock.lastCall?.[0].content ?? vi.mocked(showOnlyText).mock.lastCall?.[0]

/**
 * Has no id and an amount of 0, since `add` supplies both: 12.5 × 2 becomes 25.
 */
const row = (more: Partial<QuotationRow>): QuotationRow => ({
  ...emptyRow(),
  quotaName: '登高车',
  brand: '自有',
  specifications: '14米',
  unit: '台班',
  price: '12.5',
  quotaNum: '2',
  ...more,
})

// Each case gives a label, the fields that differ from `row`, the form and the expected answer. An
// empty price passes unless the form is custom, and with `districts` a province and a city are
// needed in place of brand and specifications.
it.each([
  ['all is there', {}, {}, true],
  ['the price is still open', { price: '' }, {}, true],
  ['what is typed by hand has a price', { price: '' }, { custom: true }, false],
  ['a comma is no point', { price: '12,5' }, {}, false],
  ['nobody buys less than nothing', { quotaNum: '-3' }, {}, false],
  ['labour has a city', { brand: '', provinceName: '江苏省' }, { districts: true }, false],
  ['and no brand', { brand: '', provinceName: '江苏省', cityName: '苏州市' }, { districts: true }, true],
])('a row is complete: %s', (_, more, form, complete) => {
  expect(isComplete(row(more), form)).toBe(complete)
})

test('rows of a server without ids are told apart, in the same way at each load', () => {
  // Builds new objects at each call, because `identify` writes the ids into the rows themselves.
  // The first two rows are equal and get the endings 1 and 2, the third differs by its brand, and
  // the last keeps its id 7.
  const read = () => {
    const rows = [{}, {}, { brand: '晴川' }, { id: '7' }].map((more) =>
      row({ quotaName: '六类网线', ...more }),
    )
    identify({ solutions: [{ id: '', lists: { ...noLists(), 1: rows } }] })
    return rows.map(({ id }) => id)
  }
  expect(new Set(read()).size).toBe(4)
  expect(read()).toEqual(read())
})

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
})

let taskNo: string
// Clearing the mocks matters for `told`, which would otherwise find a message of an earlier test.
beforeEach(async () => {
  vi.clearAllMocks()
  taskNo = ((await turn('order', { site: '测试门店' })) as { orderCode: string }).orderCode
  await turn('step', { step: 'askQuotation', record: taskNo })
  logIn((await codeLogin({ phone: '13900000000', verificationCode: '246810' })).data, 'code')
})

/**
 * Answers the server's own object, not a copy, so a test can change it to act as a colleague.
 */
const stored = () => quotations.find(({ orderCode }) => orderCode === taskNo)
/** A long form is stored a moment after its last change, so tests wait for that. */
const kept = () => new Promise((done) => setTimeout(done, 400))
/** Opens the quotation as an order's page does that doesn't know of one yet. */
async function open() {
  const { supplierQuoteSolutions } = cardsOf(orders.get(taskNo)!).find(
    ({ taskType }) => taskType === KIND.price,
  )!
  // The quotation number stays empty even when the order has a quotation by now, so the page has
  // to learn that from the server.
  const query = {
    taskNo,
    quoteNo: '',
    projectQuotationMode: '0',
    projectQuoted: 'false',
    supplierQuoteSolutions,
  }
  // A detached scope owns the watchers and computed values in place of a component. It isn't
  // stopped, so several pages can be open at once.
  const page = effectScope(true).run(() => useSolutionQuotation(query))!
  // Data may be there while a load is still running, so both conditions are needed.
  await vi.waitFor(() => expect(page.info.data && !page.info.loading).toBe(true))
  return page
}

test('what was entered outlives the app, and a lost answer makes no second quotation and no second row', async () => {
  const page = await open()
  const [first] = page.solutions.value
  const before = page.total.value
  // Each amount is rounded by itself: 1.004 becomes 1, so the two rows add 2. Rounding only their
  // sum, 2.008, would add 2.01.
  page.add(first!.id, '3', row({ price: '1.004', quotaNum: '1' }))
  page.add(first!.id, '3', row({ price: '1.004', quotaNum: '1' }))
  expect(page.solutions.value[0]!.totals[3]).toBe(first!.totals[3] + 2)
  page.add(first!.id, '1', row({ price: '3', quotaNum: '1' }))

  await kept()
  const again = await open()
  // The draft brings back all three rows: 1 + 1 + 3 = 5.
  expect(again.total.value).toBe(before + 5)
  // The server stores the quotation, but its answer doesn't arrive, so the page still takes the
  // quotation for a new one.
  await turn('fault', { key: 'createAuotaOrderV2', as: 'lost', times: 1 })
  expect(await again.save()).toBe(false)
  expect(told()).toContain('访问失败')
  again.add(first!.id, '2', row({ quotaName: '夜间加班' }))
  // This save first loads the newest state, finds the number of the stored quotation and updates
  // that one. It doesn't stop for a check, because the stored rows have ids that the form knows.
  expect(await again.save()).toBe(true)
  expect(quotations.filter(({ orderCode }) => orderCode === taskNo)).toHaveLength(1)
  const { 3: others, 2: labour } = stored()!.lists[first!.id]!
  // The two equal rows have different ids from `add`, so they are neither joined into one nor
  // doubled by the second save.
  expect(others.filter(({ quotaName }) => quotaName === '登高车')).toHaveLength(2)
  expect(labour.at(-1)).toMatchObject({ quotaName: '夜间加班', quotaAmount: 25 })
})

test.each(['1', '2'])(
  'version %s: what was saved opens again, whatever the order knew of it',
  async (version) => {
    if (version === '1') asked.get(taskNo)!.version = version
    const begin = async () => {
      if (version === '2') return open()
      // The text "null" counts as no number, just like the empty one in `open`.
      const page = effectScope(true).run(() => usePlainQuotation({ taskNo, quoteNo: 'null' }))!
      await vi.waitFor(() => expect(page.info.data).toBeTruthy())
      return page
    }
    const page = await begin()
    // In the first version this id is empty, as the whole quotation is a single solution.
    const { id } = page.solutions.value[0]!
    page.add(id, '2', row({ quotaName: '夜间加班' }))
    expect(await page.save()).toBe(true)
    const before = JSON.stringify(stored()!.lists)

    const again = await begin()
    expect(again.solutions.value[0]!.lists[2].at(-1)).toMatchObject({ quotaName: '夜间加班' })
    expect(await again.save()).toBe(true)
    // Saving without a change must leave the lists identical, down to the ids and the order of the
    // fields.
    expect(JSON.stringify(stored()!.lists)).toBe(before)
  },
)

test('two people work on it at once, and both changes are there', async () => {
  expect(await (await open()).save()).toBe(true)
  const { quoteNo } = stored()!
  const mine = await open()
  const { id, lists } = mine.solutions.value[1]!
  const [changed, gone] = lists[1] as [QuotationRow, QuotationRow]
  // Only the price differs from the row before, so only the price counts as changed here and the
  // colleague's number can be merged with it.
  mine.change(id, '1', changed, { ...changed, price: '10' })
  mine.remove(id, '1', gone)
  mine.add(id, '1', row({}))
  mine.remark.value = '我的备注'

  const colleague = as('13900000001')
  const { solutionQuotes, version } = (await colleague(quotaOrderDetailV2, { taskNo, from: 'app' }))!
  // The server names the lists differently when it is read and when it is saved, so they are
  // renamed. The colleague's copy still has the removed row and lacks the added one.
  const solutionQuoteList = solutionQuotes.map((one) => ({
    ...one,
    materialQuoteList: one.materialQuotes.map((other) =>
      other.id === changed.id ? { ...other, quotaNum: '7' } : other,
    ),
    manualQuoteList: one.laborQuotes,
    otherQuoteList: one.otherQuotes,
  }))
  const whole = { taskNo, quoteNo, version, remark: '他的备注', solutionQuoteList }
  await colleague(updateQuotaOrderV2, whole as unknown as SavedSolutionQuotation)

  expect(await mine.save()).toBe(true)
  const { lists: now, remark } = stored()!
  // The remark is merged by lines, so both texts stay, one's own first.
  expect(remark).toBe('我的备注\n他的备注')
  // One row was removed and one added, so the length is the same.
  expect(now[id]![1]).toHaveLength(lists[1].length)
  // The price comes from one person and the number from the other, so neither had this amount:
  // `settle` computes 10 × 7 = 70.
  expect(now[id]![1][0]).toMatchObject({ id: changed.id, price: '10', quotaNum: '7', quotaAmount: 70 })
  expect(now[id]![1].at(-1)).toMatchObject({ quotaName: '登高车' })
})

test('what a colleague deletes while one changes it is neither lost nor brought back unasked', async () => {
  expect(await (await open()).save()).toBe(true)
  const mine = await open()
  const { id, lists } = mine.solutions.value[0]!
  const [changed] = lists[1] as [QuotationRow]
  mine.change(id, '1', changed, { ...changed, price: '10', quotaNum: '3' })

  // A colleague saves the quotation on another phone.
  const one = stored()!
  const others = one.lists[id]![1].filter((other) => other.id !== changed.id)
  one.lists[id] = { ...one.lists[id]!, 1: others }
  one.version++

  // The first save only tells the user and sends nothing, so the colleague's deletion still stands
  // on the server. The changed row waits in the form with 10 × 3 = 30, and the next save restores
  // it.
  expect(await mine.save()).toBe(false)
  expect(told()).toContain(`同事删除了您改过的“${changed.quotaName}”`)
  expect(one.lists[id]![1]).toHaveLength(others.length)
  expect(mine.solutions.value[0]!.lists[1].at(-1)).toMatchObject({ id: changed.id, quotaAmount: 30 })
  expect(await mine.save()).toBe(true)
  expect(stored()!.lists[id]![1].at(-1)).toMatchObject({ id: changed.id, price: '10' })
})

test('what a colleague changes while one deletes it is seen before it goes', async () => {
  expect(await (await open()).save()).toBe(true)
  const mine = await open()
  const { id, lists } = mine.solutions.value[0]!
  const count = lists[1].length
  const [gone, changed] = lists[1] as [QuotationRow, QuotationRow]
  mine.change(id, '1', changed, { ...changed, price: '10' })
  // Both rows are looked up before the loop begins, so removing the first can't shift the index of
  // the second.
  for (const row of [gone, mine.solutions.value[0]!.lists[1][1]!]) mine.remove(id, '1', row)
  expect(mine.solutions.value[0]!.lists[1]).toHaveLength(count - 2)

  const one = stored()!
  const theirs = one.lists[id]![1].map((row) => (row.id === changed.id ? { ...row, price: '77' } : row))
  one.lists[id] = { ...one.lists[id]!, 1: theirs }
  one.version++

  expect(await mine.save()).toBe(false)
  expect(told()).toContain(`同事修改了您删除的“${changed.quotaName}”`)
  // The row returns with the colleague's 77, not with the 10 entered before the deletion. The
  // other row, which he left alone, stays deleted.
  expect(mine.solutions.value[0]!.lists[1][0]).toMatchObject({ id: changed.id, price: '77' })
  mine.remove(id, '1', mine.solutions.value[0]!.lists[1][0]!)
  expect(await mine.save()).toBe(true)
  expect(stored()!.lists[id]![1]).toHaveLength(count - 2)
})

test('who begins a quotation beside a colleague sees his before both are one', async () => {
  // Both pages load before either saves, so both begin without a quotation number.
  const [mine, colleague] = [await open(), await open()]
  const { id } = mine.solutions.value[0]!
  colleague.add(id, '2', row({ quotaName: '夜间加班' }))
  expect(await colleague.save()).toBe(true)
  mine.add(id, '2', row({ quotaName: '加班' }))
  // The reload finds a quotation with a row whose id is unknown here, so `save` stops once. At the
  // next try the number is known from the start, and the merged rows are sent.
  expect(await mine.save()).toBe(false)
  expect(told()).toContain('请核对后再保存')
  expect(mine.solutions.value[0]!.lists[2].slice(-2).map(({ quotaName }) => quotaName)).toEqual([
    '夜间加班',
    '加班',
  ])
  expect(await mine.save()).toBe(true)
})

test('a price that a colleague has corrected stays, also where one’s own save got no answer', async () => {
  const mine = await open()
  const { id } = mine.solutions.value[0]!
  mine.add(id, '2', row({ quotaName: '夜间加班' }))
  await turn('fault', { key: 'createAuotaOrderV2', as: 'lost', times: 1 })
  expect(await mine.save()).toBe(false)

  // The lost save has stored the row with 12.5 × 2 = 25, and the form still holds these values.
  // They must not count as a new change, or they would overwrite the colleague's 20 × 3 = 60.
  const one = stored()!
  const theirs = one.lists[id]![2].map((other) =>
    other.quotaName === '夜间加班' ? { ...other, price: '20', quotaNum: '3', quotaAmount: 60 } : other,
  )
  one.lists[id] = { ...one.lists[id]!, 2: theirs }
  one.version++
  mine.add(id, '2', row({ quotaName: '登高车' }))
  expect(await mine.save()).toBe(true)
  expect(stored()!.lists[id]![2].slice(-2)).toMatchObject([
    { quotaName: '夜间加班', quotaAmount: 60 },
    { quotaName: '登高车' },
  ])
})

test('changes of an earlier visit are told, and can be given up', async () => {
  expect(await (await open()).save()).toBe(true)
  const { id, lists } = (await open()).solutions.value[0]!
  const before = await open()
  before.remove(id, '1', lists[1][0]!)
  await kept()
  const again = await open()
  // `goesOn` is set by a watcher, which may run only after the wait in `open` has ended.
  await nextTick()
  // The first page stays false although a row was removed in it, since the flag is set when the
  // data arrives and not at later changes.
  expect([before.goesOn.value, again.goesOn.value]).toEqual([false, true])
  again.giveUp()
  expect(again.solutions.value[0]!.lists[1]).toEqual(lists[1])
  expect((await open()).form.isChanged).toBe(false)
})
