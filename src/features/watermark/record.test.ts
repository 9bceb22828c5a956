/*
 * Checks how the lines of a watermark get their texts: from the step, the user, the place and the
 * time, and which of them reach the photo. The cases share one fixed moment, one full address and
 * one place without a position, so the expected texts are constant.
 */
import { expect, test } from 'vitest'
import type { WatermarkItem } from '@/api/records/camera'
import { formatAddressByType, noPlace, timeFormatOf, type WaterPlace } from './formats'
import {
  contentOf,
  filledLines,
  fillPlaces,
  fillSystemFields,
  getDefaultContentByType,
  withoutStep,
} from './record'

/**
 * Months count from zero, so 7 is August. The moment is in local time, which makes the expected
 * 09:04 independent of the time zone.
 */
const time = new Date(2026, 7, 5, 9, 4).getTime()
const place: WaterPlace = {
  province: '甲省',
  city: '乙市',
  district: '丙区',
  street: '丁路',
  streetNum: '1号',
  poiName: '某大厦',
  longitude: 120.7,
  latitude: 31.2,
  detailaddress: '甲省乙市丙区丁路1号某大厦',
}
/**
 * The empty longitude marks a missing position; placeText then returns detailaddress as it is,
 * without formatting it.
 */
const nowhere: WaterPlace = { longitude: '', latitude: '', detailaddress: noPlace }
const facts = { time, userName: '陆远航', place }
const item = (itemName: string, more: Partial<WatermarkItem> = {}): WatermarkItem => ({ itemName, ...more })

test.each([
  ['provinceCity', '甲省乙市'],
  ['cityDistrict', '乙市丙区'],
  ['districtStreet', '丙区丁路'],
  ['cityDetail', '乙市·丁路某大厦'],
  ['cityDistrictDetail', '乙市丙区·丁路某大厦'],
  ['full', '甲省乙市丙区丁路某大厦'],
])('an address as %s', (format, text) => expect(formatAddressByType(place, format)).toBe(text))

// Kind 11 answers the number after the stored one: 7 gives 8, and a text that isn't a number
// counts as 0 and gives 1. Kinds may also come as strings, such as '12'.
test.each([
  [3, '', place.detailaddress],
  [4, '', '乙市丙区'],
  [5, '', '2026-08-05'],
  [6, '', '09:04'],
  [7, '', '2026-08-05 09:04'],
  [9, '', '陆远航'],
  [11, '7', '8'],
  [11, 'abc', '1'],
  ['12', '', '09:04'],
  [8, '正常', '正常'],
  [undefined, '正常', '正常'],
])('a line of kind %s with "%s" says by itself "%s"', (dataType, content, text) =>
  expect(getDefaultContentByType({ dataType, content }, facts)).toBe(text),
)

test('lines that the app fills follow the step and the user, and keep what nobody knows', () => {
  const filled = fillSystemFields(
    [
      item('任务名称', { itemType: '2', itemContent: '旧任务' }),
      item('工序名称', { itemType: '2', itemContent: '旧工序' }),
      item('执行人', { itemType: '2' }),
      item('备注', { itemType: '1', itemContent: '自己写的' }),
    ],
    { taskName: '', itemName: '支架固定' },
    facts,
  )
  // The empty task name doesn't erase the old one, and a line of itemType 1 isn't touched.
  expect(filled.map(({ itemContent }) => itemContent)).toEqual(['旧任务', '支架固定', '陆远航', '自己写的'])
  // The next photo may not belong to a step.
  const kept = withoutStep(filled, { itemName: '支架固定' })
  // withoutStep empties the line, an empty step leaves it empty, and contentOf then drops it
  // because its itemType is 2.
  expect(contentOf(fillSystemFields(kept, {}, facts))).not.toContain('工序名称')
})

test('a photo never carries the place of an earlier fix', () => {
  const lines = [
    item('服务地址', { itemType: '2', dataType: 3 }),
    item('经纬度', { itemType: '2', dataType: 3 }),
    item('市区', { dataType: 4 }),
    item('地点', { dataType: 3, addressFormatType: 'cityDetail' }),
    item('备注', { dataType: 8, itemContent: '东墙' }),
  ]
  // Filling twice shows that the second place replaces the text of the first one completely.
  const texts = (at: WaterPlace) =>
    fillPlaces(fillPlaces(lines, place), at).map(({ itemContent }) => itemContent)
  expect(texts(place)).toEqual([
    '甲省乙市丙区丁路某大厦',
    '120.7,31.2',
    '乙市丙区',
    '乙市·丁路某大厦',
    '东墙',
  ])
  // Even the line for the coordinates shows the notice, because the missing position is checked
  // before the kind of line.
  expect(texts(nowhere)).toEqual([noPlace, noPlace, noPlace, noPlace, '东墙'])
  // The position is known, but its address couldn't be looked up.
  expect(texts({ longitude: 120.7, latitude: 31.2, detailaddress: '' })[0]).toBe('120.7,31.2')
})

// A chosen timeFormatType comes first, then the form of the existing text, then the default of the
// kind. That is why the same text 01-02 03:04 becomes 08-05 09:04 in one line and 09:04 in the
// other. 施工时间 has no kind of its own here and gets 7 from its name, and the note of kind 8 keeps
// its date.
test('times are those of the moment, each in its form, whoever fills the line', () => {
  const lines = filledLines(
    [
      item('日期', { dataType: 5 }),
      item('时刻', { dataType: 12 }),
      item('时间', { dataType: 7, itemContent: '01-02 03:04' }),
      item('时间', { dataType: 7, itemContent: '01-02 03:04', timeFormatType: 'hourMinute' }),
      item('施工时间', { itemType: '2' }),
      item('施工时间', { itemType: '2', timeFormatType: 'yearMonthDay' }),
      item('备注', { dataType: 8, itemContent: '2020-01-01' }),
    ],
    {},
    facts,
  )
  expect(lines.map(({ itemContent }) => itemContent)).toEqual([
    '2026-08-05',
    '09:04',
    '08-05 09:04',
    '09:04',
    '2026-08-05 09:04',
    '2026-08-05',
    '2020-01-01',
  ])
  // Two spaces between date and time don't hinder recognition.
  expect(timeFormatOf('2026-08-05  09:04')).toBe('full')
})

// A line without content prints its name alone, so the first one appears without a colon.
test('hidden lines and unanswered prompts leave no trace in the photo', () => {
  expect(
    contentOf([
      item('苏州澄远机电'),
      item('时间', { itemContent: '09:04' }),
      item('地点', { itemContent: '这里', disable: true }),
      item('备注', { itemContent: '请输入...' }),
    ]),
  ).toBe('苏州澄远机电\n时间：09:04')
  expect(contentOf([item('时间', { disable: true })])).toBe('')
})
