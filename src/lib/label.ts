/** Splits the text of a device label's code into its parts, at line breaks, double blanks and brackets. */
export const piecesOf = (label: string): string[] =>
  label
    .replaceAll('  ', '\n')
    .split(/[\r\n()]+/)
    .filter(Boolean)
