/*
 * Plays a page's closing animation by finger. A touch that starts near the stage's left edge adds
 * listeners; the first clear sideways move creates paused animations, later moves set their time,
 * and the release runs them forward or back before the stack is painted again.
 */
import { staysHere } from './back'
import { move, still } from './motion'
import { go, moving, paint, pagesOpen, tapsWait } from './stack'

const edge = 24

/**
 * Handles the swipe back from the left edge: the page follows the finger, and closes when it is released far enough.
 */
export function swipe(event: PointerEvent): void {
  const [over, under] = pagesOpen().toReversed()
  const style = over?.route.style
  if (!under || moving.value || event.pointerType !== 'touch' || still()) return
  if (!over?.frame || !under.frame || style?.disableSwipeBack || style?.popGesture === 'none') return

  const stage = event.currentTarget as HTMLElement
  if (event.clientX - stage.getBoundingClientRect().left > edge) return
  const width = stage.clientWidth
  let animations: Animation[] = []
  let speed = 0
  let last = event

  function drag(now: PointerEvent) {
    const gone = now.clientX - event.clientX
    // Without animations the gesture is undecided: more than 12 px up or down gives it up, less
    // than 8 px to the right waits.
    if (!animations.length) {
      if (Math.abs(now.clientY - event.clientY) > 12) return finish()
      if (gone < 8) return
      stage.setPointerCapture(now.pointerId)
      paint(under)
      const way = { motion: 'slide-in-right', duration: 1000, backwards: true, linear: true } as const
      animations = move(over!.frame!, under!.frame, way)
      for (const one of animations) one.pause()
    }
    speed = (now.clientX - last.clientX) / Math.max(1, now.timeStamp - last.timeStamp)
    last = now
    // The linear second maps onto the width: 195 of 390 px is time 500. The cap of 999 stays short
    // of the end, from where a forward play() would restart at 0.
    for (const one of animations) one.currentTime = Math.min(999, (Math.max(0, gone) / width) * 1000)
  }

  async function release({ type }: PointerEvent) {
    finish()
    if (!animations.length) return
    // The phone's own gesture took over. It is reported as the back key, so closing the page here would go back
    // twice.
    const isOwn = type === 'pointerup'
    // At width 390 a slow release past 195 px closes, and so does a short flick at 0.5 px/ms;
    // moving back at 0.3 px/ms stays, even beyond half.
    const goneFar = (last.clientX - event.clientX > width / 2 || speed > 0.4) && speed > -0.2
    const leaves = isOwn && goneFar && !staysHere()
    moving.value = tapsWait.value = true
    for (const one of animations) {
      one.updatePlaybackRate(leaves ? 4 : -4)
      one.play()
    }
    // A cancelled animation rejects its promise, which must not keep the flags below from being
    // reset.
    await Promise.allSettled(animations.map((one) => one.finished))
    moving.value = tapsWait.value = false
    // The stack may have changed during the wait, so the swiped page is closed only if it is still
    // on top.
    if (leaves && pagesOpen().at(-1) === over) go(pagesOpen().slice(0, -1), { motion: 'none', duration: 0 })
    else paint()
    for (const one of animations) one.cancel()
  }

  function finish() {
    stage.removeEventListener('pointermove', drag)
    stage.removeEventListener('pointerup', release)
    stage.removeEventListener('pointercancel', release)
  }
  stage.addEventListener('pointermove', drag)
  stage.addEventListener('pointerup', release)
  stage.addEventListener('pointercancel', release)
}
