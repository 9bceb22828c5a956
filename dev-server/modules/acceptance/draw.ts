/*
 * Turns the content of a bill into page pictures and a PDF. `layOut` walks through the content
 * from top to bottom and has `Sheets` place each part as SVG; `draw` renders those pages as JPEG,
 * and `bind` puts the JPEGs into one PDF. `Sheets` keeps a single position that moves down the
 * last page, so parts must be added in reading order, each finished before the next begins. The
 * page numbers include the total, so the SVG is put together only after the last part.
 */
import { answerOf, isAnswered, isTold } from '../../../src/api/records/bill'
import type { BillField, BillRow, BillSection } from '../../../src/api/records/acceptance'
import { fileAt, readFile, ready } from '../files'
import { escaped } from '../../html'

/** The content of a bill, for drawing it. */
export interface Paper {
  title: string
  facts: [name: string, value: string][]
  sections: BillSection[]
  /** The file codes of the signatures; empty if nobody has signed yet. */
  signs: { who: string; code: string }[]
}

const [WIDTH, HEIGHT, MARGIN] = [595, 842, 24]
const INNER = WIDTH - 2 * MARGIN
/**
 * The width of the column of names. Its text may take 120 of it, which is 6 Chinese characters of
 * 19 each. The values get 547 - 140 - 20 = 387, which is 20 Chinese characters.
 */
const LABEL = 140
/** The font is large, because the customer reads the bill on a phone. */
const SIZE = 19
const LINE = 28
/** The number of lines on a page. */
const ROWS = 26
/** The distance from the top of a line to its baseline. */
const FOOT = 26

/** The width of a character: Latin letters and digits take about half the width of Chinese ones. */
const widthOf = (sign: string) => (sign.codePointAt(0)! < 0x2e80 ? 0.6 : 1) * SIZE

/**
 * SVG text doesn't wrap by itself, so the lines are broken here by estimated widths, if necessary
 * within a word. The loop goes by code points, so a character outside the basic plane isn't cut in
 * half.
 */
function wrapped(text: string, width: number): string[] {
  const lines: string[] = []
  for (const paragraph of text.split('\n')) {
    let [line, used] = ['', 0]
    for (const sign of paragraph) {
      if (used + widthOf(sign) > width) {
        lines.push(line)
        ;[line, used] = ['', 0]
      }
      line += sign
      used += widthOf(sign)
    }
    // Also added when empty: a blank line in the text keeps its height, and an empty text still
    // gives one line.
    lines.push(line)
  }
  return lines
}

/**
 * The text is escaped, but `more` goes into the tag as it is, so pass only fixed attributes there.
 */
const words = (x: number, y: number, text: string, more = '') =>
  `<text x="${x}" y="${y}" ${more}>${escaped(text)}</text>`

interface Placed {
  image: string
  width: number
  height: number
}

/** A stored picture, scaled to the size on the page. It is embedded, since a URL would make this server request it. */
async function placed(
  code: string,
  width: number,
  height: number,
  written = false,
): Promise<Placed | undefined> {
  const file = fileAt(code)
  if (!file) return undefined
  const { default: sharp } = await import('sharp')
  await ready(file)
  // `rotate` without an angle turns a photo upright by its EXIF data. The signature is trimmed on
  // a clone, so that `whole` can still be used if trimming fails.
  const whole = sharp(readFile(file.attachCode), { failOn: 'none' }).rotate()
  // Cuts off the empty space around a signature.
  const trimmed =
    written &&
    (await whole
      .clone()
      .trim()
      .toBuffer()
      .catch(() => undefined))
  // Twice the size on the page, because the SVG is also rendered at double size; the result is
  // halved again below. A photo of 4000 × 3000 in a box of 124 × 124 becomes 248 × 186 pixels and
  // takes 124 × 93. JPEG has no transparency, so a signature without a background needs the white
  // one.
  const made = await (trimmed ? sharp(trimmed) : whole)
    .resize({ width: width * 2, height: height * 2, fit: 'inside' })
    .flatten({ background: '#fff' })
    .jpeg({ quality: 80 })
    .toBuffer({ resolveWithObject: true })
    .catch(() => undefined)
  return (
    made && {
      image: `data:image/jpeg;base64,${made.data.toString('base64')}`,
      width: made.info.width / 2,
      height: made.info.height / 2,
    }
  )
}

