/** The serial number on a device's label, whose code may hold a suffix in brackets and further lines. */
export const serialOf = (scanned: string): string =>
  scanned
    .replace(/( {2})+/g, '\n')
    .split(/[\r\n()]+/)
    .find((piece) => piece) ?? ''
