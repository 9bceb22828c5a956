export { default as WebView } from './WebView.vue'

/** The origin of web pages on a development machine, which has no second host name: the same host with another port. */
function elsewhere({ protocol, hostname, port }: Location): string {
  const other = { localhost: '127.0.0.1', '127.0.0.1': 'localhost' }[hostname]
  return other ? `${protocol}//${other}:${port}` : `${protocol}//${hostname}:${Number(port) + 2000}`
}

/**
 * Answers the full URL of a web page. Pages of the app's own host are loaded from a separate origin: on the app's own
 * one they could read the user's login, or would have to be sandboxed.
 */
export function webAddress(address: string): string {
  const url = new URL(address, location.href)
  if (url.origin !== location.origin) return url.href
  const host = (import.meta.env?.VITE_PAGES_HOST as string | undefined) || elsewhere(location)
  return host + url.pathname + url.search + url.hash
}
