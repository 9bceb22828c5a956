import type { Directive } from 'vue'

const LONG = 500
/** The tolerance in pixels, since a finger always moves a little. */
const STILL = 10

type Handler = (finger: PointerEvent) => void
type Held = HTMLElement & { held?: Handler }

/**
 * A directive for long presses: `v-long-press="remove"`. The event names the element that was pressed. The click that
 * follows is suppressed, and so is the phone's own context menu.
 */
export const vLongPress: Directive<Held, Handler> = {
  mounted(element, { value }) {
    element.held = value
    // The other listeners are only added by a press, since a list may have hundreds of rows.
    element.addEventListener('pointerdown', (event) => press(element, event))
  },
  updated(element, { value }) {
    element.held = value
  },
}

const pressed = new WeakMap<Held, AbortController>()

function press(element: Held, from: PointerEvent): void {
  pressed.get(element)?.abort()
  const press = new AbortController()
  pressed.set(element, press)
  const { signal } = press
  let done = false
  const timer = setTimeout(() => {
    done = true
    element.held?.(from)
  }, LONG)
  const stop = () => clearTimeout(timer)
  signal.addEventListener('abort', stop)

  const moved = ({ clientX, clientY }: PointerEvent) =>
    Math.hypot(clientX - from.clientX, clientY - from.clientY) > STILL && stop()
  element.addEventListener('pointermove', moved, { signal })
  for (const end of ['pointerup', 'pointercancel', 'pointerleave'])
    element.addEventListener(end, stop, { signal })
  element.addEventListener('contextmenu', (event) => event.preventDefault(), { signal })
  // The click at the end of the press must not reach what has just opened under the finger.
  document.addEventListener(
    'click',
    (event) => {
      press.abort()
      if (!done) return
      event.preventDefault()
      event.stopPropagation()
    },
    { capture: true, signal },
  )
  // Often there is no such click. Then the next tap must not be suppressed.
  for (const end of ['pointerup', 'pointercancel'])
    document.addEventListener(end, () => setTimeout(() => press.abort(), 300), { capture: true, signal })
}
