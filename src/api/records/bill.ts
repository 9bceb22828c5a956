import type { BillField, BillRow, BillSection } from './acceptance'

/** What app and server must read alike in an acceptance bill. */

/** Of these two the server gives the answers itself. */
const TOLD_SECTIONS = ['工量反馈', 'SOP']
export const isTold = ({ name }: Pick<BillSection, 'name'>): boolean => TOLD_SECTIONS.includes(name)

/** What can be done with a row stands among the fields, and is none. */
export const isAnswered = ({ name }: Pick<BillField, 'name'>): boolean => name !== '操作'

export const answerOf = (row: BillRow | BillField, { value }: BillField): string | string[] => {
  const answer = row[value]
  return Array.isArray(answer) ? answer.map(String) : String(answer ?? '')
}

/** A stored picture is the same one under each of its addresses. */
const pictureOf = (address: string) => /[0-9a-f]{32}/g.exec(address)?.[0] ?? address

/**
 * All answers as one text: while it is the same, the bill says the same, whatever was folded. `told`: with those that
 * the server gives itself.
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
