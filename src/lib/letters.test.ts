/*
 * Checks which index letter a name gets, and in which order the groups of names come.
 */
import { expect, it } from 'vitest'
import { byLetter, letterOf } from './letters'

it.each([
  ['艾志强', 'A'],
  ['陈大勇', 'C'],
  ['鄂小雨', 'E'],
  ['顾清和', 'G'],
  ['欧阳明月', 'O'],
  ['沈慕白', 'S'],
  ['王一', 'W'],
  ['钟离', 'Z'],
  ['曾国强', 'Z'],
  ['单鹏', 'S'],
  ['翟晓东', 'Z'],
  ['eric 陈', 'E'],
  ['7号仓库', '7'],
  ['★总机', '#'],
  ['', '#'],
])('%s stands under %s', (name, letter) => expect(letterOf(name)).toBe(letter))

it('puts digits first and "#" last, whatever the order they come in', () => {
  const names = ['★', '王一', '7号', '安然', '王二', '3M']
  const parts = byLetter(names.map((name) => ({ name })))
  // Each entry is the letter followed by the number of its rows: "31" is one name under 3, "W2"
  // two under W.
  expect(parts.map(({ letter, rows }) => letter + rows.length)).toEqual(['31', '71', 'A1', 'W2', '#1'])
})
