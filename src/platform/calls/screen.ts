import { createApp, type Component } from 'vue'

type Load = () => Promise<{ default: Component }>

let load: Load | undefined
let shown: Promise<unknown> | undefined

/** Registers the component that draws calls; it reads `call` and lies over the whole app. */
export const drawCallsWith = (screen: Load) => void (load = screen)

export function showScreen(): void {
  shown ??= load?.().then(
    ({ default: Screen }) =>
      createApp(Screen).mount(document.body.appendChild(document.createElement('div'))),
    () => (shown = undefined),
  )
}
