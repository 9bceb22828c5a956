/*
 * Checks the three-way merge of a user's changes with the server's state, and the question whether
 * something sent has arrived. The tables list the state before, the user's, the server's and the
 * expected result. A helper runs the merge on copies and records which conflicts the rules were
 * told of, so a row checks the outcome and the reports together. One test works on live reactive
 * objects instead, because there the identity of the parts matters.
 */
import { reactive } from 'vue'
import { describe, expect, it, test } from 'vitest'
import { deepClone } from './clone'
import { holds, merge, type MergeRules } from './merge'

/**
 * The code is what identifies a photo: two with the same code are equal whatever their other
 * fields, and one without a code goes by its `path`.
 */
const photo = (attachCode: string, more = {}) => ({ attachCode, ...more })
const [one, two, three] = [photo('1'), photo('2'), photo('3')]

/** Lays copies over each other, and notes what the rules hear. */
function merged(was: unknown, mine: unknown, theirs: unknown, rules: MergeRules = {}) {
  // The rows use the same photo objects in several states, while `merge` changes `mine` in place
  // and its states may not share objects: hence the copies. A conflict in a field is noted as
  // field and other value, a part kept in spite of a deletion as the part alone.
  const heard: unknown[] = []
  const result = merge(deepClone(was), deepClone(mine), deepClone(theirs), {
    both: (_owner, field, other) => void heard.push([field, other]),
    kept: (part) => void heard.push(part),
    ...rules,
  })
  return { result, heard }
}

// Lists follow the server's order, with the user's own new parts behind: [1, 2] and [1, 3], both
// from [1], give [1, 3, 2].
describe('what only one has changed holds', () => {
  test.each([
    [
      { a: '', b: '' },
      { a: '1', b: '' },
      { a: '', b: '2' },
      { a: '1', b: '2' },
    ],
    [{ a: '1' }, { a: '2' }, { a: '2' }, { a: '2' }],
    [{}, { a: '1' }, { b: '2' }, { a: '1', b: '2' }],
    [{ a: '1', b: '1' }, { b: '1' }, { a: '1', b: '2' }, { b: '2' }],
    [{ a: '1', b: '1' }, { a: '1', b: '2' }, { b: '1' }, { b: '2' }],
    // Photos join; what is taken away stays away.
    [[one], [one, two], [one, three], [one, three, two]],
    [[one], [], [one, three], [three]],
    [[one, two], [two], [one], []],
    // Several choices, too.
    [['a'], ['a', 'b'], ['c'], ['c', 'b']],
    [[{ id: 1, a: '' }], [{ id: 1, a: '' }], [], []],
    [
      [{ id: 1, a: '', b: '' }, { id: 2 }],
      [{ id: 1, a: '1', b: '' }, { id: 2 }, { id: 4 }],
      [{ id: 3 }, { id: 1, a: '', b: '2' }],
      [{ id: 3 }, { id: 1, a: '1', b: '2' }, { id: 4 }],
    ],
    // Without keys the places count.
    [
      [{ a: '' }, { a: '' }],
      [{ a: '1' }, { a: '' }],
      [{ a: '' }, { a: '2' }],
      [{ a: '1' }, { a: '2' }],
    ],
    // What both have added is as it was while it is empty.
    [[], [{ id: 1, a: '', b: '3' }], [{ id: 1, a: '2', b: '' }], [{ id: 1, a: '2', b: '3' }]],
    [{ files: [one] }, { files: [photo('1', { path: 'phone:/1' })] }, { files: [] }, { files: [] }],
  ])('%j, %j over %j: %j', (was, mine, theirs, result) => {
    // The empty `heard` matters as much as the result: a change by one side alone must not be
    // reported as a conflict.
    expect(merged(was, mine, theirs)).toEqual({ result, heard: [] })
  })
})

