/** Pads each part of "3.2.10" to four digits, so that versions can be compared as texts. */
const keyOf = (version: string) =>
  version
    .split('.')
    .map((part) => part.padStart(4, '0'))
    .join('')

/** With an equal beginning the longer version counts as newer: 1.2.0 comes after 1.2. */
export const isNewer = (version: string, than: string): boolean => keyOf(version) > keyOf(than)
