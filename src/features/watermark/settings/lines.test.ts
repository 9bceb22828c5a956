/*
 * Checks the helpers for editing lines: names, options, and the reading of times and addresses
 * from text.
 */
import { expect, test } from 'vitest'
import { date } from '@/lib/date'
import { now } from '@/lib/time'
import { inTens, momentIn, nameProblem, newOptions, parseAddressString } from './lines'

// Spaces around a name don't count, so ' 编号 ' is still reserved and '柜号 ' still a duplicate.
test.each([
  ['  ', '请输入自定义标题'],
  [' 编号 ', '"编号" 为系统保留字段名'],
  ['柜号 ', '标题"柜号"与水印中已有字段重名'],
  ['楼层', undefined],
])('a line called "%s" is refused with %s', (name, why) =>
  expect(nameProblem(name, ['柜号', '时间'])).toBe(why),
)

// The 25 signs of the first line become pieces of 10, 10 and 5.
test('options are at most ten characters long, and none is added twice', () => {
  expect(inTens('一二三四五六七八九十一二三四五六七八九十一二三四五\n短').split('\n')).toEqual([
    '一二三四五六七八九十',
    '一二三四五六七八九十',
    '一二三四五',
    '短',
  ])
  expect(newOptions('正常\n 异常 \n\n异常\n待查', ['正常'])).toEqual(['异常', '待查'])
})

// Parts that the text lacks come from the present: the year, or the whole date.
test.each([
  ['2026-8-5 9:04', '2026-08-05 09:04'],
  ['08-05 09:04', `${date(now(), 'yyyy')}-08-05 09:04`],
  ['拍于9:04', `${date(now(), 'yyyy-MM-dd')} 09:04`],
])('"%s" is %s', (text, moment) => expect(date(momentIn(text), 'yyyy-MM-dd hh:mm')).toBe(moment))

// For 上海市 the name stands as the province and the city stays empty; without any region, the whole
// text is the street.
test.each([
  ['江苏省苏州市吴中区星湖街218号', ['江苏省', '苏州市', '吴中区', '星湖街218号']],
  ['上海市浦东新区世纪大道1号', ['上海市', '', '浦东新区', '世纪大道1号']],
  ['星湖街218号', ['', '', '', '星湖街218号']],
])('%s falls into its parts', (text, parts) => {
  const { province, city, district, street } = parseAddressString(text, '某大厦')
  expect([province, city, district, street]).toEqual(parts)
})
