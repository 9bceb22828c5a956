import { actionSheet, showOnlyText } from '../feedback'
import { inFront } from '../pages/front'
import { device, openOutside } from '.'

type Address = (latitude: string | number, longitude: string | number, name: string) => string

const baidu =
  (src: string): Address =>
  (latitude, longitude, name) =>
    `baidumap://map/marker?location=${latitude},${longitude}&title=${name}&content=${name}&coord_type=gcj02&src=${src}`

const amap =
  (scheme: string): Address =>
  (latitude, longitude, name) =>
    `${scheme}://viewMap?sourceApplication=appname&poiname=${name}&lat=${latitude}&lon=${longitude}&dev=0`

const APPS: Record<'android' | 'ios', Record<string, Address>> = {
  android: { 百度地图: baidu('andr.baidu.openAPIdemo'), 高德地图: amap('androidamap') },
  ios: {
    Apple地图: (latitude, longitude) =>
      `https://maps.apple.com/?q=${latitude},${longitude}&spn=0.008766,0.019441`,
    百度地图: baidu('ios.baidu.openAPIdemo'),
    高德地图: amap('iosamap'),
  },
}

/** Shows a place (GCJ-02) in a map app that the user picks, for navigation. */
export async function openMap(
  latitude: string | number,
  longitude: string | number,
  name: string,
): Promise<void> {
  const apps = APPS[device.system]
  const chosen = Object.keys(apps)[await actionSheet(Object.keys(apps), '选择地图应用')]
  if (!chosen) return
  openOutside(apps[chosen]!(latitude, longitude, encodeURIComponent(name)))
  // A browser can't tell which apps are installed. If one opens, this app goes to the back.
  if (chosen !== 'Apple地图')
    setTimeout(() => inFront.value && showOnlyText('本机未安装指定的地图应用'), 1500)
}
