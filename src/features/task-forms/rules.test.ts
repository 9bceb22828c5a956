/*
 * Checks the form rules on small hand-made questions: when one counts as answered, which ones are
 * missing, and how choices show or hide others. Questions refer to each other through `bindKey`,
 * which holds another question's `uniqueValue`, and `bindOptionKey`, the values for which they are
 * visible. The functions change the questions in place, so the tests look at the same objects
 * before and after a call.
 */
import { expect, test } from 'vitest'
import { FORM, type FormItem } from '@/api/records/form'
import {
  answersOf,
  changeRadio,
  completionOf,
  isAnswered,
  isShown,
  missingOf,
  pathOfOptions,
  readItems,
  showStored,
  takeAnswers,
  titlesOf,
} from './rules'

/**
 * Gives each question its own `uniqueValue`; the rules look questions up by it, so equal ones
 * would be mixed up.
 */
let count = 0
const item = (more: Partial<FormItem> = {}): FormItem => ({
  type: FORM.text,
  title: '',
  uniqueValue: `field${++count}`,
  feedback: '',
  ...more,
})

const photo = { attachCode: 'c0de', url: '', name: 'a.jpg' }
// An empty number counts as answered, whereas 0 stars don't. A check passes with 1, but a 0 needs
// a description and, with `isMustUploadPic`, a file as well; '-1' is no result at all.
test.each<[boolean, Partial<FormItem>]>([
  [false, { type: FORM.text, feedback: '' }],
  [true, { type: FORM.text, feedback: '0' }],
  [false, { type: FORM.pictures, feedback: [] }],
  [true, { type: FORM.single, feedback: 1 }],
  [false, { type: FORM.stars, feedback: 0 }],
  [true, { type: FORM.number, feedback: null }],
  [false, { type: FORM.place, feedback: [] }],
  [true, { type: FORM.place, feedback: { address: '星湖街' } }],
  [false, { type: FORM.checkup, feedback: {} }],
  [false, { type: FORM.checkup, feedback: { qualified: '-1', fileList: [photo] } }],
  [true, { type: FORM.checkup, feedback: { qualified: '1' } }],
  [false, { type: FORM.checkup, feedback: { qualified: 0, feedback: '' } }],
  [true, { type: FORM.checkup, feedback: { qualified: 0, feedback: '有裂缝' } }],
  [false, { type: FORM.checkup, feedback: { qualified: 0, feedback: '有裂缝' }, isMustUploadPic: true }],
  [
    true,
    {
      type: FORM.checkup,
      feedback: { qualified: '0', feedback: '有裂缝', fileList: [photo] },
      isMustUploadPic: true,
    },
  ],
])('answered is %s for %j', (answered, given) => {
  expect(isAnswered(item(given))).toBe(answered)
})

test('only what must be answered and shows counts for completion', () => {
  const one = item({ isRequire: 1, feedback: '好' })
  const hidden = item({ isRequire: 1, bindKey: one.uniqueValue, isShow: false })
  const items = [one, item({ isRequire: 1 }), item({ isRequire: 1 }), item(), hidden]
  // Three questions are required and visible, one of them answered: 1 / 3 gives 33.33. The bound
  // one joins them once `isShow` is true, which makes it 1 / 4.
  expect([missingOf(items).length, completionOf(items)]).toEqual([2, 33.33])
  hidden.isShow = true
  expect([missingOf(items).length, completionOf(items)]).toEqual([3, 25])
  // Without required questions a form is complete, but one without any questions stays at 0.
  expect([completionOf([item()]), completionOf([])]).toEqual([100, 0])
})

test('whoever designed a form may have written its rules as texts', () => {
  // `tidy` turns '1', true and 1 into 1 and the other three into 0, and `requiredOf` compares with
  // the number 1.
  const form = ['1', true, 1, '0', false, null].map((isRequire) => ({ ...item(), isRequire }))
  expect(missingOf(readItems(JSON.stringify(form)))).toHaveLength(3)
})

test('who says that something failed has to say what, also where he needn’t have answered', () => {
  // `isRequire` is missing, so only a failed result makes this question required; then the missing
  // file keeps it unanswered.
  const check = item({ type: FORM.checkup, isMustUploadPic: true, feedback: {} })
  expect(missingOf([check])).toEqual([])
  check.feedback = { qualified: 0, feedback: '梯子未收回' }
  expect(missingOf([check])).toEqual([check])
  check.feedback = { qualified: 1 }
  expect(missingOf([check])).toEqual([])
})

