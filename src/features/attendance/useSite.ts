import { computed, reactive, shallowRef } from 'vue'
import { pointOfAddress } from '@/api/map'
import type { WorkOrderDetail } from '@/api/records/workOrder'
import { addAccessRecord } from '@/features/consent'
import { offerSettings } from '@/features/order'
import type { Point } from '@/lib/distance'
import { showOnlyText } from '@/platform/feedback'
import { useLocation } from '@/platform/location/useLocation'
import { signInRangeOf, siteOf, standingOf } from './range'

/** The positions of site and user, and whether he is in range. */
export function useSite(order: () => WorkOrderDetail) {
  const signInRange = computed(() => signInRangeOf(order()))
  const known = computed(() => siteOf(order()))
  /** Found by the address of the site. It is shown on the map, but it isn't exact enough to refuse a sign-in. */
  const guessed = shallowRef<Point>()
  const { place, locating: searching, locate: findUser } = useLocation()

  /** Determines where the user is now. */
  async function locate(): Promise<void> {
    addAccessRecord('location', true, '工单执行')
    if (!known.value && !guessed.value) void findSite()
    const found = await findUser()
    if (!found) void offerSettings()
    else if (!found.fix) showOnlyText('未获取到地理位置')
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
