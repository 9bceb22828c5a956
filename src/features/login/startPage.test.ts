/*
 * Checks the two ways to a start page: a cold start, which weighs guide, login, consent and role
 * number, and a login, which looks at the role kind alone. Each cold start case overrides a few
 * fields of a logged-in user without a role number.
 */
import { expect, test } from 'vitest'
import { firstPage, pageAfterLogin, type AtStart } from './startPage'

const known = { guidePassed: true, loggedIn: true, promptAccepted: false }

test.each<[string, Partial<AtStart>, RegExp]>([
  ['the guide comes first, even with a login', { guidePassed: false }, /guide$/],
  ['declined: look around', { loggedIn: false, privacy: '0', promptAccepted: true }, /workspace/],
  ['agreed: log in', { loggedIn: false, privacy: '1' }, /login$/],
  ['never asked, prompt accepted', { loggedIn: false, promptAccepted: true }, /login$/],
  ['never asked, prompt not accepted', { loggedIn: false }, /workspace/],
  ['service engineer', { baseId: '1' }, /workspace/],
  ['resident engineer', { baseId: '2' }, /projectService/],
  ['administrators', { baseId: '3' }, /workspace/],
  ['engineer without orders', { baseId: '6' }, /ecologicalCommunity/],
  ['temporary engineer', { baseId: '9' }, /suborder\/list/],
  ['business client', { baseId: '10' }, /workspace/],
  ['no number stored', {}, /workspace/],
])('a cold start: %s', (_, given, page) => {
  expect(firstPage({ ...known, ...given })).toMatch(page)
})

// Only the last part of each address is compared, so "index" stands for two pages: the workbench
// for kinds 0, 1, 2 and 5, and the list of work orders for 9. Kind 10 gives the community here,
// although a cold start with "10" gives the workbench.
test("a login opens the start page of the user's role", () => {
  const pages = Array.from({ length: 11 }, (_, kind) => pageAfterLogin(String(kind)).split('/').at(-1))
  expect(pages).toEqual([
    'index',
    'index',
    'index',
    'projectService',
    'ecologicalCommunity',
    'index',
    'ecologicalCommunity',
    'ecologicalCommunity',
    'ecologicalCommunity',
    'index',
    'ecologicalCommunity',
  ])
})
