import { onBeforeUnmount, onMounted, ref, watch, type Ref } from 'vue'
import type { Message } from '@/api/records/im'

/** The ids of the messages that the user has unfolded. They stay unfolded when the list draws their rows again. */
const unfolded = new Set<string>()

/**
 * Folds the long content of a message. `long` says whether it is too high to be shown folded; this is measured again
 * when the content grows, for instance when its pictures have loaded.
 */
export function useFold(
  { messageClientId: id }: Partial<Message>,
  content: Readonly<Ref<HTMLElement | null | undefined>>,
): { long: Ref<boolean>; folded: Ref<boolean> } {
  const long = ref(false)
  const folded = ref(!id || !unfolded.has(id))
  watch(folded, (now) => id && (now ? unfolded.delete(id) : unfolded.add(id)))

  const measure = () => {
    const { scrollHeight, clientHeight } = content.value!
    // While it is unfolded, its full height is visible, so there is nothing to measure.
    if (folded.value) long.value = scrollHeight > clientHeight + 1
  }
  let watching: ResizeObserver | undefined
  onMounted(() => {
    long.value = !folded.value
    measure()
    watching = new ResizeObserver(measure)
    for (const part of [content.value!, ...content.value!.children]) watching.observe(part)
  })
  onBeforeUnmount(() => watching?.disconnect())
  return { long, folded }
}
