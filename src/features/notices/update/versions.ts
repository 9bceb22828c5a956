/** Each part of "3.2.10" in four places, so that texts compare as versions do. */
const keyOf = (version: string) =>
  version
    .split('.')
    .map((part) => part.padStart(4, '0'))
    .join('')

/** A longer one counts as newer: 1.2.0 comes after 1.2. */
export const isNewer = (version: string, than: string): boolean => keyOf(version) > keyOf(than)
