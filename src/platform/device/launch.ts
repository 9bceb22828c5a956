/** What the address with which the app was opened says, such as one that stood in a code. */
export const launchedWith = (name: string): string =>
  globalThis.location ? (new URLSearchParams(location.search).get(name) ?? '') : ''
