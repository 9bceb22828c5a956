import type { Directive } from 'vue'

const LONG = 500
/** A finger never rests quite still. */
const STILL = 10

type Handler = (finger: PointerEvent) => void
type Held = HTMLElement & { held?: Handler }

/**
 * `v-long-press="remove"`: a finger rests on the element, or on something in it, which the event tells. The tap that ends it then does nothing else, and the
 * phone's own menu stays away.
 */
export const vLongPress: Directive<Held, Handler> = {
  mounted(element, { value }) {
    element.held = value
    let timer: ReturnType<typeof setTimeout> | undefined
    let from = { x: 0, y: 0 }
    let done = false
    const stop = () => clearTimeout(timer)

    element.addEventListener('pointerdown', (finger) => {
      from = { x: finger.clientX, y: finger.clientY }
      done = false
      stop()
      timer = setTimeout(() => {
        done = true
        element.held?.(finger)
      }, LONG)
    })
    element.addEventListener('pointermove', ({ clientX, clientY }) => {
      if (Math.hypot(clientX - from.x, clientY - from.y) > STILL) stop()
    })
    for (const end of ['pointerup', 'pointercancel', 'pointerleave']) element.addEventListener(end, stop)
    element.addEventListener('contextmenu', (event) => event.preventDefault())
    element.addEventListener(
      'click',
      (event) => {
        if (!done) return
        done = false
        event.preventDefault()
        event.stopPropagation()
      },
      { capture: true },
    )
  },
  updated(element, { value }) {
    element.held = value
  },
}