test('what a choice hides loses its answer, and takes along what depends on it', () => {
  const state = item({ type: FORM.single, task: [{ title: '施工中' }, { title: '暂停' }] })
  // The options of `state` have no id, so their values are index plus one: 2 is the second. Keys
  // and answers are compared as texts, hence '2' matches 2.
  const reason = item({
    type: FORM.single,
    bindKey: state.uniqueValue,
    bindOptionKey: ['2'],
    task: [{ id: 7, title: '缺料' }],
  })
  // A key that is a text instead of a list is searched for the answer, and '7' contains "7".
  const parts = item({ type: FORM.multiple, feedback: [], bindKey: reason.uniqueValue, bindOptionKey: '7' })
  const items = [state, reason, parts]
  // `changeRadio` only updates the dependent questions, so the choice itself must be stored
  // separately.
  const choose = (choice: FormItem, value: number) => {
    choice.feedback = value
    changeRadio(items, { value, title: choice.uniqueValue })
  }
  choose(state, 2)
  choose(reason, 7)
  parts.feedback = ['线缆']
  expect(items.map(isShown)).toEqual([true, true, true])

  // Hiding `reason` empties it, and since it is a single choice that was there, `changeRadio`
  // calls itself with an empty value, which hides `parts`.
  choose(state, 1)
  expect(items.map(isShown)).toEqual([true, false, false])
  expect(answersOf(items)).toEqual({
    [state.uniqueValue]: 1,
    [reason.uniqueValue]: '',
    [parts.uniqueValue]: [],
  })
  // `reason` comes back without its answer, so nothing calls for `parts` yet.
  choose(state, 2)
  expect(items.map(isShown)).toEqual([true, true, false])
})

test('a stored record shows what its answers call for', () => {
  const one = item({ type: FORM.single, feedback: 2 })
  const many = item({ type: FORM.multiple, feedback: ['供电'] })
  const items = [
    one,
    many,
    item({ bindKey: one.uniqueValue, bindOptionKey: [2] }),
    item({ bindKey: one.uniqueValue, bindOptionKey: [1] }),
    item({ bindKey: many.uniqueValue, bindOptionKey: ['供电'] }),
    item({ bindKey: 'gone', bindOptionKey: [1], isShow: true }),
  ]
  // The answer to `many` is a list, which never matches a list of keys. A `bindKey` without a
  // question counts as an empty answer and overrides the stored `isShow`.
  showStored(items)
  expect(items.map(isShown)).toEqual([true, true, true, false, false, false])
})

test('answers move to a newer version of their form as far as it asks the same', () => {
  const state = item({ type: FORM.single, task: [{ id: 1, title: '完' }] })
  const bound = item({ bindKey: state.uniqueValue, bindOptionKey: [1], isShow: false })
  const text = item()
  const form = JSON.stringify([state, bound, text, item({ type: FORM.pictures, feedback: '' })])
  const before = readItems(form)
  Object.assign(before[0]!, { feedback: 1 })
  Object.assign(before[1]!, { feedback: '原因', isShow: true })
  Object.assign(before[2]!, { feedback: '内容' })

  // Parsing again gives objects that `before` doesn't share. The third question changes its kind,
  // so its old text must not be taken over.
  const now = readItems(form)
  now[2]!.type = FORM.files
  now[2]!.feedback = []
  // All answers are copied before the choices are applied; the copied 1 then shows the bound
  // question, which keeps its text.
  takeAnswers(now, before)
  expect(now.map(({ feedback }) => feedback)).toEqual([1, '原因', [], []])
  expect(now.map(isShown)).toEqual([true, true, true, true])
})

test('select lists store titles, and take their options only from the own server', () => {
  const item = { type: '10', title: '', uniqueValue: 'a', feedback: '硬盘' }
  expect(readItems(JSON.stringify([item]))[0]!.feedback).toEqual(['硬盘'])
  expect([titlesOf(''), titlesOf('硬盘'), titlesOf(['硬盘', '天线'])]).toEqual([
    [],
    ['硬盘'],
    ['硬盘', '天线'],
  ])
  // Each slash must be followed by letters, digits, underscores or hyphens, so a double slash,
  // dots or a leading scheme give undefined.
  expect(
    ['/ql/getLogisticsComponents', '//evil.example/x', '/../user', 'https://evil.example'].map((urlData) =>
      pathOfOptions({ urlData, isDataList: true }),
    ),
  ).toEqual(['/ql/getLogisticsComponents', undefined, undefined, undefined])
})
