/*
 * Lets visitors and users with a stored acceptance through, and shows others the terms in a
 * separate Vue app in its own element. The two answers settle the promise, while closing removes
 * the app and its element. If the component can't be loaded, the user gets a message and the
 * result is false.
 */
import { createApp, h } from 'vue'
import { noNetwork } from '@/api/request'
import { showOnlyText } from '@/platform/feedback'
import { holding } from '@/platform/feedback/holds'
import { storage } from '@/platform/storage'
import { session } from '@/session'

/** Whether the user may go into the community: visitors always, others once they have accepted its terms. */
export async function mayEnterCommunity(): Promise<boolean> {
  if (!session.loggedIn || storage.get('XEprivacy') === 'XEagree') return true
  const part = await import('./parts/ComplianceAgree.vue').catch(() => undefined)
  if (!part) {
    showOnlyText(noNetwork)
    return false
  }
  const { default: ComplianceAgree } = part
  return new Promise((resolve) => {
    const place = document.body.appendChild(document.createElement('div'))
    const app = createApp({
      render: () =>
        h(ComplianceAgree, {
          ref: 'terms',
          onAgree: () => resolve(true),
          onDisagree: () => resolve(false),
          onClosed: leave,
        }),
      async mounted() {
        // After a falsy result no answer is awaited: the promise resolves to false and the app
        // goes.
        if (await (this.$refs.terms as InstanceType<typeof ComplianceAgree>).openCompliance()) return
        resolve(false)
        leave()
      },
    })
    // `render` and `mounted` use `leave`, so it has to exist before `mount` runs them.
    const leave = holding(() => {
      app.unmount()
      place.remove()
    })
    app.mount(place)
  })
}
