/** The forms of projects' tasks. */
import { FORM, type FormAnswer, type FormItem, type FormKind } from '../../../src/api/records/form'
import type { Group } from './model'

/**
 * The answer that a question has before anyone fills it in. Kinds that are missing here, such as
 * text and single choice, start with ''. All forms share these arrays and the object, so an answer
 * must be replaced as a whole: a push into one would show up in every question of that kind.
 */
const EMPTY: Partial<Record<FormKind, FormAnswer>> = {
  [FORM.pictures]: [],
  [FORM.multiple]: [],
  [FORM.files]: [],
  [FORM.selectMany]: [],
  [FORM.place]: [],
  [FORM.stars]: 0,
  [FORM.checkup]: {},
  [FORM.number]: null,
}

/**
 * The remaining fields get defaults in form(), and whatever is given here overrides them.
 */
type Question = Partial<FormItem> & { type: FormKind; title: string }

/** Creates a form, whose groups and questions get keys in their order. */
function form(...groups: [title: string, questions: Question[]][]): Group[] {
  // Runs on across the groups, so a bindKey can point to a question in another group. In
  // `everything` the first group takes field1 to field6 and the second starts at field7. A
  // question inserted in front of others shifts their keys, and each bindKey that names them must
  // follow.
  let count = 0
  return groups.map(([title, questions], index) => ({
    title,
    groupUniqueKey: `group${index + 1}`,
    rightTaskItem: questions.map((question) => ({
      feedback: EMPTY[question.type] ?? '',
      isRequire: 0,
      description: '',
      bindKey: '',
      uniqueValue: `field${++count}`,
      ...question,
    })),
  }))
}

/**
 * Ids are the positions as strings, starting at '1'. Conditions refer to them: in `survey`, '没有'
 * is the second option, so bindOptionKey ['2'] ties the cabinet question to that choice. Changing
 * the order of titles changes what such a condition means.
 */
const options = (...titles: string[]) => titles.map((title, index) => ({ id: String(index + 1), title }))

/** A survey, with one group for each floor. */
export const survey = (): Group[] =>
  form([
    '一层',
    [
      { type: FORM.text, title: '楼层用途', isRequire: 1 },
      { type: FORM.single, title: '弱电间', isRequire: 1, task: options('有', '没有') },
      {
        type: FORM.text,
        title: '机柜安装位置',
        isRequire: 1,
        bindKey: 'field2',
        bindOptionKey: ['2'],
        isShow: false,
        description: '<p>没有弱电间时，写明与店长商定的位置。</p>',
      },
      { type: FORM.number, title: '出入口数量', isInteger: 1, minNum: 1, maxNum: 20 },
      { type: FORM.pictures, title: '现场照片', isRequire: 1, isPicture: true },
    ],
  ])

/**
 * The position matters: `check` requires no picture for CHECKS[4], the cleaning of the site. Add
 * new entries at the end, or adapt that index.
 */
const CHECKS = ['支架牢固，无松动', '线缆穿管并贴标签', '画面清晰，无遮挡', '机柜接地', '现场清理干净']

/**
 * One question for each entry of CHECKS. All five are required, the first four with a picture.
 */
export const check = (): Group[] =>
  form([
    '现场质检',
    CHECKS.map((title) => ({
      type: FORM.checkup,
      title,
      isRequire: 1,
      isMustUploadPic: title !== CHECKS[4],
    })),
  ])

/** Every kind of question; some depend on a choice in another group. */
export const everything = (): Group[] =>
  form(
    [
      '设备安装',
      [
        { type: FORM.single, title: '是否需要高空作业', isRequire: 1, task: options('需要', '不需要') },
        { type: FORM.text, title: '施工说明', isRequire: 1 },
        { type: FORM.pictures, title: '安装后全景', isRequire: 1 },
        { type: FORM.multiple, title: '使用的工具', task: options('人字梯', '升降平台', '冲击钻', '熔接机') },
        { type: FORM.date, title: '完成安装的时间', isRequire: 1 },
        { type: FORM.files, title: '点位图' },
      ],
    ],
    [
      '调试与交接',
      [
        { type: FORM.checkup, title: '录像回放正常', isRequire: 1, isMustUploadPic: true },
        {
          type: FORM.select,
          title: '接入方式',
          isRequire: 1,
          task: options('有线专网', '门店宽带', '4G 路由'),
        },
        { type: FORM.selectMany, title: '更换的配件', task: options('电源', '网线', '支架', '硬盘') },
        { type: FORM.number, title: '接入通道数', isInteger: 1, minNum: 0, maxNum: 64 },
        { type: FORM.place, title: '主机位置' },
        {
          type: FORM.stars,
          title: '门店配合程度',
          task: ['不配合', '一般', '配合', '很配合', '非常配合'].map((alias, index) => ({
            title: alias,
            alias,
            score: index + 1,
            tags: (index < 2 ? ['无人对接', '等待过久'] : ['响应及时', '主动协助']).map((title) => ({
              title,
              seleted: false,
            })),
          })),
        },
        {
          type: FORM.pictures,
          title: '高空作业防护照片',
          isRequire: 1,
          bindKey: 'field1',
          bindOptionKey: ['1'],
          isShow: false,
        },
      ],
    ],
  )

/** A form of the old layout, where a question is visible for exactly one value. */
export const old = (): Group[] =>
  form([
    '点位复核',
    [
      { type: FORM.single, title: '点位是否变更', isRequire: 1, task: options('有变更', '无变更') },
      { type: FORM.text, title: '变更内容', isRequire: 1, bindKey: 'field1', bindValue: '1', isShow: false },
      { type: FORM.pictures, title: '点位照片' },
    ],
  ])

/**
 * Only the first question is required, so one text is enough to complete it.
 */
export const short = (title: string): Group[] =>
  form([
    title,
    [
      { type: FORM.text, title: '完成情况', isRequire: 1 },
      { type: FORM.files, title: '相关资料' },
      { type: FORM.pictures, title: '现场照片' },
    ],
  ])
