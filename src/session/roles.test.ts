/*
 * Pins down role numbers and the choice of the active role from a list.
 */
import { expect, it } from 'vitest'
import { roleAtLogin, roleAtStart, roleNumberOf } from './roles'

const role = (roleDistribute: string, roleId = `id${roleDistribute}`) => ({
  roleId,
  roleName: `role ${roleDistribute}`,
  roleDistribute,
})

it('kinds share tabs by their number', () => {
  const numbers = Array.from({ length: 11 }, (_, kind) => roleNumberOf(String(kind)))
  expect(numbers).toEqual(['3', '1', '3', '2', '4', '3', '6', '7', '8', '9', '10'])
})

// The kind "" would count as 0 if it weren't skipped, and "11" is beyond the last known one, so
// "0" comes first.
it.each([
  [['', '11', '0', '1'], '0'],
  [['10'], '10'],
  [['', '12'], undefined],
  [[], undefined],
])('a login with the kinds %o starts as %s', (kinds, expected) =>
  expect(roleAtLogin(kinds.map((kind) => role(kind)))?.roleDistribute).toBe(expected),
)

// In the first row two roles match, but the list's order decides: role 1 fits by id before role 3
// by name.
it.each([
  ['role 3', 'id1', '1'],
  ['', 'id3', '3'],
  ['', '', '0'],
  ['gone', 'gone', '0'],
])('a start finds the role named "%s" with the id "%s"', (name, code, expected) =>
  expect(roleAtStart([role('0'), role('1'), role('2'), role('3')], name, code)?.roleDistribute).toBe(
    expected,
  ),
)
