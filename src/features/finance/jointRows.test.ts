/*
 * Checks when typed invoices move from one selection of settlements to another, and when returned
 * invoices may replace them. Each call of `useJointRows` stands for opening the form and also
 * remembers its selection, so the order of the calls within a test matters.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { storage } from '@/platform/storage'
import { newPhotoRow, useJointRows } from './jointRows'

vi.mock('@/features/media', () => ({ dropFile: vi.fn() }))
vi.mock('@/platform/pages')

const handedIn = (invoiceNo: string) => [{ fileId: 'f', fileName: 'a.jpg', invoiceNo, invoiceAmount: '5' }]
const numbersFor = (...codes: string[]) =>
  useJointRows(codes).draft.content.rows.map(({ invoiceCode }) => invoiceCode)
/**
 * Types a number and returns `choosing` without calling it. `type(…)` alone is therefore leaving
 * the form, and `type(…)()` is going back to select others.
 */
const type = (codes: string[], invoiceCode: string) => {
  const { draft, choosing } = useJointRows(codes)
  draft.content.rows = [{ ...newPhotoRow(), invoiceCode }]
  return choosing
}

beforeEach(() => {
  for (const key of storage.keys()) storage.remove(key)
})

it('the input is kept when the user selects other settlements for it, and only then', () => {
  type(['A', 'B'], '1')
  expect(numbersFor('C')).toEqual([''])
  expect(numbersFor('A', 'B')).toEqual(['1'])
  // B is shared with the selection before, so the draft moves here, and the next line moves it
  // back in the same way.
  expect(numbersFor('B', 'C')).toEqual(['1'])
  expect(numbersFor('A', 'B')).toEqual(['1'])
})

it('after "修改" the input is kept for any settlements', () => {
  type(['A'], '1')()
  expect(numbersFor('B')).toEqual(['1'])
  // The draft was moved to B, not copied, and A shares nothing with B, so the form is blank.
  expect(numbersFor('A')).toEqual([''])
})

it("returned invoices are filled in once, and don't replace newer input", () => {
  useJointRows(['A']).mend(handedIn('1'))
  expect(numbersFor('A')).toEqual(['1'])
  type(['A'], '2')
  // The same invoices were already filled in, so the newer 2 stays. Different ones, as with 3
  // below, replace a draft from an earlier visit.
  useJointRows(['A']).mend(handedIn('1'))
  expect(numbersFor('A')).toEqual(['2'])
  useJointRows(['A']).mend(handedIn('3'))
  expect(numbersFor('A')).toEqual(['3'])

  // Here the user types before the answer arrives. His input stays, and the answer is still noted
  // as seen, so it doesn't replace the 7 on the next visit either.
  const slow = useJointRows(['B'])
  slow.draft.content.rows[0]!.invoiceCode = '7'
  slow.mend(handedIn('1'))
  useJointRows(['B']).mend(handedIn('1'))
  expect(numbersFor('B')).toEqual(['7'])

  // The first `mend` changes nothing but ends the time in which the draft counts as an earlier
  // one. The 8 is then new input, which even different invoices don't replace.
  const open = useJointRows(['B'])
  open.mend(handedIn('1'))
  open.draft.content.rows[0]!.invoiceCode = '8'
  open.mend(handedIn('2'))
  expect(numbersFor('B')).toEqual(['8'])
})
