/** Normalises an address: without host, trailing blank or double slashes. */
export function pathOf(address: string): string {
  const path = address.replace(/^https?:\/\/[^/]+/, '').replace(/[?#].*$/, '')
  let decoded = path
  try {
    decoded = decodeURIComponent(path)
  } catch {
    // Not encoded, then.
  }
  return decoded.replace(/\/{2,}/g, '/').trimEnd()
}
