import { createApp, defineComponent, h, onMounted, ref } from 'vue'
import { noNetwork } from '@/api/request'
import { showOnlyText } from '@/platform/feedback'
import { holding } from '@/platform/feedback/holds'
import { storage } from '@/platform/storage'
import { session } from '@/session'

/** Whether the user may go into the community: visitors always, others once they have accepted its terms. */
export async function mayEnterCommunity(isWanted?: () => boolean): Promise<boolean> {
  if (!session.loggedIn || storage.get('XEprivacy') === 'XEagree') return true
  const { setPolicyByCommunity } = await import('./policy')
  const agrees = await askForTerms(async (agrees) => {
    // The same words say what the community keeps. Declining them changes no switch that was set before.
    return !agrees || setPolicyByCommunity(true)
  }, isWanted)
  if (agrees) storage.set('XEprivacy', 'XEagree')
  return !!agrees
}

type Save = (agrees: boolean) => Promise<boolean>

/** Only one at a time: a tab and what is tapped on it may both ask. */
let asking: Promise<boolean | undefined> | undefined

/**
 * Shows the community's terms. Answers whether the user agrees, once `save` has taken that; nothing when the terms
 * can't be had. With `isWanted` nobody has tapped anything for it: they come silently, and only if it still holds then.
 */
export function askForTerms(save: Save, isWanted?: () => boolean): Promise<boolean | undefined> {
  asking ??= ask(save, isWanted).finally(() => (asking = undefined))
  return asking
}

async function ask(save: Save, isWanted?: () => boolean): Promise<boolean | undefined> {
  const part = await import('./parts/ComplianceAgree.vue').catch(() => undefined)
  if (!part) return void showOnlyText(noNetwork)
  const { default: ComplianceAgree } = part
  return new Promise((resolve) => {
    const place = document.body.appendChild(document.createElement('div'))
    const Terms = defineComponent(() => {
      const terms = ref<InstanceType<typeof ComplianceAgree>>()
      onMounted(async () => (await terms.value!.openCompliance()) || leave())
      return () =>
        h(ComplianceAgree, {
          ref: terms,
          save,
          isWanted,
          onAgree: () => resolve(true),
          onDisagree: () => resolve(false),
          onClosed: leave,
        })
    })
    const app = createApp(Terms)
    const leave = holding(() => {
      resolve(undefined)
      app.unmount()
      place.remove()
    })
    app.mount(place)
  })
}
