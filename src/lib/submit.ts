import { readonly, ref, type Ref } from 'vue'
import { hasActed } from './news'

export interface Submit<A extends unknown[]> {
  run: (...args: A) => Promise<void>
  busy: Readonly<Ref<boolean>>
}

/**
 * The double-tap lock for all buttons. The action runs once; further taps are ignored until it has failed or, when it
 * answers true ("done, the page is closing"), for good. An exception unlocks the button and is passed on to the
 * caller.
 */
export function useSubmit<A extends unknown[]>(action: (...args: A) => Promise<boolean | void>): Submit<A> {
  const busy = ref(false)
  async function run(...args: A) {
    if (busy.value) return
    busy.value = true
    hasActed()
    let closing: boolean | void = false
    try {
      closing = await action(...args)
    } finally {
      if (closing !== true) busy.value = false
    }
  }
  return { run, busy: readonly(busy) }
}
