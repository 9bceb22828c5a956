/*
 * Checks the pure rules for approving a person and for showing departments, using small handmade
 * roles and trees. The approval cases pass through `rolesOf` first, because `refusalOf` judges the
 * chosen roles and not their ids.
 */
import { expect, it } from 'vitest'
import { needsLetter, refusalOf, rolesOf, wayTo, type Given } from './approval'
import { rowsOf } from './departments'

const role = (id: string, roleDistribute: string, roleCnName = id) => ({ id, roleCnName, roleDistribute })
/**
 * The order matters: "b" is preselected as the second role. "a" needs a letter because of its
 * name, and "c" is refused because of its "3".
 */
const ROLES = [role('a', '0', '服务委托方管理员'), role('b', '1'), role('c', '3')]
/**
 * Complete by default, with `roles` left out so that the preselection applies; each case spoils
 * one part.
 */
const given = (more: Partial<Given> = {}): Given => ({ deptId: 'd', jobs: ['j'], letter: [], ...more })

it('a new person gets the second role unless others are chosen', () => {
  const ids = (roles?: string[], all = ROLES) => rolesOf(given({ roles }), all).map(({ id }) => id)
  // The result follows the offered order, so "c", "a" comes back as "a", "c". An empty choice
  // stays empty, since only undefined triggers the preselection, and a single offered role isn't
  // preselected.
  expect([ids(), ids(['c', 'a']), ids([]), ids(undefined, [ROLES[0]!])]).toEqual([['b'], ['a', 'c'], [], []])
})

it.each<[says: string, more: Partial<Given>, refused: string | undefined]>([
  ['complete', {}, undefined],
  ['no role', { roles: [] }, '请选择配置信息'],
  ['no department', { deptId: '' }, '请选择配置信息'],
  ['no job', { jobs: [] }, '请选择配置信息'],
  ['a manager needs a letter of authorisation', { roles: ['a'] }, '请上传授权书'],
  ['a manager with his letter', { roles: ['a'], letter: [{ attachCode: 'x' }] }, undefined],
  ['a role that only the maker assigns', { roles: ['b', 'c'] }, '请重新选择其他工程师'],
])('%s', (_says, more, refused) => {
  const one = given(more)
  const chosen = rolesOf(one, ROLES)
  expect([refusalOf(one, chosen), needsLetter(chosen)]).toEqual([refused, !!more.roles?.includes('a')])
})

it('finds a department with all departments above it', () => {
  const option = (value: string, ...children: object[]) => ({ value, label: value, children }) as never
  const all = [option('top', option('a'), option('b', option('c')))]
  expect(wayTo('c', all).map(({ value }) => value)).toEqual(['top', 'b', 'c'])
  expect(wayTo('x', all)).toEqual([])
})

it('shows the unfolded departments, down to the fourth level', () => {
  const department = (id: string, ...children: object[]) => ({ id, children }) as never
  const all = [
    department('1', department('2', department('3', department('4', department('5'))))),
    department('6'),
  ]
  // Joins id and level, so "22" is department 2 on level 2.
  const shown = (...ids: string[]) => rowsOf(all, new Set(ids)).map(({ one, level }) => one.id + level)
  expect(shown()).toEqual(['11', '61'])
  // Department 4 is unfolded too, but it is on the deepest level, so 5 stays hidden.
  expect(shown('1', '2', '3', '4')).toEqual(['11', '22', '33', '44', '61'])
})
