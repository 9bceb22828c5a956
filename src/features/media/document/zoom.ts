/*
 * Turns touch and double-click events on a frame into a zoom factor between 1 and 5, which the
 * caller uses to draw the content. During a pinch only a CSS transform changes; lifting a finger
 * removes it and passes the final factor to enlarge, which sets the zoom and corrects the scroll
 * position. The gesture's state is shared by the three touch handlers, and the listeners live as
 * long as the component is mounted.
 */
import { nextTick, onBeforeUnmount, onMounted, ref, type Ref, type ShallowRef } from 'vue'

const largest = 5

/**
 * Zooms the content of a scrolling frame, with two fingers or a double tap. The point between the fingers stays in its
 * place.
 */
export function useZoom(
  frame: Readonly<ShallowRef<HTMLElement | null>>,
  content: Readonly<ShallowRef<HTMLElement | null>>,
): Ref<number> {
  const zoom = ref(1)
  const within = (wanted: number) => Math.min(largest, Math.max(1, wanted))

  async function enlarge(to: number, x: number, y: number) {
    const { left, top } = frame.value!.getBoundingClientRect()
    const { scrollLeft, scrollTop } = frame.value!
    const by = to / zoom.value
    zoom.value = to
    // The content must have its new size before scrolling, or the browser would limit the position
    // to the old size. With the frame scrolled by 100 and the finger 50 px from its left edge,
    // doubling gives (100 + 50) × 2 − 50 = 250.
    await nextTick()
    frame.value?.scrollTo((scrollLeft + x - left) * by - (x - left), (scrollTop + y - top) * by - (y - top))
  }

  let begun: { apart: number; x: number; y: number } | undefined
  let factor = 1
  const apartOf = ([a, b]: TouchList) => Math.hypot(a!.clientX - b!.clientX, a!.clientY - b!.clientY)

  function touched({ touches }: TouchEvent) {
    if (touches.length !== 2) return
    const [a, b] = touches
    begun = { apart: apartOf(touches), x: (a!.clientX + b!.clientX) / 2, y: (a!.clientY + b!.clientY) / 2 }
    factor = 1
  }
  function moved(event: TouchEvent) {
    if (!begun || event.touches.length !== 2) return
    event.preventDefault()
    // The limits apply to the resulting zoom, not to the gesture. At zoom 2, fingers moving from
    // 100 to 300 px apart ask for 6, get 5, and the factor is 2.5.
    factor = within((zoom.value * apartOf(event.touches)) / begun.apart) / zoom.value
    const { left, top } = content.value!.getBoundingClientRect()
    const [x, y] = [begun.x - left, begun.y - top]
    // During the gesture the drawn content is only scaled. It is drawn again when the fingers are lifted.
    const at = content.value!.style
    // Set only on the first move: afterwards the measured rectangle includes the scaling, and the
    // origin would drift.
    if (!at.transform) at.transformOrigin = `${x}px ${y}px`
    at.transform = `scale(${factor})`
  }
  function released({ touches }: TouchEvent) {
    // The first lifted finger ends the pinch. The second finds `begun` empty and does nothing.
    if (!begun || touches.length > 1) return
    const { x, y } = begun
    begun = undefined
    content.value!.style.transform = ''
    if (factor !== 1) void enlarge(zoom.value * factor, x, y)
  }
  const tapped = ({ clientX, clientY }: MouseEvent) =>
    void enlarge(zoom.value > 1 ? 1 : 2.5, clientX, clientY)

  const listeners = {
    touchstart: touched,
    touchmove: moved,
    touchend: released,
    touchcancel: released,
    dblclick: tapped,
  }
  const names = Object.keys(listeners) as (keyof typeof listeners)[]
  onMounted(() => {
    // The listeners can't be passive, because `moved` has to stop the browser's own scrolling and
    // zooming.
    for (const name of names)
      frame.value!.addEventListener(name, listeners[name] as EventListener, { passive: false })
  })
  onBeforeUnmount(() => {
    for (const name of names) frame.value?.removeEventListener(name, listeners[name] as EventListener)
  })
  return zoom
}
