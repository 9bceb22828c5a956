import { onBeforeUnmount, onMounted, ref, watch, type Ref } from 'vue'
import type { Message } from '@/api/records/im'

/** What the user has unfolded stays so, also when its row was out of sight meanwhile. */
const unfolded = new Set<string>()

/**
 * Whether something in a message is longer than its place shows while it is folded, which it is at first. Looks again
 * when it grows, as with its pictures.
 */
export function useFold(
  { messageClientId: id }: Partial<Message>,
  content: Readonly<Ref<HTMLElement | null | undefined>>,
): { long: Ref<boolean>; folded: Ref<boolean> } {
  const long = ref(false)
  const folded = ref(!id || !unfolded.has(id))
  watch(folded, (now) => id && (now ? unfolded.delete(id) : unfolded.add(id)))

  const look = () => {
    const { scrollHeight, clientHeight } = content.value!
    // Unfolded there is nothing to compare with.
    if (folded.value) long.value = scrollHeight > clientHeight + 1
  }
  let watching: ResizeObserver | undefined
  onMounted(() => {
    long.value = !folded.value
    look()
    watching = new ResizeObserver(look)
    for (const part of [content.value!, ...content.value!.children]) watching.observe(part)
  })
  onBeforeUnmount(() => watching?.disconnect())
  return { long, folded }
}
