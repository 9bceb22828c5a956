import { waitedFor } from '../ahead'
import { onBackKey } from '../pages/back'
import { holding } from './holds'
import './toast.css'

type Box = HTMLElement | undefined

function box(text: string, { loading = false, blocks = false } = {}): Box {
  if (typeof document === 'undefined') return
  const element = document.createElement('div')
  element.className = `toast${loading ? ' loading' : ''}${blocks ? ' blocks' : ''}`
  element.role = loading ? 'status' : 'alert'
  element.appendChild(document.createElement('div')).textContent = text
  document.body.append(element)
  return element
}

/** The toast. It hides a loading indicator; a loading indicator doesn't hide it, since it lies above. */
let message: Box
let loading: Box
let ending: ReturnType<typeof setTimeout> | undefined

function show(next: Box): void {
  clearTimeout(ending)
  message?.remove()
  message = next
}
function load(next: Box): void {
  loading?.remove()
  loading = next
}

/** The minimum time in milliseconds that a toast stays before the next one replaces it. */
const READING = 1200
let since = 0
/** The queue of toasts; when it gets long, only the last ones are shown. */
const waiting: [text: string, seconds: number][] = []
const MOST = 2
let following: ReturnType<typeof setTimeout> | undefined

export function showOnlyText(text: string, seconds = 2): void {
  const left = message && message.textContent !== text ? since + READING - performance.now() : 0
  if (left <= 0 && !waiting.length) return tell(text, seconds)
  if (waiting.some(([one]) => one === text)) return
  waiting.push([text, seconds])
  if (waiting.length > MOST) waiting.shift()
  following ??= setTimeout(next, left)
}
function next(): void {
  const [text, seconds] = waiting.shift()!
  tell(text, seconds)
  following = waiting.length ? setTimeout(next, READING) : undefined
}
function tell(text: string, seconds: number): void {
  load(undefined)
  show(box(text))
  since = performance.now()
  ending = setTimeout(() => show(undefined), seconds * 1000)
}

/** Shows a loading indicator. With `mask` nothing can be tapped until it is hidden. */
export function showLoading(text = '', { mask = false } = {}): void {
  load(box(text, { loading: true, blocks: mask }))
}

export const hideLoading = (): void => load(undefined)

/** Shows a loading indicator while the work runs. Meanwhile the page can't be tapped or left. */
export async function withLoading<T>(text: string, work: () => Promise<T>): Promise<T> {
  showLoading(text, { mask: true })
  const letBack = holding(onBackKey(() => true))
  try {
    return await waitedFor(work())
  } finally {
    letBack()
    hideLoading()
  }
}

let endWaiting: (() => void) | undefined

/** Shows a loading indicator that also blocks the back key, until `closeWaiting` is called. */
export function showWaiting(text = ''): void {
  closeWaiting()
  const waiting = box(text, { loading: true, blocks: true })
  const letBack = onBackKey(() => true)
  endWaiting = holding(() => {
    waiting?.remove()
    letBack()
  })
}

export function closeWaiting(): void {
  endWaiting?.()
}
