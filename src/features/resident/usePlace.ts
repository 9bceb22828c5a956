import { shallowRef } from 'vue'
import { openSettings } from '@/platform/device'
import { confirmBox, during, showOnlyText } from '@/platform/feedback'
import { getLocation, type Place } from '@/platform/location'
import { locationIsOn } from '@/platform/location/permission'

/** Where the engineer is, as far as the phone has told. */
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
      // Where he was before is no place to clock in at now.
      place.value = undefined
      showOnlyText('定位获取失败，请稍后重试')
    } finally {
      locating.value = false
    }
  }
  let looking: Promise<void> | undefined
  const locate = () => (looking ??= look().finally(() => (looking = undefined)))
  /** Over the page, for who waits for it. */
  const search = () => (locationIsOn() ? during('获取定位中', locate) : locate())
  /** Who has just come back to the app may be elsewhere than the last position says. */
  async function toNewest(): Promise<void> {
    if (place.value && locating.value) await search()
  }
  return { place, locating, locate, search, toNewest }
}
