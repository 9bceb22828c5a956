import { createApp, defineComponent, h, onMounted, ref } from 'vue'
import { noNetwork } from '@/api/request'
import { showOnlyText } from '@/platform/feedback'
import { holding } from '@/platform/feedback/holds'
import { storage } from '@/platform/storage'
import { session } from '@/session'

/** Whether the user may enter the community: visitors always, others after they have accepted its terms. */
export async function mayEnterCommunity(isWanted?: () => boolean): Promise<boolean> {
  if (!session.loggedIn || storage.get('XEprivacy') === 'XEagree') return true
  const { setPolicyByCommunity } = await import('./policy')
  const agrees = await askForTerms(async (agrees) => {
    // Accepting the terms also allows the community to record what the user looks at. Declining doesn't change that
    // setting.
    return !agrees || setPolicyByCommunity(true)
  }, isWanted)
  if (agrees) storage.set('XEprivacy', 'XEagree')
  return !!agrees
}

type Save = (agrees: boolean) => Promise<boolean>

/** A tab and a button on it may both ask, but only one dialog is shown. */
let asking: Promise<boolean | undefined> | undefined

/**
 * Shows the community's terms. Answers whether the user agrees, after `save` has succeeded; undefined if the terms
 * can't be loaded. With `isWanted` the dialog opens by itself, not by a tap: it loads without an indicator, and is
 * shown only if `isWanted` still answers true then.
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
