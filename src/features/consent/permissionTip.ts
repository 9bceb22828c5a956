import './permissionTip.css'

let shown: HTMLElement | undefined
let going: ReturnType<typeof setTimeout> | undefined

/** Explains at the top of the screen what a permission is for, while the system asks for it. A tap closes it. */
export function permissionTip(title: string, content: string, seconds = 4): void {
  const close = () => {
    clearTimeout(going)
    shown?.remove()
  }
  close()
  const banner = document.createElement('button')
  banner.className = 'permission-tip'
  banner.appendChild(document.createElement('b')).textContent = title
  banner.appendChild(document.createElement('span')).textContent = content
  banner.onclick = close
  document.body.append(banner)
  shown = banner
  going = setTimeout(close, seconds * 1000)
}
