/*
 * Checks how a download is named from its address and headers, with a table row for each source of
 * the name or its ending.
 */
import { expect, test } from 'vitest'
import { downloadNameOf } from './name'

// `100%.png` isn't valid percent-encoding, so decoding throws and the raw text stays.
test.each([
  ['/download?attachCode=c0de', "inline; filename*=UTF-8''%E5%B1%8B%E9%A1%B6.jpg", 'image/jpeg', '屋顶.jpg'],
  ['/thumbnail/c0de?w=820', '', 'image/jpeg', 'c0de.jpg'],
  ['https://files.example/a/%E6%96%B9%E6%A1%88.pdf#2', '', 'application/pdf', '方案.pdf'],
  ['https://files.example/100%.png', '', 'image/png', '100%.png'],
  ['https://files.example/', '', '', 'file'],
  ['data:image/png;base64,iVBO/Rw0=', '', 'image/png', 'file.png'],
])('%s (%s, %s) is kept as %s', (address, disposition, type, name) => {
  const headers = { 'Content-Disposition': disposition, 'Content-Type': type }
  expect(downloadNameOf(address, new Headers(headers))).toBe(name)
})
