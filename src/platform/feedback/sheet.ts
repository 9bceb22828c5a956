/*
 * Lets the user pick from a list in a sheet that is a Vue app of its own; answers the index, or -1
 * when it closes without a choice.
 */
import { ActionSheet } from 'vant'
import 'vant/es/action-sheet/style'
import { createApp, h, ref } from 'vue'

export function askSheet(items: string[], title: string): Promise<number> {
  return new Promise((resolve) => {
    const show = ref(true)
    const place = document.body.appendChild(document.createElement('div'))
    const leave = (index: number) => {
      show.value = false
      resolve(index)
    }
    const app = createApp({
      render: () =>
        h(ActionSheet, {
          show: show.value,
          title,
          cancelText: '取消',
          actions: items.map((name) => ({ name })),
          onSelect: (_: unknown, index: number) => leave(index),
          'onUpdate:show': (open: boolean) => open || leave(-1),
          // The app goes only now, since unmounting it in `leave` would cut off the closing
          // animation.
          onClosed() {
            app.unmount()
            place.remove()
          },
        }),
    })
    app.mount(place)
  })
}
