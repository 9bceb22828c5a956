import { createApp, type Component } from 'vue'
import { onBackKey } from '../pages/back'
import { holding } from './holds'

/**
 * Shows a component over the whole app until it emits `done`, and answers the event's value. The back key and a
 * logout close it, too, without a value.
 */
export function cover<Result>(screen: Component, props: object = {}): Promise<Result | undefined> {
  return new Promise((resolve) => {
    const app = createApp(screen, { ...props, onDone: (result?: Result) => end(result) })
    const place = document.body.appendChild(document.createElement('div'))
    const letBack = onBackKey(() => {
      end()
      return true
    })
    const close = holding(() => {
      letBack()
      app.unmount()
      place.remove()
      resolve(undefined)
    })
    const end = (result?: Result) => {
      resolve(result)
      close()
    }
    app.mount(place)
  })
}
