import { exitQualityInspection, phoneCallLog } from '@/api/exitchecks'
import type { ExitInspection, SignOut } from '@/api/records/attendance'
import { addAccessRecord } from '@/features/consent'
import { offerSettings } from '@/features/order'
import { device } from '@/platform/device'
import { withLoading, showOnlyText } from '@/platform/feedback'
import { getLocation, placeWords, type Place } from '@/platform/location'
import { open } from '@/platform/pages'

/** The steps of leaving a site, used at the end of an order and by the day's log. */

export interface OrderCodes {
  orderCode: string
  workOrderCode: string
}

/** The user's position. Without a fix he may leave all the same, but not if he denies the permission. */
export async function refreshLocation(): Promise<Place | undefined> {
  addAccessRecord('location', true, '工单执行')
  try {
    const place = await withLoading('获取定位中', getLocation)
    if (!place.fix) showOnlyText('未获取到地理位置')
    return place
  } catch {
    await offerSettings()
    return undefined
  }
}

/** The data of a sign-out. A place without a fix is sent without coordinates. */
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

/**
 * Asks the server whether an exit check is due. "free": no; "exempt": not for this engineer, who has been told so;
 * "begun": the page of the check is open and continues from there; undefined: something failed, and the user has read
 * why.
 */
export async function exitCheck(
  { orderCode, workOrderCode }: OrderCodes,
  given: {
    /** 1: the user has asked for the check of the finished work himself. */
    triggerType?: 1 | 2
    /** Given only for an engineer who needs no check: tells him so. */
    exempt?: () => Promise<unknown>
    updateFlag?: 1
  } = {},
): Promise<'free' | 'exempt' | 'begun' | undefined> {
  const { triggerType, exempt, updateFlag } = given
  const asked = { orderCode, ...(triggerType && { triggerType }) }
  const check = await withLoading('加载中', () => exitQualityInspection(asked))
  if (!check.ok) return undefined
  if (Number(check.data?.triggerLeave) !== 1) return 'free'
  const place = await refreshLocation()
  if (!place) return undefined
  if (exempt) {
    await exempt()
    return 'exempt'
  }
  navigateToexit(check.data, place, { orderCode, workOrderCode }, updateFlag)
  return 'begun'
}

/**
 * Opens the page of the exit check. `updateFlag` 1: the colleagues' work orders were completed together with this one.
 */
function navigateToexit(check: ExitInspection, place: Place, codes: OrderCodes, updateFlag?: 1): void {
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
      currentUser,
      currentUserNotes,
      leaveCheckType,
      isFree,
      tel,
      leaveQualityState,
      person,
      callUserInfo,
      calledUserInfo,
    },
  })
}
