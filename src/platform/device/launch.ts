/** Reads a query parameter of the URL with which the app was opened, for instance from a QR code. */
export const launchedWith = (name: string): string =>
  globalThis.location ? (new URLSearchParams(location.search).get(name) ?? '') : ''
