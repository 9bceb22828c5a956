/** A drop-down of `FilterBar` with its options. */
export interface Filter {
  key: string
  /** The heading if nothing is selected. */
  all: string
  options: { name: string; value: string | number }[]
  /** Only one option can be selected. */
  single?: boolean
  /** Offers a button that selects all options. */
  whole?: boolean
  /** The selection after "重置"; by default none. */
  standard?: (string | number)[]
}
/** The selected values by the filters' keys. */
export type Chosen = Record<string, (string | number)[]>

/** The selected values, in the order of the options. */
export const chosenOf = ({ options }: Filter, marks: (string | number)[] = []) =>
  options.map(({ value }) => value).filter((value) => marks.includes(value))

export const isFiltered = (chosen: Chosen): boolean => Object.values(chosen).some(({ length }) => length > 0)

/** The text of a heading: the first selected option or, `joined`, all of them, shortened. */
export function headingOf(
  { all, options, single }: Filter,
  chosen: (string | number)[] = [],
  joined = false,
) {
  const names = options.filter(({ value }) => chosen.includes(value)).map(({ name }) => name)
  const text = joined && !single ? names.join(';') : ''
  return text.length > 4 ? `${text.slice(0, 4)}...` : text || (names[0] ?? all)
}

/** The selection after a tap on an option, for single and for multiple choice. */
export function toggled({ single }: Filter, marks: (string | number)[] = [], value: string | number) {
  const others = marks.filter((mark) => mark !== value)
  if (others.length < marks.length) return others
  return single ? [value] : [...marks, value]
}
