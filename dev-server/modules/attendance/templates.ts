/*
 * Builds the items of the daily log's form for a kind of work. The constants hold each possible
 * question, and `logTemplate` either puts the progress in front of them or leaves out those that
 * depend on it. An item depends on another through `bindKey`, which names the other's
 * `uniqueValue`, and `bindOptionKey`, which lists the option ids. The item objects are the same
 * ones in each call, so changing one in a result changes it for later callers too.
 */
import { FORM, type FormItem } from '../../../src/api/records/form'
import { TASK } from '../../../src/api/records/order'

/**
 * The options of `field1` and the `bindOptionKey` lists below must agree on these ids.
 */
const WORKING = 1
const DONE = 2
const STOPPED = 3

/** The form of the daily log. Only installations ask for the progress. */
const state: FormItem = {
  type: FORM.single,
  title: '施工状态',
  isRequire: 1,
  uniqueValue: 'field1',
  feedback: '',
  task: [
    { id: WORKING, title: '施工中' },
    { id: DONE, title: '已完工' },
    { id: STOPPED, title: '暂停施工' },
  ],
}

/**
 * An installation gets nine items, other work only the six without a `bindKey`. The empty
 * `feedback` has the shape of its type: a text, a list, an object or a number.
 */
const items: FormItem[] = [
  {
    type: FORM.text,
    title: '今日施工内容',
    isRequire: 1,
    description: '<p>写明今天完成了哪些区域、哪些设备，以及遗留事项。</p>',
    uniqueValue: 'field2',
    feedback: '',
  },
  {
    type: FORM.text,
    title: '暂停原因',
    isRequire: 1,
    uniqueValue: 'field3',
    feedback: '',
    bindKey: 'field1',
    bindOptionKey: [STOPPED],
    isShow: false,
  },
  {
    type: FORM.date,
    title: '预计完工日期',
    isRequire: 0,
    uniqueValue: 'field4',
    feedback: '',
    bindKey: 'field1',
    bindOptionKey: [WORKING, STOPPED],
    isShow: false,
  },
  { type: FORM.pictures, title: '现场照片', isRequire: 0, uniqueValue: 'field5', feedback: [] },
  {
    type: FORM.multiple,
    title: '需要协助的事项',
    isRequire: 0,
    uniqueValue: 'field6',
    feedback: [],
    task: [{ title: '现场供电' }, { title: '网络开通' }, { title: '物业配合' }, { title: '补发物料' }],
  },
  {
    type: FORM.checkup,
    title: '收工前安全检查',
    isRequire: 0,
    description: '<p>断电、清理现场、收回梯子和工具后再离开。</p>',
    uniqueValue: 'field7',
    feedback: {},
    isMustUploadPic: true,
  },
  { type: FORM.files, title: '附件', isRequire: 0, uniqueValue: 'field8', feedback: [] },
  {
    type: FORM.stars,
    title: '现场配合度',
    isRequire: 0,
    uniqueValue: 'field9',
    feedback: 0,
    task: [
      { score: 1, title: '', alias: '很差', tags: tags('无人对接', '无法进场') },
      { score: 2, title: '', alias: '较差', tags: tags('沟通困难', '等待过久') },
      { score: 3, title: '', alias: '一般', tags: tags('基本配合') },
      { score: 4, title: '', alias: '较好', tags: tags('响应及时', '条件齐备') },
      { score: 5, title: '', alias: '很好', tags: tags('响应及时', '条件齐备', '主动协助') },
    ],
  },
]

/**
 * As a function declaration it is hoisted, so `items` above can call it while the module loads; a
 * `const` would fail there.
 */
function tags(...titles: string[]) {
  return titles.map((title) => ({ title, seleted: false }))
}

/** The form of the daily log for a kind of work. */
export const logTemplate = (taskType: string): FormItem[] =>
  taskType === TASK.install ? [state, ...items] : items.filter((item) => !item.bindKey)
