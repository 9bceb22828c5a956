import { expect, it } from 'vitest'
import { completeAnswer, type Fields } from './complete'

const plain: Fields = { name: 'text', files: ['text'], 'note?': 'text' }
const several: Fields = {
  data: {
    '|': ['flag', { id: 'text', a: 'text' }, { id: 'text', b: 'text', c: ['text'] }, [{ id: 'text' }]],
  } as never,
}

it.each<[schema: Fields, answer: object, expected: object]>([
  [plain, {}, { name: '', files: [] }],
  [plain, { name: null, files: null, note: null }, { name: '', files: [] }],
  [{ price: 'number', signed: 'count', left: 'count' }, { left: '1' }, { signed: 0, left: 1 }],
  [{ 'end!': 'number', site: { city: 'text' } }, {}, { end: null, site: { city: '' } }],
  [
    { price: 'number', open: 'flag', code: 'text' },
    { price: '12.5', open: 1, code: 7 },
    { price: 12.5, open: true, code: '7' },
  ],
  [
    { list: [{ id: 'text' }] },
    { list: [{}, { id: 'a', more: 1 }] },
    { list: [{ id: '' }, { id: 'a', more: 1 }] },
  ],
  [{ counts: { '*': ['text'] } }, { counts: { a: null, b: ['x'] } }, { counts: { a: [], b: ['x'] } }],
  [
    { name: 'text', parts: ['self'] },
    { parts: [{ parts: [{}] }] },
    { name: '', parts: [{ name: '', parts: [{ name: '', parts: [] }] }] },
  ],
  [several, { data: { id: '1', b: '2' } }, { data: { id: '1', b: '2', c: [] } }],
  [several, { data: [{}] }, { data: [{ id: '' }] }],
  [several, {}, { data: false }],
])('completes by %j the answer %j', (schema, answer, expected) => {
  const record = structuredClone(answer) as Record<string, unknown>
  const wrong = new Set<string>()
  completeAnswer(schema, record, { wrong })
  expect(record).toEqual(expected)
  expect([...wrong]).toEqual([])
})

it('names what is missing or of another kind than declared, and leaves that out', () => {
  const record: Record<string, unknown> = { list: [{ files: '[]' }, { files: '' }, { files: 'a' }, {}] }
  const faults = { wrong: new Set<string>(), missing: new Set<string>() }
  completeAnswer({ list: [{ files: ['text'] }] }, record, faults)
  expect(record).toEqual({ list: [{ files: [] }, { files: [] }, { files: [] }, { files: [] }] })
  expect(Array.from(faults.wrong)).toEqual(['list.files is a string, not a list'])
  expect(Array.from(faults.missing)).toEqual(['list.files'])
})
