/*
 * Supplies sample forms and the options that a form fetches separately. vehicleForm builds the
 * questions and fills in their defaults; its list of fitted parts has no options of its own but
 * names a path, which the handler here looks up in LISTS. The path in the form and the key in
 * LISTS must therefore stay the same apart from the leading slash.
 */
import { commomUrl } from '../../../src/api/sop'
import { FORM, type FormAnswer, type FormItem, type FormKind } from '../../../src/api/records/form'
import { on, refuse } from '../../on'

/** The options of select lists that aren't part of a form, by their path. */
const LISTS: Record<string, string[]> = {
  'ql/getLogisticsComponents': [
    '车载录像主机 8 路',
    '车载录像主机 4 路',
    'DMS 驾驶员监测摄像机',
    'ADAS 前向辅助摄像机',
    '倒车影像摄像机',
    'GNSS 定位天线（磁吸式，5 米延长线）',
    '紧急报警按钮',
    '7 寸显示屏',
    '车规级固态硬盘 1TB',
    'SD 卡 256GB',
    '车载保险丝盒',
  ],
}

on(commomUrl, ({ data, tail }) => {
  const titles = LISTS[tail.replace(/^\/+/, '')] ?? refuse('没有可选的内容')
  // An empty keyword matches every title, so a request without one gets the full list.
  const keyword = (data.keyword ?? '').trim().toLowerCase()
  // Ids are given before filtering, so an option keeps its id in every search: "sd" finds only the
  // memory card, still with id "10".
  return titles
    .map((title, index) => ({ id: String(index + 1), title }))
    .filter(({ title }) => title.toLowerCase().includes(keyword))
})

/**
 * Kinds without an entry start with an empty text. The arrays and the object are shared by all
 * forms, so an answer must replace them and not change them in place.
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

/** A form for a vehicle with every kind of question. */
export function vehicleForm(frame = ''): FormItem[] {
  // The position of a question matters: the photos of old damage are bound to `field5`, the fifth
  // question, and to its option "2", which is 有. Inserting a question before it requires a new
  // bindKey.
  const items: (Partial<FormItem> & { type: FormKind; title: string })[] = [
    {
      type: FORM.text,
      title: '车架号',
      isRequire: 1,
      feedback: frame,
      description: '<p>17 位字母或数字，在<strong>前挡风玻璃左下角</strong>或行驶证上。</p>',
    },
    {
      type: FORM.select,
      title: '车辆类型',
      isRequire: 1,
      task: options('渣土车', '混凝土搅拌车', '危化品运输车', '公交车'),
    },
    {
      type: FORM.selectMany,
      title: '已装配件',
      isRequire: 1,
      isDataList: true,
      task: [],
      urlData: '/ql/getLogisticsComponents',
    },
    { type: FORM.number, title: '表显里程（公里）', isInteger: 1, minNum: 0, maxNum: 999_999 },
    { type: FORM.single, title: '车辆外观是否有旧伤', isRequire: 1, task: options('没有', '有') },
    { type: FORM.pictures, title: '旧伤照片', isRequire: 1, bindKey: 'field5', bindOptionKey: ['2'] },
    { type: FORM.multiple, title: '随车证件', task: options('行驶证', '道路运输证', '保险单') },
    { type: FORM.date, title: '年检到期日' },
    { type: FORM.place, title: '停放位置' },
    { type: FORM.checkup, title: '电瓶电压', isMustUploadPic: true },
    {
      type: FORM.stars,
      title: '司机配合程度',
      task: ['不配合', '一般', '配合', '很配合', '非常配合'].map((alias, index) => ({
        title: alias,
        alias,
        score: index + 1,
        tags: (index < 2 ? ['不在现场', '赶时间'] : ['协助挪车', '提供资料']).map((title) => ({
          title,
          seleted: false,
        })),
      })),
    },
    { type: FORM.files, title: '车队授权书' },
  ]
  // The item is spread last so that its own values win over the defaults, such as the given frame
  // number or a bindKey.
  return items.map((item, index) => ({
    feedback: EMPTY[item.type] ?? '',
    uniqueValue: `field${index + 1}`,
    bindKey: '',
    ...item,
  }))
}

const options = (...titles: string[]) => titles.map((title, index) => ({ id: String(index + 1), title }))
