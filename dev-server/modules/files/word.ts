/*
 * Builds a small .docx in memory. Each sheet becomes a centred title, its paragraphs and then at
 * most one table; the joined XML goes into a zip archive with the two other parts that Word needs
 * to find the document.
 */
import { strToU8, zipSync } from 'fflate'
import type { Sheet } from './drawings'
import { escaped } from '../../html'

const SPACE = 'http://schemas.openxmlformats.org'
const XML = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>'

/**
 * `text` is escaped, since a "&" or "<" in it would break the XML. `look` and `place` go in as
 * markup. Sizes in `w:sz` are half points, so 36 means 18 pt.
 */
const line = (text: string, look: string, place = '') =>
  `<w:p><w:pPr>${place}<w:spacing w:after="160" w:line="360" w:lineRule="auto"/></w:pPr><w:r><w:rPr>${look}</w:rPr><w:t xml:space="preserve">${escaped(text)}</w:t></w:r></w:p>`

/**
 * Widths are in twentieths of a point. Two cells take 9000 of the 9026 that the page width 11906
 * leaves between its margins of 1440.
 */
const cell = (text: string) =>
  `<w:tc><w:tcPr><w:tcW w:w="4500" w:type="dxa"/></w:tcPr>${line(text, '<w:sz w:val="22"/>')}</w:tc>`
const edges = ['top', 'left', 'bottom', 'right', 'insideH', 'insideV']
  .map((side) => `<w:${side} w:val="single" w:sz="4" w:color="888888"/>`)
  .join('')
/** A paragraph with "|" is a table row. */
const row = (text: string) => `<w:tr>${text.split('|').map(cell).join('')}</w:tr>`
const table = (rows: string[]) =>
  `<w:tbl><w:tblPr><w:tblBorders>${edges}</w:tblBorders></w:tblPr>${rows.map(row).join('')}</w:tbl>`

/** Creates a Word file with headings, paragraphs and tables. */
export function word(parts: Sheet[]): Uint8Array {
  const body = parts.map(({ title, text }) => {
    // Table rows are gathered behind the paragraphs, whatever their place in the text: "a|b", "c",
    // "d|e" gives the paragraph "c" and then one table of two rows.
    const rows = text.filter((one) => one.includes('|'))
    const lines = text.filter((one) => !one.includes('|'))
    return [
      line(title, '<w:b/><w:sz w:val="36"/>', '<w:jc w:val="center"/>'),
      ...lines.map((one) => line(one, '<w:sz w:val="24"/>')),
      ...(rows.length ? [table(rows)] : []),
    ].join('')
  })
  // The paths refer to each other: the content types and the relationship both name
  // `word/document.xml`, so renaming a part means changing them too.
  const files = {
    '[Content_Types].xml': `${XML}<Types xmlns="${SPACE}/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Default Extension="xml" ContentType="application/xml"/><Override PartName="/word/document.xml" ContentType="application/vnd.openxmlformats-officedocument.wordprocessingml.document.main+xml"/></Types>`,
    '_rels/.rels': `${XML}<Relationships xmlns="${SPACE}/package/2006/relationships"><Relationship Id="rId1" Type="${SPACE}/officeDocument/2006/relationships/officeDocument" Target="word/document.xml"/></Relationships>`,
    'word/document.xml': `${XML}<w:document xmlns:w="${SPACE}/wordprocessingml/2006/main"><w:body>${body.join('')}<w:sectPr><w:pgSz w:w="11906" w:h="16838"/><w:pgMar w:top="1440" w:right="1440" w:bottom="1440" w:left="1440"/></w:sectPr></w:body></w:document>`,
  }
  return zipSync(Object.fromEntries(Object.entries(files).map(([name, text]) => [name, strToU8(text)])))
}
