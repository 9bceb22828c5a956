/**
 * The sections of a bill. People fill in those of the maker's template. Two further sections are filled in from the
 * records of other modules:
 *
 *   billSection('工量反馈', (order) => rowsOf(order).map(({ name, amount, unit }) => ({ name, answer: `${amount}${unit}` })))
 */
import type { BillField, BillRow, BillSection } from '../../../src/api/records/acceptance'
import { TASK } from '../../../src/api/records/order'
import type { Order } from '../orders/model'
import { hasAnswer, stepsOf } from '../sop/model'

interface Told {
  name: string
  answer: string
}
type Tell = (order: Order) => Told[]

const tellers = new Map<string, Tell>()

/**
 * Registering a name again replaces the earlier function. The functions are looked up only when a
 * bill's sections are built, so it doesn't matter in which order the modules register.
 */
export function billSection(name: '工量反馈' | 'SOP', tell: Tell): void {
  tellers.set(name, tell)
}

/**
 * The text is stored in the field itself, under the key that `value` names: the first answer gives
 * `value: 'told1'` and `told1: '名称：答案'`. The drawing reads it by that key and splits it at the
 * colon again.
 */
const asField = ({ name, answer }: Told, index: number): BillField => {
  const value = `told${index + 1}`
  return { name, value, [value]: `${name}：${answer}` }
}

/** The field of an empty section, which says where its answers come from. */
const nothing: BillField = { name: '', value: 'told1', told1: '' }

export const toldSections = (order: Order): BillSection[] =>
  (['工量反馈', 'SOP'] as const).map((name) => {
    // A section whose module hasn't registered is treated like one without answers. Both sections
    // are present in either case, in this fixed order.
    const fields = (tellers.get(name)?.(order) ?? []).map(asField)
    return { name, fields: fields.length ? fields : [nothing], values: [] }
  })

billSection('SOP', ({ orderCode }) => {
  const tasks = stepsOf(orderCode).filter(({ items }) => items.some(hasAnswer))
  // Several tasks can have the same name; they share one line. If two of them have 2 and 1
  // answered items, it says 已完成3项. Tasks without an answer were dropped before.
  const names = [...new Set(tasks.map(({ name }) => name))]
  return names.map((name) => {
    const items = tasks.filter((task) => task.name === name).flatMap((task) => task.items)
    const photos = items.reduce((sum, { results }) => sum + results.length, 0)
    return { name, answer: `已完成${items.filter(hasAnswer).length}项，照片及视频${photos}份` }
  })
})

// ---- The maker's template ----

const choices = (...words: string[]) => words.map((word) => ({ label: word, value: word }))

/**
 * `value` is the key of the answer in a row, and `tipsValue` the key of its hint. All new bills
 * refer to this same array, so don't change a field in place for one bill.
 */
const device: BillField[] = [
  { name: '设备名称', value: 'name', type: 'text', required: true },
  { name: '序列号', value: 'serial', type: 'text', required: true, trim: true, tipsValue: 'serialTip' },
  { name: '运行状态', value: 'state', type: 'radio', required: true, option: choices('正常', '异常') },
  { name: '安装照片', value: 'photos', type: 'upload' },
  { name: '操作', value: 'act' },
]
const opinion: BillField[] = [
  {
    name: '已向用户说明',
    value: 'explained',
    type: 'multi',
    option: choices('设备操作方法', '录像查询方法', '日常维护要求', '保修期限及报修电话'),
  },
  { name: '现场清理', value: 'cleaned', type: 'radio', required: true, option: choices('已清理', '未清理') },
  { name: '备注', value: 'remark', type: 'text', tipsValue: 'remarkTip' },
]

/**
 * The keys must match those of the fields above. Each call makes its own `photos` array, so rows
 * don't share their pictures.
 */
const deviceRow = (name: string): BillRow => ({
  from: 'mould',
  disabledValue: true,
  name,
  serial: '',
  state: '',
  photos: [],
  serialTip: '请填写机身标签上的序列号',
})

/** The sections that people fill in, by the kind of work. */
export function newBill({ taskType }: Order): BillSection[] {
  // An installation starts with two devices, all other kinds of work with one. In the drawing,
  // only the two get numbered entries.
  const [title, names] =
    taskType === TASK.install
      ? (['设备信息', ['枪式摄像机 LT-C420', '半球摄像机 LT-D210']] as const)
      : (['处理设备', ['网络录像机 LT-N816']] as const)
  return [
    { name: title, fields: device, values: names.map(deviceRow) },
    {
      name: '验收意见',
      fields: opinion,
      values: [
        {
          disabledValue: true,
          explained: [],
          cleaned: '',
          remark: '',
          ss: '',
          remarkTip: '遗留问题、用户要求等，可不填写',
        },
      ],
    },
  ]
}
