import { emit } from '../events'
import type { PushedNotice } from '.'
import './banner.css'

/** Shows a notice at the top of whatever is open. */
export function arrive(notice: PushedNotice): void {
  const banner = document.createElement('button')
  banner.className = 'pushed'
  for (const [tag, text] of [
    ['small', '维途'],
    ['b', notice.title],
    ['span', notice.content],
  ] as const)
    banner.appendChild(document.createElement(tag)).textContent = text
  const going = setTimeout(() => banner.remove(), 6000)
  banner.onclick = () => {
    clearTimeout(going)
    banner.remove()
    emit('noticeTapped', notice)
  }
  // Before the page, so that it is read aloud first.
  document.body.prepend(banner)
}
