import { CFB } from '@e965/xlsx'

/** A stream of an old Office file, which is a small file system of its own. */
type Open = (name: string) => DataView | undefined

/** The words of a file from before 2007: of a Word file in one, of a presentation by its slides. */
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
/** The signs of Western Europe, one byte each. */
const narrow = new TextDecoder('windows-1252')
const part = (view: DataView, from: number, length: number) =>
  new Uint8Array(view.buffer, from, Math.min(length, view.byteLength - from))

// ---- Word ----

function textOfWord(word: DataView, open: Open): string {
  const flags = word.getUint16(0x0a, true)
  const isLocked = !!(flags & 0x100)
  const table = open(flags & 0x200 ? '/1Table' : '/0Table')
  if (isLocked || !table) throw new Error('It is locked, or older than Word 97')

  // The text lies in pieces. Their list comes behind changes of layout that were never tidied up.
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
  // Behind the text itself come footnotes, headers and the like.
  return readable(text.slice(0, word.getUint32(0x4c, true)))
}

/** Signs that stand for something else. A field is the code from which its result comes, then that. */
const [CELL, FIELD, RESULT, END] = ['\u0007', '\u0013', '\u0014', '\u0015']
const BREAKS = '\r\u000b\u000c'

function readable(text: string): string {
  let said = ''
  /** Of each field around, whether its code is what comes now. */
  const codes: boolean[] = []
  for (const sign of text) {
    if (sign === FIELD) codes.push(true)
    else if (sign === RESULT) codes[codes.length - 1] = false
    else if (sign === END) codes.pop()
    else if (codes.includes(true)) continue
    // Behind the last cell of a row comes one more.
    else if (sign === CELL) said = said.endsWith('\t') ? `${said.slice(0, -1)}\n` : `${said}\t`
    else if (BREAKS.includes(sign)) said += '\n'
    else if (sign >= ' ' || sign === '\t') said += sign
  }
  return said.replace(/\n{3,}/g, '\n\n').trim()
}

// ---- PowerPoint ----

const [SLIDES, SLIDE, TEXT, NARROW_TEXT, TEXT_OF_LIST] = [0x0ff0, 0x03f3, 0x0fa0, 0x0fa8, 0x0f9e]
/** A file whose words are encrypted begins with this. */
const LOCKED = 0xf3d1c4df

interface Entry {
  type: number
  instance: number
  /** It holds others. */
  holds: boolean
  from: number
  length: number
}

/** The entries of a part of the file, one after the other. */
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

  // Each save adds what has changed, with a list of where that lies: the newest list counts.
  const places = new Map<number, number>()
  let documentId = 0
  // A broken file may lead round in a circle.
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
  /** All words below an entry; some stand in the list of slides, and are only meant here. */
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
