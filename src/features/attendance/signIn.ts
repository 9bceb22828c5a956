import { PHOTOGRAPHED, UNINSURED } from '@/api/records/order'
import type { HelmetCheck, SignIn } from '@/api/records/attendance'
import type { WorkOrderDetail } from '@/api/records/workOrder'
import { placeWords, type Place } from '@/platform/location'
import { policyCreate, type Insured } from '@/features/insurance'
import { sayDistance, type Standing } from './range'

/** The order to sign in to, with the insurance settings that its page has loaded. */
export type SignableOrder = WorkOrderDetail & {
  /** The order prescribes the kind of insurance. */
  disabledInsurance: boolean
  forcePolicyType: string
}

export const needsPhoto = (heightMark: boolean, taskName: string): boolean =>
  heightMark && PHOTOGRAPHED.includes(taskName)

export const needsInsurance = (
  { isMustPolicy }: Pick<WorkOrderDetail, 'isMustPolicy'>,
  taskName: string,
): boolean => !!isMustPolicy && !UNINSURED.includes(taskName)

/** Whether this sign-in is for work at height. */
export const atHeight = (
  heightMark: boolean,
  { ascentState }: Pick<WorkOrderDetail, 'ascentState'>,
  taskName: string,
): boolean => heightMark && (!!ascentState || PHOTOGRAPHED.includes(taskName))

/** The state of the group photo; "failed": its upload failed. */
export type PhotoState = 'none' | 'sending' | 'failed' | 'sent'

const PHOTO: Record<PhotoState, Missing | undefined> = {
  none: { what: 'photo', short: '集体照', told: '请上传集体照！' },
  sending: { what: 'photo', short: '集体照上传完成', told: '集体照正在上传，请稍候' },
  failed: { what: 'photo', short: '重传集体照', told: '集体照没有传上去，请点照片重试' },
  sent: undefined,
}

export interface Missing {
  what: 'place' | 'photo' | 'insured' | 'device'
  /** The word in the line above the button. */
  short: string
  /** The message after a tap on the button. */
  told: string
}

/** What is still missing for a sign-in, the most important first. */
export function missingOf(given: {
  standing: Standing
  signInRange: number
  photoNeeded: boolean
  photo: PhotoState
  insuranceNeeded: boolean
  insured: Insured
  userId: string
  deviceNeeded: boolean
}): Missing[] {
  const { standing, signInRange, insured, userId } = given
  const found: Missing[] = []
  if (standing.state === 'outside')
    found.push({
      what: 'place',
      short: `再走近${sayDistance(standing.metres - 1000 * signInRange)}`,
      told: `签到地址需在服务地址${signInRange}公里范围内，超出范围将无法签到`,
    })
  if (standing.state === 'lost') found.push({ what: 'place', short: '定位', told: '未获取到地理位置' })
  if (standing.state === 'searching') found.push({ what: 'place', short: '定位', told: '获取定位中' })

  const photo = given.photoNeeded && PHOTO[given.photo]
  if (photo) found.push(photo)

  const persons = [...insured.array1, ...insured.policyArray]
  if (given.insuranceNeeded && !persons.length)
    found.push({ what: 'insured', short: '被保人', told: '请选择被保人员' })
  else if (given.insuranceNeeded && !persons.some(({ id }) => String(id) === String(userId)))
    found.push({ what: 'insured', short: '本人投保', told: '您今日未投保，请选择投保日期' })

  if (given.deviceNeeded) found.push({ what: 'device', short: '绑定设备', told: '请先绑定观澄设备后再签到' })
  return found
}

/** The data of a sign-in. A place without a fix is sent without coordinates. */
export function signInRequest(given: {
  order: Pick<WorkOrderDetail, 'orderCode' | 'workOrderCode'>
  userId: string
  place: Place
  insured: Insured
  heightMark: boolean
  isOverage: number
  aiCheckInfo?: HelmetCheck
}): SignIn {
  const { place, aiCheckInfo } = given
  const { orderCode, workOrderCode } = given.order
  const { address, detailAddress } = placeWords(place)
  return {
    isOverage: given.isOverage,
    safetyPicture: '',
    orderCode,
    workOrderCode,
    userId: given.userId,
    ...(place.fix && { longitudeIn: place.longitude, latitudeIn: place.latitude }),
    addressIdIn: `;${address}`,
    addressIn: address,
    detailAddressIn: detailAddress,
    policyCreate: policyCreate(given.insured, { workOrderCode, orderCode }),
    ascentState: given.heightMark ? 1 : 0,
    ...aiCheckInfo,
    dataVersion: 1,
  }
}