const picture = ({ image, width, height }: Placed, x: number, y: number) =>
  `<image x="${x}" y="${y}" width="${width}" height="${height}" href="${image}"/>`

/** Fills one page after the other. */
class Sheets {
  readonly pages: string[][] = [[]]
  private y = MARGIN

  /**
   * Starts a new page if there isn't enough room. `next`: the height of the following part that must be on the same
   * page.
   */
  private room(height: number, next = 0): number {
    // The last 24 above the margin are kept for the page number, so parts end at 794 at the
    // latest. A heading needs 58 + 84 = 142 and thus stays on the page down to position 652. Only
    // `height` moves the position; `next` is just a condition. A part isn't split here, so callers
    // must keep it within 770.
    if (this.y + height + next > HEIGHT - MARGIN - 24) {
      this.pages.push([])
      this.y = MARGIN
    }
    const at = this.y
    this.y += height
    return at
  }
  private put(...parts: string[]): void {
    // Draws on the last page, so `room` has to be called before: it may have just started that
    // page.
    this.pages.at(-1)!.push(...parts)
  }

  title(text: string): void {
    const at = this.room(64)
    this.put(words(WIDTH / 2, at + 34, text, 'text-anchor="middle" font-size="28" font-weight="700"'))
  }

  heading(text: string): void {
    const at = this.room(58, 3 * LINE)
    this.put(
      `<rect x="${MARGIN}" y="${at + 16}" width="${INNER}" height="36" fill="#e8f0fb"/>`,
      words(MARGIN + 12, at + 41, text, 'font-size="20" font-weight="700"'),
    )
  }

  entry(index: number): void {
    const at = this.room(LINE + 12, 2 * LINE)
    this.put(words(MARGIN + 8, at + FOOT, `第 ${index} 项`, 'font-weight="700"'))
  }

  pair(name: string, value: string): void {
    const [left, right] = [wrapped(name, LABEL - 20), wrapped(value || '—', INNER - LABEL - 20)]
    // A text that is longer than a page is split into blocks. One of 30 lines gives a block of 26,
    // which is 740 high and fits on an empty page, and one of 4. The longer column decides, and
    // the shorter one just runs out of lines.
    for (let from = 0; from < Math.max(left.length, right.length); from += ROWS) {
      const rows = Math.min(ROWS, Math.max(left.length, right.length) - from)
      const height = rows * LINE + 12
      const at = this.room(height)
      const column = (lines: string[], x: number, more = '') =>
        lines
          .slice(from, from + rows)
          .map((line, row) => words(x, at + FOOT + row * LINE, line, more))
          .join('')
      this.put(
        `<path d="M${MARGIN} ${at + height}H${WIDTH - MARGIN}" stroke="#d5dae2"/>`,
        column(left, MARGIN + 8, 'fill="#5b6577"'),
        column(right, MARGIN + LABEL),
      )
    }
  }

  async pictures(name: string, codes: string[]): Promise<void> {
    if (!codes.length) return this.pair(name, '')
    const [width, height, across] = [124, 124, 3]
    // All pictures are loaded before any room is taken. `Promise.all` keeps their order, so five
    // pictures give a row of three and a row of two as submitted.
    const found = await Promise.all(codes.map((code) => placed(code, width, height)))
    for (let from = 0; from < found.length; from += across) {
      const at = this.room(height + 16)
      if (!from) this.put(words(MARGIN + 8, at + FOOT, name, 'fill="#5b6577"'))
      found.slice(from, from + across).forEach((one, index) => {
        const x = MARGIN + LABEL + index * (width + 8)
        // A picture that can't be shown keeps its place, so the others don't move up and the gap
        // is explained.
        this.put(one ? picture(one, x, at + 8) : words(x, at + FOOT, '图片无法显示'))
      })
      if (from + across >= found.length)
        this.put(`<path d="M${MARGIN} ${at + height + 16}H${WIDTH - MARGIN}" stroke="#d5dae2"/>`)
    }
  }

