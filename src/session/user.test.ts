/*
 * Checks that login, role switch and restart leave session and storage in agreement. Both are
 * shared by all the tests, so each one begins by deleting the user.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { LoginAnswer, User } from '@/api/records/account'
import { storage } from '@/platform/storage'
import { getToken, logIn, removeUserCache, restore, session, switchRole } from '@/session'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn() }))
vi.mock('@/platform/pages')
vi.mock('@/platform/http', () => ({ request: async () => ({ status: 200, body: { code: '000' } }) }))

const role = (kind: string, roleName = `role ${kind}`) => ({
  roleId: `id${kind}`,
  roleName,
  roleDistribute: kind,
})
const answer = (...kinds: string[]): LoginAnswer => ({
  token: 't',
  reflushToken: 'r',
  user: { id: '7', userAccount: 'li', name: '李工', roleList: kinds.map((kind) => role(kind)) } as User,
})
const current = () => [session.roleKind, session.roleNumber, storage.get('baseId'), storage.get('iswork')]

beforeEach(() => removeUserCache())

// The first usable role counts: of 11, 3 and 1 it is 3, which gives number 2. With 11 alone a
// password login passes without a role, so the kind is empty and the number is 3.
it.each([
  ['code', ['11', '3', '1'], ['3', '2', '2', undefined]],
  ['code', ['1'], ['1', '1', '1', 'iswork']],
  ['code', ['4'], ['4', '4', '4', undefined]],
  ['password', ['4'], ['4', '4', '4', 'iswork']],
  ['password', ['11'], ['', '3', '3', undefined]],
] as const)('a login by %s with roles of the kinds %o', (by, kinds, expected) => {
  expect(logIn(answer(...kinds), by)).toBe(true)
  expect(current()).toEqual(expected)
  expect(storage.get('zruserinfo')).toMatchObject({ id: '7', userId: '7', name: '李工' })
})

// An empty list is refused for passwords too, since `every` is true on it.
it.each([
  ['code', []],
  ['code', ['11', '']],
  ['password', []],
] as const)('an account without a role (by %s, %o) stores nothing', (by, kinds) => {
  expect(logIn(answer(...kinds), by)).toBe(false)
  expect([getToken(), session.loggedIn, storage.get('userAccount')]).toEqual(['', false, undefined])
})

it('the role that was chosen last is current after a restart; one that is gone gives way to the first', () => {
  logIn(answer('1', '0', '3'), 'code')
  expect(switchRole(role('11', '服务商财务'))).toBe(false)
  expect(current()[0]).toBe('1')
  // Number 3 also removes the iswork that the login with kind 1 had set.
  expect(switchRole(role('0'))).toBe(true)
  expect(current()).toEqual(['0', '3', '3', undefined])

  // Empties only the session, as a restart does; the storage keeps the chosen role.
  Object.assign(session, { user: {}, roleKind: '', roleNumber: '' })
  restore()
  expect([session.user.name, ...current()]).toEqual(['李工', '0', '3', '3', undefined])

  storage.set('roleName', 'gone')
  storage.set('roleCode', 'gone')
  restore()
  expect(current()[0]).toBe('1')
})

// Text counts as no roles, and a null entry must not stop the start; with neither baseId nor
// iswork stored, the number becomes 3.
it.each(['broken', [null]])(
  'a phone on which nothing useful is stored starts for a visitor (%o)',
  (roleList) => {
    storage.set('zruserinfo', { roleList } as never)
    storage.set('roleName', 'gone')
    restore()
    expect([session.loggedIn, session.roleNumber]).toEqual([false, '3'])
  },
)
