import { shallowRef } from 'vue'
import { openSettings } from '@/platform/device'
import { confirmBox, withLoading, showOnlyText } from '@/platform/feedback'
import { getLocation, type Place } from '@/platform/location'
import { locationIsOn } from '@/platform/location/permission'

/** The engineer's position, for clocking in. */
export function usePlace() {
  const place = shallowRef<Place>()
  const locating = shallowRef(false)

  async function look(): Promise<void> {
    if (!locationIsOn()) {
      place.value = undefined
      const { confirm } = await confirmBox({
        title: '提示',
        content: '为了能正常打卡签到，请打开定位服务功能',
      })
      if (confirm) openSettings()
      return
    }
    locating.value = true
    try {
      place.value = await getLocation()
    } catch {
      // The old position may be wrong by now, so nobody may clock in with it.
      place.value = undefined
      showOnlyText('定位获取失败，请稍后重试')
    } finally {
      locating.value = false
    }
  }
  let looking: Promise<void> | undefined
  const locate = () => (looking ??= look().finally(() => (looking = undefined)))
  /** Shows a loading indicator, for when the user waits for the position. */
  const search = () => (locationIsOn() ? withLoading('获取定位中', locate) : locate())
  /**
   * Waits for the new position if one is being determined, since the engineer may have moved while the app was in the
   * background.
   */
  async function toNewest(): Promise<void> {
    if (place.value && locating.value) await search()
  }
  return { place, locating, locate, search, toNewest }
}
