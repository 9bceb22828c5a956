import { CFB } from '@e965/xlsx'

/** Opens a stream of an old Office file, which is a container with several streams. */
type Open = (name: string) => DataView | undefined

/** The text of an Office file from before 2007: one text for a Word file, one per slide for a presentation. */
export function oldPages(content: ArrayBuffer): string[] {
  const files = CFB.read(new Uint8Array(content), { type: 'array' })
  const open: Open = (name) => {
    const found = CFB.find(files, name)?.content as Uint8Array | number[] | undefined
    return found && new DataView(Uint8Array.from(found).buffer)
  }
  const word = open('/WordDocument')
  if (word) return [textOfWord(word, open)]
  const slides = open('/PowerPoint Document')
  if (slides) return textsOfSlides(slides, open)
  throw new Error('Neither a Word file nor a presentation')
}

const utf16 = new TextDecoder('utf-16le')
/** Old files store Western European text with one byte per character. */
const narrow = new TextDecoder('windows-1252')
const part = (view: DataView, from: number, length: number) =>
  new Uint8Array(view.buffer, from, Math.min(length, view.byteLength - from))

// ---- Word ----

function textOfWord(word: DataView, open: Open): string {
  const flags = word.getUint16(0x0a, true)
  const isLocked = !!(flags & 0x100)
  const table = open(flags & 0x200 ? '/1Table' : '/0Table')
  if (isLocked || !table) throw new Error('It is locked, or older than Word 97')

  // The text consists of several pieces. Their list follows a list of formatting changes, which is skipped.
  let at = word.getUint32(0x1a2, true)
  while (table.getUint8(at) === 1) at += 3 + table.getUint16(at + 1, true)
  const pieces = (table.getUint32(at + 1, true) - 4) / 12
  const starts = at + 5
  let text = ''
  for (let piece = 0; piece < pieces; piece++) {
    const [start, end] = [0, 4].map((more) => table.getUint32(starts + piece * 4 + more, true)) as [
      number,
      number,
    ]
    const place = table.getUint32(starts + (pieces + 1) * 4 + piece * 8 + 2, true)
    const isNarrow = !!(place & 0x4000_0000)
    const from = place & 0x3fff_ffff
    const signs = end - start
    text += isNarrow ? narrow.decode(part(word, from / 2, signs)) : utf16.decode(part(word, from, signs * 2))
  }
  // The main text comes first; footnotes and headers after it are left out.
  return readable(text.slice(0, word.getUint32(0x4c, true)))
}

/** Control characters. A field consists of its code, followed by the result that is shown. */
const [CELL, FIELD, RESULT, END] = ['\u0007', '\u0013', '\u0014', '\u0015']
const BREAKS = '\r\u000b\u000c'

function readable(text: string): string {
  let said = ''
  /** For each nested field, whether the current character belongs to its code. */
  const codes: boolean[] = []
  for (const sign of text) {
    if (sign === FIELD) codes.push(true)
    else if (sign === RESULT) codes[codes.length - 1] = false
    else if (sign === END) codes.pop()
    else if (codes.includes(true)) continue
    // The end of a row is marked by one more cell character.
    else if (sign === CELL) said = said.endsWith('\t') ? `${said.slice(0, -1)}\n` : `${said}\t`
    else if (BREAKS.includes(sign)) said += '\n'
    else if (sign >= ' ' || sign === '\t') said += sign
  }
  return said.replace(/\n{3,}/g, '\n\n').trim()
}

// ---- PowerPoint ----

const [SLIDES, SLIDE, TEXT, NARROW_TEXT, TEXT_OF_LIST] = [0x0ff0, 0x03f3, 0x0fa0, 0x0fa8, 0x0f9e]
/** The marker of an encrypted file. */
const LOCKED = 0xf3d1c4df

interface Entry {
  type: number
  instance: number
  /** It contains other entries. */
  holds: boolean
  from: number
  length: number
}

/** Reads the entries of a part of the file one after another. */
function* entriesIn(view: DataView, from: number, length: number): Generator<Entry> {
  const end = Math.min(from + length, view.byteLength)
  for (let at = from; at + 8 <= end;) {
    const kind = view.getUint16(at, true)
    const entry = {
      type: view.getUint16(at + 2, true),
      instance: kind >> 4,
      holds: (kind & 0xf) === 0xf,
      from: at + 8,
      length: view.getUint32(at + 4, true),
    }
    yield entry
    at = entry.from + entry.length
  }
}
const entryAt = (view: DataView, at: number) => entriesIn(view, at, Infinity).next().value as Entry

function textsOfSlides(file: DataView, open: Open): string[] {
  const user = open('/Current User')
  if (!user || user.getUint32(12, true) === LOCKED) throw new Error('It is locked')

  // Each time the file was saved, a list with the new positions was appended. The newest position counts.
  const places = new Map<number, number>()
  let documentId = 0
  // Prevents an endless loop in a damaged file.
  const saves = new Set<number>()
  for (
    let edit = user.getUint32(16, true);
    edit && !saves.has(edit);
    edit = file.getUint32(edit + 16, true)
  ) {
    saves.add(edit)
    documentId ||= file.getUint32(edit + 24, true)
    const { from, length } = entryAt(file, file.getUint32(edit + 20, true))
    for (let at = from; at < from + length;) {
      const run = file.getUint32(at, true)
      const [first, count] = [run & 0xfffff, run >>> 20]
      for (let more = 0; more < count; more++)
        if (!places.has(first + more)) places.set(first + more, file.getUint32(at + 4 + more * 4, true))
      at += 4 + count * 4
    }
  }

  const textIn = ({ type, from, length }: Entry) =>
    type === TEXT
      ? utf16.decode(part(file, from, length))
      : type === NARROW_TEXT
        ? narrow.decode(part(file, from, length))
        : undefined
  /**
   * The texts in an entry and the entries below it. Some texts are stored in the list of slides, and are only referred
   * to here.
   */
  function wordsIn(entry: Entry, listed: string[]): string[] {
    if (entry.type === TEXT_OF_LIST) return [listed[file.getUint32(entry.from, true)] ?? '']
    if (!entry.holds) return [textIn(entry) ?? '']
    return [...entriesIn(file, entry.from, entry.length)].flatMap((one) => wordsIn(one, listed))
  }

  const { from, length } = entryAt(file, places.get(documentId)!)
  const list = [...entriesIn(file, from, length)].find(({ type, instance }) => type === SLIDES && !instance)
  const slides: { place: number; listed: string[] }[] = []
  for (const entry of list ? entriesIn(file, list.from, list.length) : []) {
    if (entry.type === SLIDE)
      slides.push({ place: places.get(file.getUint32(entry.from, true))!, listed: [] })
    const text = textIn(entry)
    if (text !== undefined) slides.at(-1)?.listed.push(text)
  }
  return slides.map(({ place, listed }) =>
    wordsIn(entryAt(file, place), listed).map(readable).filter(Boolean).join('\n'),
  )
}
