/*
 * Checks which attachments count as pictures and which address they get.
 */
import { expect, test } from 'vitest'
import { pictureOf } from './notices'

const base = 'https://files.example/thumbnail/'
// Without a dot the whole name is the extension, so 'png' is a picture, but one without an
// address.
test.each([
  [{ fileName: 'site.png', thumbnailBaseUrl: base, fileId: 'a1' }, `${base}a1?mode=4&w=0&h=0`],
  [{ fileName: 'site.v2.jpeg', src: 'https://files.example/a2' }, 'https://files.example/a2'],
  [{ fileName: 'SITE.PNG', thumbnailBaseUrl: base, fileId: 'a3' }, undefined],
  [{ fileName: 'rules.pdf' }, undefined],
  [{ fileName: 'png' }, ''],
])('%o is shown by %s', (attachment, address) => {
  expect(pictureOf({ url: '', ...attachment })).toBe(address)
})
