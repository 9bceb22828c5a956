/*
 * Checks the texts that a point shows or refuses: the warning on its card, its frame number, the
 * names typed for new points and the lines about its device. Forms are passed as JSON text, as the
 * functions parse them themselves.
 */
import { expect, it, vi } from 'vitest'
import type { PointRow } from '@/api/records/sop'
import { deviceLines, frameNumber, namesIn, refusalOf, troubleOf } from './points'

vi.mock('@/features/media', () => ({ filesTo: () => {} }))

const form = (feedback: unknown, type = '01') =>
  JSON.stringify([{ type, title: '车架号', isRequire: 1, uniqueValue: 'field1', feedback }])

// The order of the checks matters: without a status an answered form still asks to be filled in,
// and a complaint wins over the form's content. For status "1" the form isn't read at all, only
// the record count and then the quality state.
it.each<[what: string, point: Partial<PointRow>, said: string]>([
  ['a form that nobody has handed in', { interfaceStatue: '', templateInfo: form('1') }, '基本信息：请填写'],
  ['no form', { interfaceStatue: '' }, ''],
  [
    'a complaint',
    { interfaceStatue: '0', interfaceErrorResult: '车架号有误', templateInfo: form('1') },
    '基本信息：车架号有误',
  ],
  ['a list without an answer', { interfaceStatue: '0', templateInfo: form([], '04') }, '基本信息：请填写'],
  ['all answered', { interfaceStatue: '0', templateInfo: form('1') }, ''],
  ['a broken form', { interfaceStatue: '0', templateInfo: '[{' }, '基本信息：表单无法读取，请联系项目经理'],
  ['a silent device', { interfaceStatue: '1', recordCount: 0 }, '设备状态：请同步设备状态'],
  [
    'a faulty device',
    { interfaceStatue: '1', recordCount: 2, autoQualityState: '2' },
    '设备状态：状态有误，请重试',
  ],
  ['a sound device', { interfaceStatue: '1', recordCount: 2, autoQualityState: '1' }, ''],
])('a point says of %s', (_, point, said) => expect(troubleOf(point as PointRow)).toBe(said))

it('reads forms that were written with a backslash too many, and keeps those that belong there', () => {
  const point = (templateInfo: string) => frameNumber({ templateInfo } as PointRow)
  expect(point(form('LZG').replaceAll('"', '\\"'))).toBe('LZG')
  // Here the backslashes are valid JSON escapes, so stripping them from every form would break
  // this one.
  expect(point(form('A "B" \\ C'))).toBe('A "B" \\ C')
})

it('names points by lines, of which empty ones name none', () => {
  // Blank lines are dropped, but the spaces around a name stay.
  expect(namesIn('东门\n\n 西门 ')).toEqual({ names: ['东门', ' 西门 '] })
  expect(namesIn(' \n ').refusal).toBe('输入内容不能为空！')
  expect(namesIn('东门\n一二三四五六七八九十一').refusal).toBe('每行最多10个字符，请检查！')
  // Spaces count towards the limit of 10: two of them and nine characters make 11.
  expect([refusalOf(' '), refusalOf('一二三四五六七八九十'), refusalOf('  一二三四五六七八九')]).toEqual([
    '输入内容不能为空！',
    '',
    '最多10个字符，请检查！',
  ])
})

// Fields that are absent give no line, while the code "0" does: it is a report of no signal.
it('tells of a device what it has reported', () =>
  expect(deviceLines({ autoQualityState: 2, gpsState: '0', gnssWorkState: 2 })).toEqual([
    { label: '自动质检状态', value: '未通过', bad: true },
    { label: 'GPS信号状态', value: '无', bad: true },
    { label: 'GNSS工作状态', value: '短路', bad: true },
  ]))
