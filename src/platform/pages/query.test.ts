/*
 * Checks how a query is serialised for a page, how an address is split from its query string, and
 * how relative paths resolve.
 */
import { expect, test } from 'vitest'
import { readUrl, resolve, sendable } from './query'

test('a page reads numbers and flags as texts, and records as values of its own', () => {
  const record = { id: 1, list: [true], none: undefined }
  const query = sendable({ id: 2, canEdit: false, none: undefined, empty: '', record })
  expect(query).toEqual({ id: '2', canEdit: 'false', empty: '', record })
  expect(query.record).not.toBe(record)
  // toEqual ignores undefined properties, so this has to be checked by itself.
  expect(query.record).not.toHaveProperty('none')
})

// In the last row, [图片] looks like a list but is no JSON, 100% cannot be decoded, and a plus does
// not become a space.
test.each([
  ['/pages/a?id=2&flag=true', '/pages/a', { id: '2', flag: 'true' }],
  ['pages/a', 'pages/a', {}],
  [
    '/a?url=https%3A%2F%2Fx.cn%2F%3Fb%3D1%26c%3D2&name=%E5%BC%A0',
    '/a',
    { url: 'https://x.cn/?b=1&c=2', name: '张' },
  ],
  ['/a?dic=%7B%22id%22%3A1%7D&list=[1,2]', '/a', { dic: { id: 1 }, list: [1, 2] }],
  ['/a?note=[图片]&odd=100%&phone=+86', '/a', { note: '[图片]', odd: '100%', phone: '+86' }],
])('reads %s', (url, path, query) => expect(readUrl(url)).toEqual({ path, query }))

// In the second row, "lists" is dropped first, then "notice" and "page", which leaves "pages".
test.each([
  ['/pages/login/login', 'pages/login/login'],
  ['../../login/login', 'pages/login/login'],
  ['./details', 'pages/page/notice/details'],
  ['details', 'pages/page/notice/details'],
])('%s, opened from a list, is %s', (path, address) =>
  expect(resolve(path, 'pages/page/notice/lists')).toBe(address),
)
