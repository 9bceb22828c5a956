/*
 * Feeds jpegHead short heads written as hex, then a photo from the disk, and compares the size and
 * turn that it reads.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { jpegHead } from './jpegHead'

/**
 * Pairs are matched within each group, so spaces are free, but a group needs an even number of
 * lowercase digits; an empty text gives no bytes.
 */
const hex = (text: string) => Uint8Array.from(text.match(/[\da-f]{2}/g) ?? [], (byte) => parseInt(byte, 16))

const start = 'ffd8'
const frame = 'ffc0 0011 08 0bb8 0fa0 03'
const little = 'ffe1 0022 457869660000 49492a0008000000 0100 1201 0300 01000000 0600 0000 00000000'
const big = (turn: string) =>
  `ffe1 0022 457869660000 4d4d002a00000008 0001 0112 0003 00000001 ${turn} 0000 00000000`

/**
 * A turned picture is expected with the same width and height: the turn is reported beside them,
 * not applied.
 */
const size = { width: 4000, height: 3000 }
test.each([
  ['a plain one', start + frame, { ...size, turned: false }],
  ['one of many scans', start + frame.replace('c0', 'c2'), { ...size, turned: false }],
  ['taken upright', start + big('0006') + frame, { ...size, turned: true }],
  ['taken upright, told the other way round', start + little + frame, { ...size, turned: true }],
  ['taken as the camera lies', start + big('0001') + frame, { ...size, turned: false }],
  ['cut off', start + big('0001'), undefined],
  ['another picture', '89504e470d0a1a0a', undefined],
  ['nothing', '', undefined],
])('%s', (_, bytes, head) => {
  expect(jpegHead(hex(bytes))).toEqual(head)
})

test('a real photo', () => {
  expect(jpegHead(readFileSync('tests/photo.jpg'))).toMatchObject({
    width: expect.any(Number),
    turned: false,
  })
})
