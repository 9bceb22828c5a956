import type { Directive } from 'vue'

const LONG = 500
/** A finger never rests quite still. */
const STILL = 10

type Held = HTMLElement & { held?: () => void }

/**
 * `v-long-press="remove"`: a finger rests on the element. The tap that ends it then does nothing else, and the
 * phone's own menu stays away.
 */
export const vLongPress: Directive<Held, () => void> = {
  mounted(element, { value }) {
    element.held = value
    let timer: ReturnType<typeof setTimeout> | undefined
    let from = { x: 0, y: 0 }
    let done = false
    const stop = () => clearTimeout(timer)

    element.addEventListener('pointerdown', ({ clientX: x, clientY: y }) => {
      from = { x, y }
      done = false
      stop()
      timer = setTimeout(() => {
        done = true
        element.held?.()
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
