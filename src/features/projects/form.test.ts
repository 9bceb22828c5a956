/*
 * Pins down how task forms are copied, merged, cut and read. A form is a list of groups whose
 * items carry a key in `uniqueValue`, and `bindKey` makes one item depend on the answer to
 * another. `floor` builds a fresh small form for the copy and merge tests. `together` clones such
 * a form for two people, lets each edit his clone, then settles, merges and settles again, and
 * returns the joined form with the messages raised on the way.
 */
import { expect, test } from 'vitest'
import { FORM, type FormItem } from '@/api/records/form'
import type { TaskDetail } from '@/api/records/project'
import { deepClone } from '@/lib/clone'
import { merge } from '@/lib/merge'
import {
  addPhotos,
  copyOf,
  cutOptions,
  feedbackOf,
  formOf,
  GROUPS,
  itemsOf,
  settle,
  shownForm,
  type Group,
} from './form'

/**
 * The title equals the key, so a message that names a question by its title shows the key given
 * here.
 */
const item = (uniqueValue: string, more: Partial<FormItem> = {}): FormItem => ({
  type: FORM.text,
  title: uniqueValue,
  uniqueValue,
  feedback: '',
  ...more,
})
const photo = (attachCode: string, path?: string) => ({
  attachCode,
  url: '',
  name: 'a.jpg',
  ...(path && { path }),
})
/**
 * field2 and field9 both wait for option 1 of field1, one from within its group and one from
 * outside. The gaps in the numbers show whether a new number follows the highest or the count.
 */
const floor = (): Group[] => [
  {
    title: '一层',
    groupUniqueKey: 'group1',
    rightTaskItem: [
      item('field1', { type: FORM.single, task: [{ id: 1, title: '有' }] }),
      item('field2', { bindKey: 'field1', bindOptionKey: [1] }),
      item('field3', { type: FORM.pictures, feedback: [], isPicture: true }),
    ],
  },
  {
    title: '交接',
    groupUniqueKey: 'group5',
    rightTaskItem: [item('field9', { bindKey: 'field1', bindOptionKey: [1] })],
  },
]

test('a copied group has numbers of its own, and its questions depend on each other as before', () => {
  const form = floor()
  const copy = copyOf(form[0]!, form, '二层', 'a')
  expect(copy).toMatchObject({ groupUniqueKey: 'group6', title: '二层', newCreate: true })
  // The highest key was field9, so the copy starts at field10. Its second question must point to
  // field10, or it would follow the answer of the group it was copied from.
  expect(copy.rightTaskItem.map(({ uniqueValue, bindKey }) => [uniqueValue, bindKey])).toEqual([
    ['field10', undefined],
    ['field11', 'field10'],
    ['field12', undefined],
  ])
  // The copy contains no answers, not even the chosen tags of a rating.
  const levels = [{ title: '好', score: 1, tags: [{ title: '响应及时', seleted: true }] }]
  const rated = {
    ...form[1]!,
    rightTaskItem: [item('field9', { type: FORM.stars, feedback: 1, task: levels })],
  }
  expect(copyOf(rated, form, '再交接', 'c').rightTaskItem[0]).toMatchObject({
    feedback: 0,
    task: [{ tags: [{ seleted: false }] }],
  })
  // A question that depends on another group still does in the copy, and is shown if that group has the right answer.
  form[0]!.rightTaskItem[0]!.feedback = 1
  const [bound] = copyOf(form[1]!, form, '再交接', 'b').rightTaskItem
  expect(bound).toMatchObject({ bindKey: 'field1', isShow: true })
})

/** The form of the second of two people, after his changes were merged with what the first has saved. */
function together(
  base: Group[],
  saved: (form: Group[]) => void,
  mine: (form: Group[]) => void,
): { form: Group[]; heard: (string | void)[] } {
  // Each person edits a clone of his own, because the merge compares both with the base as it was
  // before either began.
  const [theirs, form] = [deepClone(base), deepClone(base)]
  saved(theirs)
  mine(form)
  const heard: (string | void)[] = []
  for (const state of [base, theirs]) settle(state, state)
  const joined = merge(base, form, theirs, {
    ...GROUPS,
    // The wrappers record what the handlers return, while `void` gives the merge undefined. Empty
    // returns are filtered out at the end, so `heard` has only real messages.
    both: (...heardOf) => void heard.push(GROUPS.both(...heardOf)),
    kept: (...heardOf) => void heard.push(GROUPS.kept(...heardOf)),
  })
  settle(joined, theirs)
  return { form: joined, heard: heard.filter(Boolean) }
}
const answersIn = (group: Group) => group.rightTaskItem.map(({ feedback }) => feedback)

