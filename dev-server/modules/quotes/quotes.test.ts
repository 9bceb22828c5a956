/*
 * Plays quotations against the dev server through the app's API functions, as several users. One
 * helper creates an order that needs a quotation, another turns the solution quotes of an answer
 * into the body of a save. The first test follows a quotation of version "2" from the proposal to
 * refused changes, and its steps build on each other, since a change needs the number and version
 * read before. The second goes through version "1", from the catalogue and a price by place to the
 * totals.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { quoteItemList } from '../../../src/api/goods'
import { getOrderTaskList } from '../../../src/api/sop'
import { orderProjectDetail } from '../../../src/api/orders'
import {
  createAuotaOrder,
  createAuotaOrderV2,
  getProvinceOrCity,
  getSublistByKey,
  quotaOrderDetail,
  quotaOrderDetailV2,
  sceneSolutionQuote,
  searchSupplierQuoteQuotaPool,
  updateQuotaOrderV2,
} from '../../../src/api/quotes'
import type {
  QuotationRow,
  SavedPlainQuotation,
  SavedSolutionQuotation,
  SolutionQuote,
} from '../../../src/api/records/quote'
import { KIND } from '../../../src/api/records/sop'
import { ORDER } from '../../../src/api/records/states'
import { as } from '../../call'
import { reset } from '../../scenarios'
import { playServer, turn } from '../../testing'
import { orders } from '../orders/model'
import { cardsOf } from '../orders/work'

const boss = as('13900000000')
const engineer = as('13900000001')

beforeAll(() => playServer())
beforeEach(() => reset())

/**
 * The options are passed on to the step, as with version "1" in the second test. card is a
 * function because the test reads the card both before and after saving, and each call computes it
 * from the current state.
 */
async function asked(how: object = {}) {
  const { orderCode } = (await turn('order', { site: '报价测试门店' })) as { orderCode: string }
  await turn('step', { step: 'askQuotation', record: orderCode, ...how })
  const order = orders.get(orderCode)!
  const card = () => cardsOf(order).find(({ taskType }) => taskType === KIND.price)!
  return { orderCode, order, card }
}

/**
 * The lists have other names when saved than when read, such as materialQuoteList for
 * materialQuotes. Version 0 suits a first save, which has nothing to compare it with; for a
 * change, more replaces it and adds the number.
 */
const whole = (taskNo: string, quotes: SolutionQuote[], more: object = {}) =>
  ({
    taskNo,
    remark: '',
    version: 0,
    solutionQuoteList: quotes.map((one) => ({
      projectSolutionId: one.projectSolutionId,
      materialQuoteList: one.materialQuotes,
      manualQuoteList: one.laborQuotes,
      otherQuoteList: one.otherQuotes,
    })),
    ...more,
  }) as unknown as SavedSolutionQuotation

