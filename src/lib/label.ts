/** What a device's label says, piece by piece: its code parts them by lines, double blanks or brackets. */
export const piecesOf = (label: string): string[] =>
  label
    .replaceAll('  ', '\n')
    .split(/[\r\n()]+/)
    .filter(Boolean)
