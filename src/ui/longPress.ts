import type { Directive } from 'vue'

const LONG = 500
/** The tolerance in pixels: a finger never rests quite still. */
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
    // A list has hundreds of these: what a press needs comes with it.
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
  // What has opened under the finger mustn't take the tap that ends the press for its own.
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
  // Often none comes, and the next tap is another one.
  for (const end of ['pointerup', 'pointercancel'])
    document.addEventListener(end, () => setTimeout(() => press.abort(), 300), { capture: true, signal })
}