test('a quotation begins with what is proposed, exists once, and nobody saves over what he has not seen', async () => {
  const { orderCode, order, card } = await asked()
  const solutions = card().supplierQuoteSolutions!
  expect(solutions).toHaveLength(3)
  const scene = {
    projectSceneId: solutions[0]!.projectSceneId,
    projectSolutionIds: solutions.map(({ projectSolutionId }) => projectSolutionId).join(),
  }
  const quotes = await boss(sceneSolutionQuote, scene)
  expect(quotes.every(({ materialQuotes }) => materialQuotes.length)).toBe(true)

  const { quoteNo } = await boss(createAuotaOrderV2, whole(orderCode, quotes))
  expect(card()).toMatchObject({ isFinish: true, isRequire: false })
  expect(await boss(orderProjectDetail, { orderCode } as never)).toMatchObject({ supplierQuoteNo: quoteNo })
  // Users who may not see prices still get the quoted services, but can't write a quotation.
  const region = as('13900000002')
  const kindsOf = async (who: typeof boss) =>
    (await who(getOrderTaskList, { orderCode, type: 0 })).itemList!.map(({ taskType }) => taskType)
  expect(await kindsOf(boss)).toContain(KIND.price)
  expect(await kindsOf(region)).not.toContain(KIND.price)
  const { quoteSolutionItems } = (await region(quoteItemList, { networkNo: order.networkNo }))!
  expect(quoteSolutionItems).toHaveLength(3)
  expect(JSON.stringify(quoteSolutionItems)).not.toMatch(/price|amount/i)
  // A second new quotation for the same order is refused, with the number of the existing one.
  await expect(engineer(createAuotaOrderV2, whole(orderCode, quotes))).rejects.toMatchObject({
    code: 409,
    data: { quoteNo },
  })

  const seen = (await engineer(quotaOrderDetailV2, { taskNo: orderCode, from: 'app' }))!
  // The amount of 9 doesn't fit the price and count and must be ignored: the server computes 12.8
  // * 1.5 = 19.2 itself.
  const row = {
    ...seen.solutionQuotes[1]!.materialQuotes[0]!,
    price: '12.8',
    quotaNum: '1.5',
    quotaAmount: 9,
  }
  seen.solutionQuotes[1]!.materialQuotes = [row]
  // The quotation was created as version 1, and the engineer's save makes it 2. The same body sent
  // again by the other user still says 1, so it is refused.
  const changed = whole(orderCode, seen.solutionQuotes, { quoteNo, version: seen.version })
  await engineer(updateQuotaOrderV2, changed)
  await expect(boss(updateQuotaOrderV2, changed)).rejects.toMatchObject({ code: 409 })
  const now = (await boss(quotaOrderDetailV2, { taskNo: orderCode, from: 'app' }))!
  expect(now.solutionQuotes[1]).toMatchObject({
    materialAmount: 19.2,
    materialQuotes: [{ quotaAmount: 19.2 }],
  })

  // The row now occurs in two solutions with the same id, but save checks prices and counts before
  // it looks for repeated ids, so the message is about the amount. Nothing is stored, so both
  // rounds can send the same version.
  for (const wrong of [{ price: '12,5' }, { quotaNum: '-3' }]) {
    const list = [
      { ...now.solutionQuotes[0]!, materialQuotes: [{ ...row, ...wrong }] },
      ...now.solutionQuotes.slice(1),
    ]
    const given = whole(orderCode, list, { quoteNo, version: now.version })
    await expect(boss(updateQuotaOrderV2, given)).rejects.toThrow('单价或数量有误')
  }

  // Changes the stored order itself. The body is valid and has the current version, so only the
  // state of the order can cause the refusal.
  order.orderStatus = ORDER.rectifying
  const late = whole(orderCode, now.solutionQuotes, { quoteNo, version: now.version })
  await expect(boss(updateQuotaOrderV2, late)).rejects.toThrow('不能修改')
  expect(await boss(quotaOrderDetailV2, { taskNo: orderCode, from: 'app' })).toMatchObject({
    canOperate: false,
  })
})

test('the first version adds profit and tax, and its labour costs what it costs there', async () => {
  const { orderCode } = await asked({ version: '1' })
  const { serviceTypeQuotas } = await boss(searchSupplierQuoteQuotaPool, {
    keyword: '摄像机安装',
    supplierQuoteQuotaType: '2',
  })
  const [{ serviceType: className, sceneServiceNameQuotas: names }] = serviceTypeQuotas as [
    (typeof serviceTypeQuotas)[0],
  ]
  const { quotaName } = names[0]!
  const provinceName = '上海市'
  expect(await boss(getProvinceOrCity, { provinceName: '' })).toContainEqual({ provinceName })
  const { cityName } = (await boss(getProvinceOrCity, { provinceName }))[0]!
  const place = { className, quotaName, provinceName, cityName, standardCode: '02' }
  // The question has no brand or specifications, which fits any variant. The 96 comes from a plain
  // price of 80 and the factor 1.2 of 上海市.
  const [found] = await boss(getSublistByKey, place)
  expect(found).toMatchObject({ price: '96', provinceName, cityName })

  // The price is entered by hand as 1000 instead of the 96 found, which save accepts and which
  // makes the sums easy to follow.
  const labour = {
    ...place,
    id: 'a',
    brand: '',
    specifications: '',
    unit: '台',
    price: '1000',
    quotaNum: '1',
  }
  const row = { ...labour, quotaConfigId: found!.id, quoteSource: 1, quotaAmount: 0 } as QuotationRow
  const given = { taskNo: orderCode, remark: '', version: 0, profitRate: 10, taxRate: 6 }
  const lists = { materialQuoteList: [], manualQuoteList: [] as QuotationRow[], otherQuoteList: [] }
  const body = { ...given, ...lists } as unknown as SavedPlainQuotation
  // This refusal comes before anything is stored, so the next call can still create the first
  // quotation.
  await expect(boss(createAuotaOrder, body)).rejects.toThrow('请至少添加一条人工报价')
  await boss(createAuotaOrder, { ...body, manualQuoteList: [row] })
  // The total is 1000 + 100 + 56.6. The amount of 0 sent in the row plays no part, since save
  // computes it again from price and count.
  expect(await boss(quotaOrderDetail, { taskNo: orderCode })).toMatchObject({
    costAmount: 1000,
    profitAmount: 100,
    taxAmount: 56.6,
    totalAmount: 1156.6,
  })
})
