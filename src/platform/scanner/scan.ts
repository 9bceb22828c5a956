/*
 * Shows the scanner in a Vue app of its own and resolves with the code, or with undefined when the
 * user leaves or presses the back key.
 */
import { createApp } from 'vue'
import { holding } from '../feedback/holds'
import { onBackKey } from '../pages/back'
import ScanScreen from './ScanScreen.vue'
import type { Kind, Scanned } from '.'

/** It lies over the whole app, so it is an app of its own. */
export function scan(kind: Kind): Promise<Scanned | undefined> {
  return new Promise((resolve) => {
    const answer = (code?: Scanned) => {
      close()
      resolve(code)
    }
    const app = createApp(ScanScreen, { kind, onRead: answer, onLeave: () => answer() })
    const place = document.body.appendChild(document.createElement('div'))
    const letBack = onBackKey(() => {
      answer()
      return true
    })
    const close = holding(() => {
      letBack()
      app.unmount()
      place.remove()
    })
    // Mounted last, since the screen's events lead to close, which must be assigned by then.
    app.mount(place)
  })
}
