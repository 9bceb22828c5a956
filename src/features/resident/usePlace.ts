import { openSettings } from '@/platform/device'
import { confirmBox, withLoading, showOnlyText } from '@/platform/feedback'
import { locationIsOn } from '@/platform/location/permission'
import { useLocation } from '@/platform/location/useLocation'

/** The engineer's position, for clocking in. */
export function usePlace() {
  const { place, locating, locate: find } = useLocation()

  async function locate(): Promise<void> {
    if (locationIsOn()) return void ((await find()) ?? showOnlyText('请开启定位权限后重试'))
    place.value = undefined
    const { confirm } = await confirmBox({
      title: '提示',
      content: '为了能正常打卡签到，请打开定位服务功能',
    })
    if (confirm) openSettings()
  }
  /** Shows a loading indicator, for when the user waits for the position. */
  const search = () => (locationIsOn() ? withLoading('获取定位中', locate) : locate())
  return { place, locating, locate, search }
}
