import { computed, reactive, shallowRef } from 'vue'

/**
 * Turns a pop-up into a promise: `ask` opens it and waits for the answer, which is undefined when the user dismisses
 * it. The last question stays while the pop-up fades out.
 */
export function useQuestion<Asked = undefined, Answer = true>() {
  const asked = shallowRef<Asked>()
  const shown = shallowRef(false)
  let settle: ((answer?: Answer) => void) | undefined

  function answer(given?: Answer) {
    shown.value = false
    settle?.(given)
    settle = undefined
  }
  return reactive({
    asked,
    /** For the pop-up's `v-model`. */
    open: computed({ get: () => shown.value, set: (open) => open || answer() }),
    answer,
    ask(question: Asked): Promise<Answer | undefined> {
      settle?.()
      asked.value = question
      shown.value = true
      return new Promise((resolve) => (settle = resolve))
    },
  })
}