test('two people fill in one form: both find all answers, photos and copies', () => {
  const { form, heard } = together(
    floor(),
    (theirs) => {
      theirs[0]!.rightTaskItem[0]!.feedback = 1
      theirs[0]!.rightTaskItem[2]!.feedback = [photo('a')]
      addPhotos(theirs[1]!, [photo('d')])
      theirs.push(copyOf(theirs[0]!, theirs, '二层', 'one'))
      theirs[2]!.rightTaskItem[0]!.feedback = 1
    },
    (mine) => {
      mine[0]!.rightTaskItem[2]!.feedback = [photo('b')]
      addPhotos(mine[1]!, [photo('c')])
      // Both copies are made from forms whose highest group is group5, so both start as group6.
      // The saved one keeps that number, and mine has to become group7 instead of being taken for
      // the same floor.
      mine.push(copyOf(mine[0]!, mine, '三层', 'other'))
    },
  )
  // Additions on both sides are no conflict, so nobody is told anything.
  expect(heard).toEqual([])
  expect(form.map(({ title, groupUniqueKey }) => [title, groupUniqueKey])).toEqual([
    ['一层', 'group1'],
    ['交接', 'group5'],
    ['二层', 'group6'],
    ['三层', 'group7'],
  ])
  expect(answersIn(form[0]!)).toEqual([1, '', [photo('a'), photo('b')]])
  // This group had no picture question; each side got one through `addPhotos`. The merge must end
  // with one such question holding both photos, the saved one first.
  expect(answersIn(form[1]!)).toEqual(['', [photo('d'), photo('c')]])
  // Only the colleague answered field1, so this question shows up in my form through his answer,
  // once the forms are joined.
  expect(form[1]!.rightTaskItem[0]!.isShow).toBe(true)
  const [choice, bound] = form[3]!.rightTaskItem
  // Renumbering my copy must carry its inner binding along, or the question would depend on a
  // floor that isn't its own.
  expect(bound!.bindKey).toBe(choice!.uniqueValue)
  const keys = itemsOf(form).map(({ uniqueValue }) => uniqueValue)
  expect(new Set(keys).size).toBe(keys.length)
})

test('what stands on a floor that a colleague has deleted stays on that floor', () => {
  const base = floor()
  base.push(copyOf(base[0]!, base, '六层', 'six'))
  const { form, heard } = together(
    base,
    (theirs) => {
      theirs.pop()
      // With group6 gone, the cellar gets that number again. The number alone would therefore put
      // my answer for 六层 into the cellar.
      theirs.push(copyOf(theirs[0]!, theirs, '地下室', 'cellar'))
    },
    (mine) => (mine[2]!.rightTaskItem[1]!.feedback = '吊顶安装 8 台'),
  )
  expect(form.slice(2).map((group) => [group.title, answersIn(group)[1]])).toEqual([
    ['地下室', ''],
    ['六层', '吊顶安装 8 台'],
  ])
  expect(heard).toEqual([expect.stringContaining('同事删除了“六层”')])
})

test('a floor that a colleague has filled in isn’t deleted unseen, and one choice has one answer', () => {
  const base = floor()
  const ways = ['门店宽带', '4G 路由', '有线专网']
  const task = ways.map((title) => ({ title }))
  base[1]!.rightTaskItem.push(item('接入方式', { type: FORM.select, feedback: [ways[0]!], task }))
  base.push(copyOf(base[0]!, base, '三层', 'three'))
  const { form, heard } = together(
    base,
    (theirs) => {
      theirs[1]!.rightTaskItem[1]!.feedback = [ways[1]!]
      theirs[2]!.rightTaskItem[2]!.feedback = [photo('a')]
    },
    (mine) => {
      mine[1]!.rightTaskItem[1]!.feedback = [ways[2]!]
      mine.pop()
    },
  )
  // Unlike photos, the two choices aren't put together: mine stays, and the colleague's is
  // reported in the message.
  expect([form[1]!.rightTaskItem[1]!.feedback, answersIn(form[2]!)[2]]).toEqual([[ways[2]], [photo('a')]])
  expect(heard).toEqual([
    '接入方式：同事填的是“4G 路由”',
    expect.stringContaining('同事填写了您删除的“三层”'),
  ])
})

test('a task that comes back has its lists whole, but for those that the server has', () => {
  const task = [{ title: '有线' }, { title: '无线' }]
  const asked = [
    item('field1', { type: FORM.select, feedback: ['有线'], task }),
    item('field2', { type: FORM.select, feedback: ['有线'], task, isDataList: true, urlData: '/ql/ways' }),
  ]
  const [form] = cutOptions([{ title: '', groupUniqueKey: 'group1', rightTaskItem: asked }])
  // Both questions start with two options and one answer. Only the one marked `isDataList` is cut,
  // to a single option.
  expect(form!.rightTaskItem.map((one) => one.task?.length)).toEqual([2, 1])
})

test('a form is read with its answers apart or, in the old layout, within; 0 is an answer', () => {
  const number = item('field1', { type: FORM.number, minNum: 2, feedback: '' })
  const groups = [{ title: '', groupUniqueKey: 'group1', rightTaskItem: [number] }]
  const templateInfo = JSON.stringify(groups)
  // In this layout the answers are an object by question key. The 0 must survive although it is
  // falsy and below `minNum`; without any stored answer, the next check gets the minimum, 2.
  const read = formOf({ isHistory: '0', templateInfo, feedbackInfo: '{"field1":0}' })
  expect(feedbackOf(read, '0')).toEqual({ field1: 0 })
  expect(feedbackOf(formOf({ isHistory: '0', templateInfo, feedbackInfo: '' }), '0')).toEqual({ field1: 2 })

  // The bound question stands before the one it depends on, so its visibility can't be settled in
  // a single pass that hasn't yet seen the later answer.
  const bound = item('field2', { bindKey: 'field3', bindValue: '1' })
  const choice = item('field3', { type: FORM.single, feedback: '1' })
  const old = [{ title: '', groupUniqueKey: 'group1', rightTaskItem: [bound, choice] }]
  const answered = formOf({ isHistory: '1', templateInfo: '', feedbackInfo: JSON.stringify(old) })
  expect(answered[0]!.rightTaskItem[0]!.isShow).toBe(true)
})

// Three ways to fail: broken JSON, an object in place of the list, and a group without its items.
// The last two parse well, so catching syntax errors alone wouldn't do.
test.each(['{"title":', '{}', '[{"title":"一层"}]'])(
  'where a form can’t be read, its pages say so: %s',
  (templateInfo) => {
    const task = { isHistory: '0', templateInfo, feedbackInfo: '' } as TaskDetail
    expect(shownForm(task)).toEqual({ groups: [], error: expect.stringContaining('无法读取') })
  },
)
