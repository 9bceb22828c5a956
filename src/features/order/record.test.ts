/*
 * Checks what is derived from a work order's record: fields added on arrival, notices of a return
 * or rejection, and the lines of its photo watermark. Small partial records go in and plain values
 * come out, with incomplete input covered beside the usual one.
 */
import { expect, it } from 'vitest'
import type { WorkOrderDetail } from '@/api/records/workOrder'
import { gearOf, importantExplainOf, opened, stepOf } from './record'
import { returnNotices } from './reminders'
import { watermarkOf, withNames, withTexts } from './water'

const insurance = (...values: string[]) => ({
  tags: [{ itemName: '保险类型', items: values.map((value) => ({ value })) }],
})

// The insurance is forced when exactly one kind is listed; a text containing "3元" gives "1",
// another gives "2". Matching is partial, so each row names just the fields it is about.
it.each<[says: string, record: object, found: object]>([
  ['one kind of insurance', insurance('3元(30万保额)'), { disabledInsurance: true, forcePolicyType: '1' }],
  ['the dearer one', insurance('16元(80万保额)'), { disabledInsurance: true, forcePolicyType: '2' }],
  ['two kinds', insurance('3元', '16元'), { disabledInsurance: false, forcePolicyType: '' }],
  ['no labels and no area', {}, { disabledInsurance: false, areaStr: '' }],
  [
    'a picture to read',
    { sopFile: { attachType: '1', attachName: '图.JPEG' } },
    { sopFile: { attachType: '2' } },
  ],
  [
    'a video to watch',
    { sopFile: { attachType: '0', attachName: 'a.mp4' } },
    { sopFile: { attachType: '0' } },
  ],
])('an order with %s', (_says, record, found) =>
  expect(opened(record as WorkOrderDetail)).toMatchObject(found),
)

it('what the server leaves out or garbles is read as nothing', () => {
  const explain = (text: string) => importantExplainOf({ importantExplain: text })
  // An empty text is parsed as "{}", a lone brace throws and is caught, and 3 parses but isn't an
  // object; all three give an empty record.
  expect([explain(''), explain('{'), explain('3'), explain('{"title":"注意"}')]).toEqual([
    {},
    {},
    {},
    { title: '注意' },
  ])
  // The gear follows the fixed order in gearOf, not that of the text.
  expect([gearOf(null), gearOf('反光背心、安全帽')]).toEqual([[], ['安全帽', '反光背心']])
  const steps = (...done: boolean[]) =>
    stepOf({ templateTaskList: done.map((completeStatus) => ({ completeStatus })) })
  // 0 stands for no tasks and for all finished, as well as for an unfinished first task.
  expect([steps(), steps(true, true), steps(true, false, false)]).toEqual([0, 0, 1])
})

it('a return is told before a rejection', () => {
  const rejected = { workOrderRejectTime: '2026-05-09', workOrderRejectDes: '照片不清' }
  const titles = (found?: object) => returnNotices(found).map(({ title }) => title)
  expect(titles()).toEqual([])
  expect(titles({ ...rejected, orderBackTime: '2026-05-08' })).toEqual(['订单退回提醒', '订单驳回提醒'])
  expect(returnNotices(rejected)).toEqual([
    { title: '订单驳回提醒', time: '驳回时间：2026年5月9日', reason: '驳回原因：照片不清' },
  ])
})

it("an order's watermark names the engineer and leaves room for what he types", () => {
  const item = (itemType: '1' | '2', itemName: string) => ({ itemType, itemName, itemContent: '' })
  const itemList = [item('2', '执行人'), item('2', '施工时间'), item('1', '备注')]
  expect(watermarkOf({ markTitle: '一期', itemList }, '陆远航')).toEqual({
    title: '一期',
    waterOpacity: 10,
    placeLabel: '0',
    list: ['陆远航', '', '请输入...'].map((itemContent, at) => ({ ...itemList[at], itemContent })),
  })
  // Without a list of items there are no lines, and no opacity or place either.
  expect(watermarkOf({}, '陆远航')).toEqual({ title: '', list: [] })
  const lines = ['项目名称', '网点名称'].map((name) => ({ ...item('2', name), itemContent: '旧名' }))
  const given = [item('2', '项目名称'), { ...item('2', '网点名称'), itemContent: '北门店' }]
  // A filled given line wins over the order's name, so 北门店 stays; the empty one lets 一期 replace
  // 旧名.
  const named = withNames(lines, { projectName: '一期', networkName: '南门店' }, given)
  expect(named.map(({ itemContent }) => itemContent)).toEqual(['一期', '北门店'])
})

it('an order that asks for other lines keeps what was written into the old ones', () => {
  const before = {
    list: [{ itemName: '柜号', itemType: '1' as const, itemContent: 'A-17' }, { itemName: '楼层' }],
  }
  const fresh = watermarkOf(
    {
      itemList: [
        { itemName: '监理', itemType: '1' },
        { itemName: '柜号', itemType: '1' },
      ],
    },
    '陆远航',
  )
  // Texts are matched by item name, not position: 柜号 moves from first to second and keeps A-17,
  // while 监理 keeps its placeholder and 楼层 is dropped.
  expect(withTexts(fresh, before).list.map(({ itemContent }) => itemContent)).toEqual(['请输入...', 'A-17'])
})
