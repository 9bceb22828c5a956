export { default as WebView } from './WebView.vue'

/** On this machine, and on a phone in its network, the web pages have no host name of their own. */
function elsewhere({ protocol, hostname, port }: Location): string {
  const other = { localhost: '127.0.0.1', '127.0.0.1': 'localhost' }[hostname]
  return other ? `${protocol}//${other}:${port}` : `${protocol}//${hostname}:${Number(port) + 2000}`
}

/**
 * The whole address of a web page. Those of the app's own host come from the one that the maker's web pages have for
 * themselves: a page from where the app is could reach the user's login, or would have to be locked up.
 */
export function webAddress(address: string): string {
  const url = new URL(address, location.href)
  if (url.origin !== location.origin) return url.href
  const host = (import.meta.env?.VITE_PAGES_HOST as string | undefined) || elsewhere(location)
  return host + url.pathname + url.search + url.hash
}