// The user's own value stays and the other is reported; a part that one side deleted and the other
// changed comes back. In the row with `[{}]` the parts have no keys and the lists have 1, 2 and 0
// of them, so places can't match them either, and the list is in conflict as a whole.
describe('where both have changed the same, somebody hears it', () => {
  test.each<[unknown, unknown, unknown, unknown, unknown, MergeRules?]>([
    [{ a: '' }, { a: '1' }, { a: '2' }, { a: '1' }, ['a', '2']],
    [[{ id: 1, a: '' }], [], [{ id: 1, a: '2' }], [{ id: 1, a: '2' }], { id: 1, a: '2' }],
    [[{ id: 1, a: '' }], [{ id: 1, a: '2' }], [], [{ id: 1, a: '2' }], { id: 1, a: '2' }],
    [{ a: '1' }, {}, { a: '2' }, { a: '2' }, '2'],
    [{ a: [{}] }, { a: [{}, { b: 1 }] }, { a: [] }, { a: [{}, { b: 1 }] }, ['a', []]],
    // One value, though it is a list; and two files in one place aren't mixed.
    [{ a: ['x'] }, { a: ['y'] }, { a: ['z'] }, { a: ['y'] }, ['a', ['z']], { isWhole: () => true }],
    [{ a: one }, { a: two }, { a: three }, { a: two }, ['a', three]],
    // A verdict goes with its reason, while the photos join.
    [
      { files: [] },
      { passed: true, files: [one] },
      { passed: false, why: '2', files: [two] },
      { passed: true, files: [two, one] },
      ['passed', false],
      { together: (record) => ('passed' in record ? ['passed', 'why'] : undefined) },
    ],
  ])('%j, %j over %j: %j', (was, mine, theirs, result, told, rules) => {
    // Exactly one report is expected, so the verdict and its reason together count as one
    // conflict, and the joined files as none.
    expect(merged(was, mine, theirs, rules)).toEqual({ result, heard: [told] })
  })
})

// Whole lines are compared, so "1台" is added although "共11台" contains it. A line deleted by one
// side goes, even if the other still has it.
test.each([
  ['共11台', '共11台\n送到东门', '共11台\n1台', '共11台\n送到东门\n1台'],
  ['甲\n乙', '甲\n乙\n丙', '乙', '乙\n丙'],
  ['甲', '乙', '甲', '乙'],
  ['甲', '甲', '丙', '丙'],
])('of a text whose lines stand for themselves, those of both are there: %j, %j over %j', (...texts) => {
  const [was, mine, theirs, remark] = texts
  const rules = { hasLines: () => true }
  expect(merged({ remark: was }, { remark: mine }, { remark: theirs }, rules)).toEqual({
    result: { remark },
    heard: [],
  })
})

it('leaves a photo on its way, and the question that holds it, where somebody writes to them', () => {
  const form = reactive([{ id: 1, text: '', files: [] as object[] }])
  const question = form[0]!
  const onItsWay = reactive(photo('', { path: 'phone:/new' }))
  // The photo has no code yet, so the merge knows it by its path and puts it behind the one from
  // the server.
  question.files = [onItsWay]
  const was = [{ id: 1, text: '', files: [] }]
  const result = merge(was, form, [{ id: 1, text: '同事', files: [one] }] as never)
  // The upload ends after the merge and writes through its old reference. Had the merge put a copy
  // into the list, the question would still show a photo without a code.
  onItsWay.attachCode = '2'
  expect(result).toBe(form)
  expect(question).toMatchObject({ text: '同事', files: [one, two] })
})

// A field that equals what was sent has arrived, and one that is still as before is a miss; one
// miss is enough for a no. The "2" in the second row is neither, so it counts as a later change.
test.each([
  ['it arrived', { a: '1', b: '1' }, true],
  ['it arrived, and somebody corrected a part', { a: '1', b: '2' }, true],
  ['it never arrived', { a: '', b: '' }, false],
  ['it never arrived, and somebody wrote the same in one place', { a: '1', b: '' }, false],
])('tells whether a state has what went out: %s', (_, theirs, arrived) => {
  expect(holds({ a: '', b: '' }, { a: '1', b: '1' }, theirs)).toBe(arrived)
})

it('knows a part of one’s own, whatever others have written in it', () => {
  const sent = [{ id: 'mine', title: '二层', a: '' }]
  // The parts are matched by `id`. The colleague's text doesn't hide that the part is there, while
  // in the next line an equal title under another `id` is somebody else's part, and the sent one
  // is missing.
  expect(holds([], sent, [{ id: 'mine', title: '二层', a: '同事' }])).toBe(true)
  expect(holds([], sent, [{ id: 'theirs', title: '二层', a: '' }])).toBe(false)
})
