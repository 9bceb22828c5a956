import type Sortable from 'sortablejs'
import type { SortableEvent } from 'sortablejs'
import { onBeforeUnmount, onMounted, type Ref } from 'vue'
import { vibrate } from '@/platform/device'
import './sortable.css'

export interface Sorting {
  /** The row has moved from one index to another; called at each step of the drag. */
  move: (from: number, to: number) => void
  /** Rows that can't be dragged, and that others can't pass. */
  locked?: (index: number) => boolean
  /** The part of a row by which it is dragged; by default the whole row. */
  handle?: string
  /** The drag has ended. */
  end?: () => void
}

/** Without the library, the list can't be sorted, but still works. */
const load = () =>
  import('sortablejs').then(
    ({ default: Library }) => Library,
    (error: unknown) => void console.warn('Rows can not be sorted now', error),
  )
/** Preloads the sorting library, since there may be no network later. */
export const preloadSorting = (): unknown => load()

/**
 * Drag and drop: lets the user reorder the rows of a list after a long press. The rows need keys of their own, not
 * their indexes.
 *
 *     useSortable(list, { move: (from, to) => rows.value.splice(to, 0, ...rows.value.splice(from, 1)) })
 */
export function useSortable(
  list: Readonly<Ref<HTMLElement | null>>,
  { move, locked = () => false, handle, end }: Sorting,
): void {
  let sortable: Sortable | undefined
  let at = 0

  /** Whether there is no locked row between the two. */
  function mayCross(one: Element, other: Element): boolean {
    const rows = [...list.value!.children]
    const [from, to] = [rows.indexOf(one), rows.indexOf(other)]
    return !rows.some(
      (_, index) =>
        index !== from && index >= Math.min(from, to) && index <= Math.max(from, to) && locked(index),
    )
  }

  onMounted(async () => {
    const Library = await load()
    if (!list.value || !Library) return
    sortable = Library.create(list.value, {
      handle,
      filter: (_event, row) => locked([...list.value!.children].indexOf(row)),
      preventOnFilter: false,
      // The browser's own drag and drop doesn't scroll a long list on phones.
      forceFallback: true,
      fallbackOnBody: true,
      fallbackTolerance: 4,
      delay: 300,
      delayOnTouchOnly: true,
      touchStartThreshold: 10,
      animation: 180,
      ghostClass: 'sort-place',
      fallbackClass: 'sort-picked',
      onChoose: () => vibrate(),
      onStart: ({ oldIndex }: SortableEvent) => void (at = oldIndex!),
      onMove: ({ dragged, related }) => mayCross(dragged, related),
      onChange({ newIndex }: SortableEvent) {
        if (newIndex === undefined || newIndex === at) return
        const from = at
        at = newIndex
        move(from, newIndex)
      },
      onEnd: () => end?.(),
    })
  })
  onBeforeUnmount(() => sortable?.destroy())
}
