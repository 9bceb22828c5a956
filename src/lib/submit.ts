import { computed, ref, type Ref } from 'vue'
import { hasActed } from './news'

/** How many questions lie over the page. */
export const questionsOpen = ref(0)

export interface Submit<A extends unknown[]> {
  run: (...args: A) => Promise<void>
  /** The action is under way. While it asks the user something it isn't: no button says "提交中" behind the question. */
  busy: Readonly<Ref<boolean>>
}

/**
 * The double-tap lock for all buttons. The action runs once; further taps are ignored until it has failed or, when it
 * answers true ("done, the page is closing"), for good. An exception unlocks the button and is passed on to the
 * caller.
 */
export function useSubmit<A extends unknown[]>(action: (...args: A) => Promise<boolean | void>): Submit<A> {
  const locked = ref(false)
  async function run(...args: A) {
    if (locked.value) return
    locked.value = true
    hasActed()
    let closing: boolean | void = false
    try {
      closing = await action(...args)
    } finally {
      if (closing !== true) locked.value = false
    }
  }
  return { run, busy: computed(() => locked.value && !questionsOpen.value) }
}
