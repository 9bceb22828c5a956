import { ref, shallowRef, type Ref } from 'vue'
import { distance } from '@/lib/distance'
import { MINUTE } from '@/lib/time'
import { followLocation, getLocation, type Place } from '.'

export interface Located {
  /** Undefined until the first answer, and when the user refuses the app his location. */
  place: Ref<Place | undefined>
  locating: Ref<boolean>
  /** Answers where the user is now. Calls during a running search share its result. */
  locate: () => Promise<Place | undefined>
}

/**
 * For a page whose user will store where he is. While it shows, `place` follows the phone; before it is sent, `locate`
 * makes sure that it is new.
 */
export function useLocation(): Located {
  const place = shallowRef<Place>()
  const locating = ref(false)
  followLocation((found) => {
    // Where a phone lies still, its position trembles; the page needn't.
    const { value } = place
    const isSame = value?.fix && found?.address === value.address && distance(value, found) < 10
    if (!isSame || found.time - value.time > MINUTE / 2) place.value = found
  })

  async function find() {
    locating.value = true
    try {
      return (place.value = await getLocation())
    } catch {
      // The old place may be wrong by now.
      return (place.value = undefined)
    } finally {
      locating.value = false
    }
  }
  let last: Promise<Place | undefined> | undefined
  const locate = () => (last ??= find().finally(() => (last = undefined)))
  return { place, locating, locate }
}
