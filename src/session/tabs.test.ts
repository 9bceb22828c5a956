import { expect, test } from 'vitest'
import { tabsFor } from './tabs'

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
