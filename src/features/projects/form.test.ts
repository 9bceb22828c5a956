import { expect, test } from 'vitest'
import { FORM, type FormItem } from '@/api/records/form'
import type { TaskDetail } from '@/api/records/project'
import { deepClone } from '@/lib/clone'
import {
  addPhotos,
  changesOf,
  copyOf,
  cutOptions,
  feedbackOf,
  formOf,
  isUnchanged,
  itemsOf,
  layOver,
  shownForm,
  type Group,
} from './form'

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
  expect(copy.rightTaskItem.map(({ uniqueValue, bindKey }) => [uniqueValue, bindKey])).toEqual([
    ['field10', undefined],
    ['field11', 'field10'],
    ['field12', undefined],
  ])
  // Nothing of the answers comes along, not even the tags of a rating.
  const levels = [{ title: '好', score: 1, tags: [{ title: '响应及时', seleted: true }] }]
  const rated = {
    ...form[1]!,
    rightTaskItem: [item('field9', { type: FORM.stars, feedback: 1, task: levels })],
  }
  expect(copyOf(rated, form, '再交接', 'c').rightTaskItem[0]).toMatchObject({
    feedback: 0,
    task: [{ tags: [{ seleted: false }] }],
  })
  // What depends on another group goes on doing so.
  expect(copyOf(form[1]!, form, '再交接', 'b').rightTaskItem[0]!.bindKey).toBe('field1')
})

test('two people fill in one form: both find all answers, photos and copies', () => {
  const base = floor()
  const [one, other] = [deepClone(base), deepClone(base)]
  one[0]!.rightTaskItem[0]!.feedback = 1
  one[0]!.rightTaskItem[2]!.feedback = [photo('a')]
  one.push(copyOf(one[0]!, one, '二层', 'one'))
  one[2]!.rightTaskItem[0]!.feedback = 1
  other[0]!.rightTaskItem[2]!.feedback = [photo('b')]
  addPhotos(other, other[1]!, [photo('c')])
  other.push(copyOf(other[0]!, other, '三层', 'other'))

  const both = layOver(one, changesOf(base, other))
  expect(both.map(({ title, groupUniqueKey }) => [title, groupUniqueKey])).toEqual([
    ['一层', 'group1'],
    ['交接', 'group5'],
    ['二层', 'group6'],
    ['三层', 'group7'],
  ])
  expect(both[0]!.rightTaskItem.map(({ feedback }) => feedback)).toEqual([1, '', [photo('a'), photo('b')]])
  expect(both[1]!.rightTaskItem[1]).toMatchObject({ title: '现场照片', feedback: [photo('c')] })
  expect(both[1]!.rightTaskItem[0]!.isShow).toBe(true)
  const keys = itemsOf(both).map(({ uniqueValue }) => uniqueValue)
  expect(new Set(keys).size).toBe(keys.length)
})

test('changes that had arrived, though their answer got lost, are there once', () => {
  const base = floor()
  const mine = deepClone(base)
  mine[0]!.rightTaskItem[2]!.feedback = [photo('a', 'phone:/a.jpg')]
  addPhotos(mine, mine[1]!, [photo('c')])
  mine.push(copyOf(mine[0]!, mine, '二层', 'one'))
  const changes = changesOf(base, mine)
  const again = layOver(mine, changes)
  expect(again.map(({ title }) => title)).toEqual(['一层', '交接', '二层'])
  expect(again[0]!.rightTaskItem[2]!.feedback).toHaveLength(1)
  expect(again[1]!.rightTaskItem).toHaveLength(2)
  expect(isUnchanged(changesOf(mine, again))).toBe(true)
})

test('a photo taken in a copied group after that had arrived unheard is there', () => {
  const base = floor()
  const arrived = [...deepClone(base), copyOf(base[1]!, base, '再交接', 'one')]
  const mine = deepClone(arrived)
  addPhotos(mine, mine[2]!, [photo('a')])
  const again = layOver(arrived, changesOf(base, mine))
  expect(again[2]!.rightTaskItem.map(({ feedback }) => feedback)).toEqual(['', [photo('a')]])
})

test('a task that comes back has its lists whole, but for those that the server has', () => {
  const task = [{ title: '有线' }, { title: '无线' }]
  const asked = [
    item('field1', { type: FORM.select, feedback: ['有线'], task }),
    item('field2', { type: FORM.select, feedback: ['有线'], task, isDataList: true, urlData: '/ql/ways' }),
  ]
  const [form] = cutOptions([{ title: '', groupUniqueKey: 'group1', rightTaskItem: asked }])
  expect(form!.rightTaskItem.map((one) => one.task?.length)).toEqual([2, 1])
})

test('a removed photo and group stay away, whatever others have added', () => {
  const base = floor()
  base[0]!.rightTaskItem[2]!.feedback = [photo('a'), photo('b')]
  const mine = deepClone(base).slice(0, 1)
  mine[0]!.rightTaskItem[2]!.feedback = [photo('b')]
  const newest = deepClone(base)
  newest[0]!.rightTaskItem[2]!.feedback = [photo('a'), photo('b'), photo('c')]
  const form = layOver(newest, changesOf(base, mine))
  expect(form).toHaveLength(1)
  expect(form[0]!.rightTaskItem[2]!.feedback).toEqual([photo('b'), photo('c')])
})

test('a form is read with its answers apart or, in the old layout, within; 0 is an answer', () => {
  const number = item('field1', { type: FORM.number, minNum: 2, feedback: '' })
  const groups = [{ title: '', groupUniqueKey: 'group1', rightTaskItem: [number] }]
  const templateInfo = JSON.stringify(groups)
  const read = formOf({ isHistory: '0', templateInfo, feedbackInfo: '{"field1":0}' })
  expect(feedbackOf(read, '0')).toEqual({ field1: 0 })
  expect(feedbackOf(formOf({ isHistory: '0', templateInfo, feedbackInfo: '' }), '0')).toEqual({ field1: 2 })

  const bound = item('field2', { bindKey: 'field3', bindValue: '1' })
  const choice = item('field3', { type: FORM.single, feedback: '1' })
  const old = [{ title: '', groupUniqueKey: 'group1', rightTaskItem: [bound, choice] }]
  const answered = formOf({ isHistory: '1', templateInfo: '', feedbackInfo: JSON.stringify(old) })
  expect(answered[0]!.rightTaskItem[0]!.isShow).toBe(true)
})

test.each(['{"title":', '{}', '[{"title":"一层"}]'])(
  'where a form can’t be read, its pages say so: %s',
  (templateInfo) => {
    const task = { isHistory: '0', templateInfo, feedbackInfo: '' } as TaskDetail
    expect(shownForm(task)).toEqual({ groups: [], error: expect.stringContaining('无法读取') })
  },
)
