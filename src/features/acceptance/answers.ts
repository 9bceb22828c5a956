import { answerOf, isAnswered, isTold } from '@/api/records/bill'
import type { BillField, BillRow, BillSection } from '@/api/records/acceptance'
import { newRequestId } from '@/api/request'
import { fileAddress, type OwnFile } from '@/features/media'

/** The rules for the answers of an acceptance bill: which are required, which are missing, and how they are sent. */

/**
 * Gives each row a `uid`, by which changes of several users are merged. Rows of the template get one from their
 * position.
 */
export const named = (section: string, rows: BillRow[]): BillRow[] =>
  rows.map((row, index) => ({ ...row, uid: row.uid || `${section} ${index}` }))

export const codeIn = (url: string) => /[0-9a-f]{32}/.exec(url)?.[0] ?? ''

/** The rows of a section as a form edits them: its pictures may still be waiting for their upload. */
export const edited = ({ name, fields, values }: BillSection): BillRow[] =>
  named(name, values).map((row) => ({
    ...row,
    disabledValue: !!row.disabledValue,
    foldOpenKey: true,
    ...Object.fromEntries(
      fields
        .filter(({ type }) => type === 'upload')
        .map((field) => [
          field.value,
          [answerOf(row, field)]
            .flat()
            .filter(Boolean)
            .map((url) => ({ attachCode: codeIn(url), url, name: '照片.jpg' })),
        ]),
    ),
  }))

export const picturesIn = (row: BillRow, field: BillField): OwnFile[] =>
  field.type === 'upload' ? ((row[field.value] ?? []) as OwnFile[]) : []

export const newRow = ({ fields }: BillSection): BillRow => ({
  ...Object.fromEntries(
    fields.map(({ type, value }) => [value, type === 'multi' || type === 'upload' ? [] : '']),
  ),
  foldOpenKey: true,
  uid: newRequestId(),
})

/** The sections in the form that the server expects. */
export const sendable = (sections: BillSection[]): BillSection[] =>
  sections.map((section) => ({
    ...section,
    fields: section.fields.filter(isAnswered),
    values: section.values.map(({ ss, ...row }) => ({
      ...row,
      ...(ss && { ss }),
      ...Object.fromEntries(
        section.fields
          .filter(({ type }) => type === 'upload')
          .map((field) => [field.value, picturesIn(row, field).map(fileAddress)]),
      ),
    })),
  }))

/** Whether an answer is required. Choices and pictures always are, even if the template doesn't say so. */
export const isWanted = ({ type, required }: BillField): boolean =>
  !!required || type === 'multi' || type === 'upload'

const isEmpty = (row: BillRow, field: BillField): boolean => {
  const answer = row[field.value]
  return Array.isArray(answer) ? !answer.length : !String(answer ?? '').trim()
}

/** Whether the text comes from the template and can't be edited. */
export const isFixed = ({ from }: BillRow, { trim }: BillField): boolean => from === 'mould' && !trim

export interface Gap {
  section: number
  row: number
  field: BillField
}

/** The required answers that are missing, in the order of the form. */
export const gapsIn = (sections: BillSection[]): Gap[] =>
  sections.flatMap((section, place) =>
    isTold(section)
      ? []
      : section.values.flatMap((row, index) =>
          section.fields
            .filter((field) => isAnswered(field) && isWanted(field) && isEmpty(row, field))
            .map((field) => ({ section: place, row: index, field })),
        ),
  )
