/*
 * Tests the conversion between stored templates and watermarks in both directions: order and
 * visibility of lines, defaults for unusable settings, and the two forms of the lines that go
 * back. Small builders supply the required fields, so a test names only the values it is about.
 */
import { expect, test } from 'vitest'
import type { WmEntry, WmTemplate } from '@/api/records/camera'
import { emptyWater } from './record'
import { convertTemplateToWaterInfo, convertWaterInfoToTemplate } from './template'

const facts = { time: 0, userName: '陆远航' }
const entry = (dataKey: string, more: Partial<WmEntry> = {}): WmEntry => ({
  dataNameKey: 'x',
  dataKey,
  ...more,
})
const template = (more: Partial<WmTemplate> = {}): WmTemplate => ({
  templateName: ' 巡检 ',
  titleWords: '',
  templateContent: '',
  ...more,
})
const waterOf = (more?: Partial<WmTemplate>) => convertTemplateToWaterInfo(template(more), facts)!

test('the lines of a template come in their order, without its title', () => {
  // 一 has no sortOrder and counts as 0, so it comes before 二 with 2 and 三 with 3.
  const templateContent = JSON.stringify([
    entry('三', { sortOrder: 3, isEnabled: '0', canDisable: '1' }),
    entry('标题', { fieldAttrType: 0, sortOrder: 1 }),
    entry('一'),
    entry('二', { sortOrder: 2, dataType: 11, content: '7' }),
  ])
  const { list, title } = waterOf({ templateContent })
  expect(title).toBe('巡检')
  // 二 is a number line: the stored 7 was used last, so the watermark shows 8.
  expect(list.map(({ itemName, itemContent, disable }) => [itemName, itemContent, disable])).toEqual([
    ['一', '', false],
    ['二', '8', false],
    ['三', '', true],
  ])
  expect(list[2]!.canDisable).toBe(true)
})

test('a template with broken or missing settings still gives a watermark', () => {
  // Three ways to have no lines: nothing to parse, text that JSON.parse rejects, and valid JSON
  // that isn't an array.
  for (const templateContent of ['', '{', 'null'])
    expect(waterOf({ templateContent })).toMatchObject({ list: [], title: '巡检', sliderSize: 100 })
  // An opacity of 0 is a real setting and must not turn into the default 50.
  expect(waterOf({ pellucidity: '0' }).waterOpacity).toBe(0)
  expect(waterOf({ pellucidity: 'abc' }).waterOpacity).toBe(50)
  expect(waterOf({ templateType: 30 }).contentTxtColor).toBe('#FFFFFF')
  expect(waterOf({ templateType: 20 }).contentTxtColor).toBe('#111111')
})

test('a watermark goes back to the server with everything that it showed', () => {
  const list = [
    { itemName: '市、区' },
    { itemName: '负责人', disable: true },
    { itemName: '时刻', dataType: 12, itemContent: '09:04' },
  ]
  const back = convertWaterInfoToTemplate({ ...emptyWater(), title: '巡检', list, contentTxtColor: '' })!
  expect(back).toMatchObject({ pellucidity: '0', contentWordsColour: '#000000', titleWords: '巡检' })
  // 市、区 gets its type through its key, 负责人 through the character 人 in its name, and 时刻 keeps its
  // own 12.
  expect(back.wmTemplateContentDetailPOS).toMatchObject([
    { dataNameKey: 'addressCity', dataType: '4', isEnabled: 1, sortOrder: 2 },
    { dataNameKey: 'key2', dataType: '9', isEnabled: 0 },
    { dataNameKey: 'hourMinute', dataType: '12', content: '09:04' },
  ])
  // The title entry comes first here, so the second line is at index 2 and is called field_3.
  const [title, , hidden, time] = JSON.parse(back.templateContent) as WmEntry[]
  expect(title).toMatchObject({ dataKey: '巡检', fieldAttrType: 0 })
  expect(hidden).toMatchObject({ disable: true, dataNameKey: 'field_3' })
  expect(time!.dataType).toBe(12)
})
