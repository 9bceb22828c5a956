/*
 * Checks that badges don't pass from one user to the next, and which list of tabs a role gets.
 */
import { expect, test } from 'vitest'
import { tabBarList, tabsFor, updateTabBarList } from './tabs'
import { session } from './user'

test('nobody sees the badges of who used the app before', () => {
  const as = (id: string) => (session.user = { ...session.user, id, userAccount: id })
  const badges = () => tabBarList.value.map(({ count }) => count ?? 0).filter(Boolean)
  as('1')
  updateTabBarList({ text: '学习', count: 2 })
  expect(badges()).toEqual([2])
  as('2')
  // Both users have no role number and so share the list temporaryAdmin; the 2 is gone because the
  // watcher on the user's id runs synchronously.
  expect(badges()).toEqual([])
})

// "9" and "" match no case and fall to the default.
test.each([
  ['1', true, '', 'serviceEngineer'],
  ['2', true, '', 'ResidentEngineer'],
  ['3', true, '', 'administrators'],
  ['4', true, '', 'noAcceptOrdersEngineer'],
  ['4', true, '1', 'serviceCenter'],
  ['6', true, '1', 'serviceCenter'],
  ['10', true, '', 'serviceCenter'],
  ['9', true, '', 'temporaryAdmin'],
  ['', true, '', 'temporaryAdmin'],
  ['1', false, '', 'browserMode'],
] as const)(
  'role number "%s", logged in: %s, from outside: "%s" has the tabs %s',
  (role, loggedIn, isThird, list) => expect(tabsFor(role, loggedIn, isThird)).toBe(list),
)
