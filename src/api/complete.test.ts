import { expect, it } from 'vitest'
import { completeAnswer } from './complete'

it.each([
  [{ name: 'text', files: ['text'], 'note?': 'text' }, {}, { name: '', files: [] }],
  [
    { name: 'text', files: ['text'], 'note?': 'text' },
    { name: null, files: null, note: null },
    { name: '', files: [] },
  ],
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
  [
    {
      '|': [
        { id: 'text', a: 'text' },
        { id: 'text', b: 'text', c: ['text'] },
      ],
    },
    { id: '1', b: '2' },
    { id: '1', b: '2', c: [] },
  ],
] as const)('completes by %j the answer %j', (schema, answer, expected) => {
  const record = structuredClone(answer) as Record<string, unknown>
  const wrong = new Set<string>()
  completeAnswer(schema as never, record, wrong)
  expect(record).toEqual(expected)
  expect([...wrong]).toEqual([])
})

it('names what is of another kind than declared, and leaves it out', () => {
  const record: Record<string, unknown> = { list: [{ files: '[]' }, { files: '' }, { files: 'a' }] }
  const wrong = new Set<string>()
  completeAnswer({ list: [{ files: ['text'] }] }, record, wrong)
  expect(record).toEqual({ list: [{ files: [] }, { files: [] }, { files: [] }] })
  expect([...wrong]).toEqual(['files is a string, not a list'])
})
