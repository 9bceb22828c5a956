/*
 * Checks the pure functions behind the invoice form and the data board with fixed inputs, without
 * a server or pages. Both modules export a `refusalOf`, so the one for ranges of months is
 * imported as `spanRefusal`.
 */
import { describe, expect, it } from 'vitest'
import { categoryOf, inTwoLines, lastYear, percentOf, refusalOf as spanRefusal, scoreColour } from './board'
import { refusalOf, titleText, totalOf } from './invoice'

describe('invoices', () => {
  const row = (invoiceSum: string, more = {}) => ({ invoiceCode: '1', invoiceSum, fileId: 'a', ...more })
  // `thisAmount` only decides whether the rows must be complete, while the sum has to equal
  // `actualAmount`. They are the same unless a case passes both.
  const amounts = (actualAmount: number, thisAmount = actualAmount) => ({ thisAmount, actualAmount })
  const courier = { number: 'SF1', company: '顺丰' }

  // The order of the checks matters: incomplete rows are reported first, then the courier, then
  // the sum. 60 and 40.001 make 100.001, which is rounded to 100.00 and so matches 100.
  it.each<[says: string, ...given: Parameters<typeof refusalOf>, refused?: string]>([
    ['are added without rounding errors', [row('0.1'), row('0.2')], amounts(0.3), undefined],
    ['are rounded only in the sum', [row('60'), row('40.001')], amounts(100), undefined],
    ['need a number', [row('5', { invoiceCode: '' })], amounts(5), undefined, '请填写完整发票信息'],
    ['need a file', [row('5', { fileId: '' })], amounts(5), undefined, '请填写完整发票信息'],
    ['need no file if they are on paper', [row('5', { fileId: '' })], amounts(5), courier],
    [
      'need a courier if they are on paper',
      [row('5')],
      amounts(5),
      { number: '', company: '顺丰' },
      '请填写快递信息',
    ],
    ['must match the amount', [row('5')], amounts(6), undefined, '开票金额需等于结算金额'],
    ['must match the actual amount, not the displayed one', [row('5')], amounts(5, 6), undefined],
    ['may be empty for an amount of 0', [row('', { invoiceCode: '', fileId: '' })], amounts(0), undefined],
    ['aren’t needed for an amount of 0', [], amounts(0), undefined],
  ])('%s', (_says, rows, one, sent, refused) => {
    expect(refusalOf(rows, one, sent)).toBe(refused)
  })

  it('show two decimals, and count invalid amounts as 0', () => {
    expect([totalOf([]), totalOf(['', 'x', '3']), totalOf(['1.1', '2.2'])]).toEqual(['0.00', '3.00', '3.30'])
  })

  it("copy the payer's data in the order of the form, also with missing values", () => {
    // The cast lets an incomplete title through the type check. Missing values must leave their
    // label with nothing after it, not the word "undefined".
    const text = titleText({ gsmc: '甲', nsrsbh: '9', khyh: '银行' } as never)
    expect(text.split('\n')).toEqual([
      '发票抬头：甲',
      '税号：9',
      '单位地址：',
      '电话号码：',
      '开户银行：银行',
      '银行账户：',
    ])
  })
})

describe('the data board', () => {
  // Eleven months before 31 March would be 31 April, which JavaScript moves to 1 May. `lastYear`
  // counts from the first of the month and so gets April.
  it('begins with the last twelve months, also on the 31st', () => {
    expect(lastYear(+new Date(2025, 2, 31))).toEqual(['2024-04', '2025-03'])
  })

  // The difference in months may be 11 at most: January to December of one year is 11, December to
  // the next December is 12, and May back to April is -1.
  it.each([
    ['2024-01', '2024-12', undefined],
    ['2023-12', '2024-12', '时间跨度不能超过12个月'],
    ['2024-05', '2024-04', '开始时间不能晚于结束时间'],
  ])('%s to %s: %s', (start, end, refused) => expect(spanRefusal(start, end)).toBe(refused))

  it('labels its columns', () => {
    // With grouping 2 the label is the person's name, so the empty `dateTime` in the third case
    // has no effect.
    const entry = (dateTime: string) => ({ dateTime, operatorName: '王磊' }) as never
    expect([
      categoryOf(entry('2024'), 1),
      categoryOf(entry('3月/2024'), 1),
      categoryOf(entry(''), 2),
    ]).toEqual(['2024年', '3月', '王磊'])
    // A line holds three characters. Four are split after the third, but if a number needs the
    // second line, the name is cut to two and an ellipsis.
    expect(['王磊', '王磊 0012', '欧阳明远', '欧阳明远 0012'].map(inTwoLines)).toEqual([
      '王磊',
      '王磊\n0012',
      '欧阳明\n远',
      '欧阳…\n0012',
    ])
  })

  // Rates are limited to 0 to 100, and whatever isn't a number counts as 0.
  it.each([
    ['85.5%', 85.5],
    [85.5, 85.5],
    ['120%', 100],
    ['abc', 0],
    ['', 0],
    [undefined, 0],
  ])('a rate of %s fills %s %%', (rate, filled) => expect(percentOf(rate)).toBe(filled))

  // The limits are inclusive: exactly 4 and exactly 1.1 still get the better colour.
  it('colours the score', () => {
    expect([4, 3.4, 1.1, 1].map(scoreColour)).toEqual(['#52C41A', '#267EF0', '#FAAD14', '#EF2B3A'])
  })
})
