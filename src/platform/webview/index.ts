export { default as WebView } from './WebView.vue'

/**
 * The whole address of a web page. On a desk our own come from this machine's other name, so that they can reach the
 * app no more than they can on a phone.
 */
export function webAddress(address: string): string {
  const url = new URL(address, location.href)
  if (url.origin === location.origin && url.hostname === 'localhost') url.hostname = '127.0.0.1'
  else if (url.origin === location.origin && url.hostname === '127.0.0.1') url.hostname = 'localhost'
  return url.href
}
