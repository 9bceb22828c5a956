/** The first character under each letter in Chinese collation. No syllable begins with I, U or V. */
const FIRST = [...'阿八嚓哒妸发旮哈讥咔垃妈拏噢妑七呥仨它穵夕丫帀']
const LETTERS = [...'ABCDEFGHJKLMNOPQRSTWXYZ']
/** Surnames whose pronunciation differs from that of the same character elsewhere. */
const SURNAMES: Record<string, string> = {
  曾: 'Z',
  单: 'S',
  查: 'Z',
  仇: 'Q',
  解: 'X',
  区: 'O',
  翟: 'Z',
}

const pinyin = new Intl.Collator('zh-CN-u-co-pinyin')

/** The index letter of a name: its first letter, that of its pinyin, its digit, or "#". */
export function letterOf(name: string): string {
  const first = String.fromCodePoint(name.trim().codePointAt(0) ?? 35)
  if (/[a-z\d]/i.test(first)) return first.toUpperCase()
  if (SURNAMES[first]) return SURNAMES[first]
  if (!/\p{Script=Han}/u.test(first)) return '#'
  let at = LETTERS.length - 1
  while (at > 0 && pinyin.compare(first, FIRST[at]!) < 0) at--
  return LETTERS[at]!
}

export interface LetterPart<T> {
  letter: string
  rows: T[]
}

/** Groups rows by the index letter of their names: digits, letters, and "#" at the end. */
export function byLetter<T extends { name: string }>(rows: readonly T[]): LetterPart<T>[] {
  const parts = new Map<string, T[]>()
  for (const row of rows) {
    const letter = letterOf(row.name)
    const part = parts.get(letter)
    if (part) part.push(row)
    else parts.set(letter, [row])
  }
  const place = (letter: string) => (letter === '#' ? '~' : letter)
  return [...parts]
    .sort(([one], [other]) => (place(one) < place(other) ? -1 : 1))
    .map(([letter, found]) => ({ letter, rows: found }))
}
