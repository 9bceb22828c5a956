import { phoneCallLog } from '@/api/order'
import type { ExitInspection, SignOut } from '@/api/records/attendance'
import { addAccessRecord } from '@/features/consent'
import { device } from '@/platform/device'
import { during, showOnlyText } from '@/platform/feedback'
import { getLocation, placeWords, type Place } from '@/platform/location'
import { open } from '@/platform/pages'

/** What leaving a site takes, whether it begins with the end of an order or with the day's log. */

export interface OrderCodes {
  orderCode: string
  workOrderCode: string
}

/** Where the user is now. Who can't be found may leave all the same; who refuses to tell may not. */
export async function refreshLocation(): Promise<Place | undefined> {
  addAccessRecord('location', true, '工单执行')
  try {
    const place = await during('获取定位中', getLocation)
    if (!place.fix) showOnlyText('未获取到地理位置')
    return place
  } catch {
    showOnlyText('定位获取失败，请稍后重试')
    return undefined
  }
}

/** A place that is none goes without coordinates. */
export function signOutAt(place: Place, { orderCode, workOrderCode }: OrderCodes): SignOut {
  const { address, detailAddress, simplifyAddress } = placeWords(place)
  return {
    orderCode,
    addressIdOut: `;${address}`,
    addressOut: address,
    detailAddressOut: detailAddress,
    ...(place.fix && { latitudeOut: place.latitude, longitudeOut: place.longitude }),
    workOrderCode,
    simplifyAddress,
  }
}

/** Opens the exit check that is due. `updateFlag` 1: the colleagues' orders ended with this one. */
export function navigateToexit(check: ExitInspection, place: Place, codes: OrderCodes, updateFlag?: 1): void {
  const { orderCode, workOrderCode } = codes
  const call = { phoneType: device.system, version: device.appVersion, feedbackFlag: false, telFlag: false }
  void phoneCallLog({ orderCode, ...call }, { quiet: true }).catch(() => {})

  const { currentUser, currentUserNotes, leaveCheckType, isFree, tel, leaveQualityState, person } = check
  const { callUserInfo, calledUserInfo } = check
  open('pages/page/suborder/list/exitQuality', {
    orderCode,
    singoutDic: signOutAt(place, codes),
    completDic: { workOrderCode, fileIdList: [], orderCode, ...(updateFlag && { updateFlag }) },
    exitDic: {
      ...{ currentUser, currentUserNotes, leaveCheckType, isFree, tel, leaveQualityState, person },
      ...{ callUserInfo, calledUserInfo },
    },
  })
}
