import { computed, reactive, ref, shallowRef } from 'vue'
import { pointOfAddress } from '@/api/map'
import type { WorkOrderDetail } from '@/api/records/workOrder'
import { addAccessRecord } from '@/features/consent'
import type { Point } from '@/lib/distance'
import { showOnlyText } from '@/platform/feedback'
import { getLocation, type Place } from '@/platform/location'
import { signInRangeOf, siteOf, standingOf } from './range'

/** The positions of site and user, and whether he is in range. */
export function useSite(order: () => WorkOrderDetail) {
  const signInRange = computed(() => signInRangeOf(order()))
  const known = computed(() => siteOf(order()))
  /** Found by the address of the site. It is shown on the map, but it isn't exact enough to refuse a sign-in. */
  const guessed = shallowRef<Point>()
  const place = shallowRef<Place>()
  const searching = ref(false)

  let last: Promise<void> | undefined
  /** Determines the user's position. Calls during a running search share its result. */
  function locate(): Promise<void> {
    return (last ??= findUser().finally(() => (last = undefined)))
  }

  async function findUser() {
    searching.value = true
    addAccessRecord('location', true, '工单执行')
    if (!known.value && !guessed.value) void findSite()
    try {
      place.value = await getLocation()
      if (!place.value.fix) showOnlyText('未获取到地理位置')
    } catch {
      showOnlyText('定位获取失败，请稍后重试')
    } finally {
      searching.value = false
    }
  }

  async function findSite() {
    const { area, address } = order()
    const found = await pointOfAddress(
      { address: (area ?? []).join('') + (address ?? '') },
      { quiet: true },
    ).catch(() => undefined)
    if (found?.data) guessed.value = found.data
    else if (found?.ok) showOnlyText('服务地址不存在')
  }

  return reactive({
    place,
    searching,
    locate,
    signInRange,
    known,
    site: computed(() => known.value ?? guessed.value),
    standing: computed(() =>
      standingOf({
        signInRange: signInRange.value,
        site: known.value,
        place: place.value,
        searching: searching.value,
      }),
    ),
  })
}

export type Site = ReturnType<typeof useSite>
