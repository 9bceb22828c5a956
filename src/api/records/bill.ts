import type { BillField, BillRow, BillSection } from './acceptance'

/** Reads an acceptance bill, for app and server. */

/** The sections whose answers the server fills in itself. */
const TOLD_SECTIONS = ['工量反馈', 'SOP']
export const isTold = ({ name }: Pick<BillSection, 'name'>): boolean => TOLD_SECTIONS.includes(name)

/** Whether a field holds an answer. The actions of a row are listed among its fields, but have none. */
export const isAnswered = ({ name }: Pick<BillField, 'name'>): boolean => name !== '操作'

export const answerOf = (row: BillRow | BillField, { value }: BillField): string | string[] => {
  const answer = row[value]
  return Array.isArray(answer) ? answer.map(String) : String(answer ?? '')
}

/** The id of a picture, which is the same in all of its addresses. */
const pictureOf = (address: string) => /[0-9a-f]{32}/g.exec(address)?.[0] ?? address

/**
 * All answers as one text, to compare two versions of a bill: folding a section doesn't change it. `told`: with the
 * sections that the server fills in itself.
 */
export function answersOf(sections: BillSection[], told = false): string {
  const plain = (row: BillRow | BillField, field: BillField) => {
    const answer = answerOf(row, field)
    return Array.isArray(answer) ? answer.map(pictureOf) : answer.trim()
  }
  return JSON.stringify(
    sections
      .filter((section) => told || !isTold(section))
      .map(({ name, fields, values }) => [
        name,
        isTold({ name })
          ? fields.map((field) => [field.name, plain(field, field)])
          : values.map((row) => fields.filter(isAnswered).map((field) => [field.name, plain(row, field)])),
      ]),
  )
}