  async signs(all: Paper['signs']): Promise<void> {
    // Two signatures get boxes of 547 / 2 - 12 = 261.5 with 24 between them, so the second ends
    // exactly at the right margin. A box without a signature is drawn empty.
    const [width, height] = [INNER / all.length - 12, 130]
    const found = await Promise.all(
      all.map(({ code }) => (code ? placed(code, width - 20, height - 40, true) : undefined)),
    )
    const at = this.room(height + 24) + 20
    all.forEach(({ who }, index) => {
      const x = MARGIN + index * (width + 24)
      this.put(
        `<rect x="${x}" y="${at}" width="${width}" height="${height}" fill="none" stroke="#9aa3b2"/>`,
        words(x + 12, at + FOOT, who, 'fill="#5b6577"'),
      )
      const sign = found[index]
      if (sign) this.put(picture(sign, x + 10, at + 36))
    })
  }

  drawn(): string[] {
    return this.pages.map(
      (parts, index) => `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH * 2}" height="${HEIGHT * 2}"
        viewBox="0 0 ${WIDTH} ${HEIGHT}" font-family="Noto Sans CJK SC, PingFang SC, Microsoft YaHei, sans-serif" font-size="${SIZE}" fill="#1c2333">
        <rect width="${WIDTH}" height="${HEIGHT}" fill="#fff"/>${parts.join('')}
        ${words(WIDTH / 2, HEIGHT - 20, `第 ${index + 1} 页，共 ${this.pages.length} 页`, 'text-anchor="middle" font-size="16" fill="#5b6577"')}
      </svg>`,
    )
  }
}

async function answer(sheets: Sheets, field: BillField, row: BillRow): Promise<void> {
  const given = answerOf(row, field)
  if (field.type === 'upload') return sheets.pictures(field.name, [given].flat())
  const shown = (value: string) => field.option?.find((one) => one.value === value)?.label ?? value
  sheets.pair(field.name, [given].flat().map(shown).join('、'))
}

/** Lays out the pages as SVG. */
export async function layOut({ title, facts, sections, signs }: Paper): Promise<string[]> {
  const sheets = new Sheets()
  sheets.title(title)
  for (const [name, value] of facts) sheets.pair(name, value)
  for (const section of sections) {
    if (isTold(section)) {
      const told = section.fields.map((field) => String(field[field.value] ?? '')).filter(Boolean)
      if (told.length) sheets.heading(section.name)
      // The name ends at the first full-width colon. The rest is joined again, so colons within
      // the answer are kept.
      for (const [name = '', ...rest] of told.map((one) => one.split('：')))
        sheets.pair(name, rest.join('：'))
      continue
    }
    sheets.heading(section.name)
    for (const [index, row] of section.values.entries()) {
      if (section.values.length > 1) sheets.entry(index + 1)
      // One field after the other: fields with pictures wait for their files, and in parallel they
      // would take their places in the order of loading.
      for (const field of section.fields.filter(isAnswered)) await answer(sheets, field, row)
    }
  }
  await sheets.signs(signs)
  return sheets.drawn()
}

/** Renders the pages as JPEG. */
export async function draw(paper: Paper): Promise<Buffer[]> {
  const pages = await layOut(paper)
  const { default: sharp } = await import('sharp')
  return Promise.all(pages.map((page) => sharp(Buffer.from(page)).jpeg({ quality: 82 }).toBuffer()))
}

/** Combines the pages into a PDF. */
export async function bind(pages: Buffer[]): Promise<Uint8Array> {
  const { PDFDocument } = await import('pdf-lib')
  const pdf = await PDFDocument.create()
  // `embedJpg` takes only JPEG data, as `draw` returns it. The pages have the proportions of the
  // sheet, so filling it doesn't distort them.
  for (const page of pages)
    pdf.addPage([595, 842]).drawImage(await pdf.embedJpg(page), { width: 595, height: 842 })
  return pdf.save()
}
