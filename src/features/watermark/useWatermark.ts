import { onScopeDispose, ref, shallowRef, watch } from 'vue'
import { getWaterMarkConfig } from '@/api/orders'
import type { WatermarkItem, WmTemplate } from '@/api/records/camera'
import { lastTemplate } from '@/features/media'
import { storeWatermark, watermarkOf } from '@/features/order'
import { hasWaiting } from '@/features/photos'
import { distance, type Point } from '@/lib/distance'
import { MINUTE, now } from '@/lib/time'
import { hideLoading, showLoading, showOnlyText } from '@/platform/feedback'
import { placeWords } from '@/platform/location'
import { useLocation } from '@/platform/location/useLocation'
import { onFront } from '@/platform/pages'
import { saved, storage } from '@/platform/storage'
import { session } from '@/session'
import { formatTime, noPlace, type WaterPlace } from './formats'
import { FREE, linesOfWaiting } from './free'
import { ownVersion, remember, saveTemplate, send, useTemplate } from './own'
import {
  countOn,
  emptyWater,
  filledLines,
  fillPlaces,
  numberedAs,
  orderDefault,
  withList,
  withoutStep,
  type Facts,
  type WaterInfo,
} from './record'
import type { StepParams } from './steps'
import { convertTemplateToWaterInfo } from './template'

const unavailable = { longitude: '', latitude: '' } as const
const searching: WaterPlace = { ...unavailable, detailaddress: '正在定位…' }
const nowhere: WaterPlace = { ...unavailable, detailaddress: noPlace }

/** The watermark of the camera: the order's own, or the user's last one. */
export function useWatermark(orderCode: string, step: () => StepParams) {
  const waterInfo = shallowRef<WaterInfo>(emptyWater())
  /** Photos can only be taken when the watermark is loaded. */
  const loaded = ref(false)
  /**
   * The watermark is the order's own. A replacement that was used without a network isn't stored, so that the next
   * camera tries to load it again.
   */
  let own = false
  const address = shallowRef<WaterPlace>(nowhere)
  /** False until the first position: the lines then say that the phone is looking for it. */
  let looked = false
  const place = () => (looked ? address.value : searching)
  const facts = (): Facts => ({ time: now(), userName: session.user.name ?? '', place: place() })

  /** Updates the lines that the app fills in: step, user, time and place. */
  function refresh() {
    const { value } = waterInfo
    const record = withList(withClock(value), filledLines(value.list, step(), facts()))
    // Without a change, nothing is rendered again.
    if (JSON.stringify(record) !== JSON.stringify(value)) waterInfo.value = record
  }
  /** Time and town for the layout that shows them in large letters. */
  const withClock = (water: WaterInfo): WaterInfo => ({
    ...water,
    clock: formatTime(now(), 'hourMinute'),
    area: (address.value.city ?? '') + (address.value.district ?? ''),
  })

  async function load() {
    const stored = orderCode ? await orderWater(orderCode) : undefined
    own = !!stored
    let record = { ...emptyWater(), ...stored }
    // Without an order, or if the order sets no lines, the user's own template is used.
    if (!record.list.length) {
      const template = convertTemplateToWaterInfo(await lastTemplate(() => hasWaiting(FREE)), facts())
      if (template) record = { ...record, ...template }
      else if (!stored) record = orderCode ? orderDefault(now()) : { ...orderDefault(now()), title: '' }
    }
    // Templates have their own size and opacity, so the user's choice for orders doesn't apply to them.
    const { sliderSize, sliderWidth, waterOpacity } = (orderCode && storage.get('sop_water_slider')) || {}
    waterInfo.value = {
      ...record,
      sliderSize: Number(sliderSize) || record.sliderSize || 100,
      sliderWidth: Number(sliderWidth) || record.sliderWidth || 100,
      waterOpacity: waterOpacity ?? record.waterOpacity,
      ...placeOf(storage.get('sop_water_pos') ?? record),
    }
    refresh()
    look = lookOf(waterInfo.value)
    loaded.value = true
    void send()
  }

  const { place: found, locating, locate: find } = useLocation()
  watch(found, take)
  function take() {
    const before = address.value
    if (found.value?.fix) {
      const { longitude, latitude, time, address: parts } = found.value
      const { detailAddress: detailaddress } = placeWords({ address: parts })
      address.value = { ...parts, longitude, latitude, time, detailaddress }
    } else address.value = nowhere
    looked = true
    if (hasLeft(before)) unplace()
    refresh()
  }

  /** Where the user was when he entered a place by hand. */
  let entered: WaterPlace | undefined
  function hasLeft(before: WaterPlace): boolean {
    entered = waterInfo.value.list.some(({ placed }) => placed) ? (entered ?? before) : undefined
    const [from, to] = [entered, address.value].map(
      (one) => one && one.longitude !== '' && one.latitude !== '' && (one as Point),
    )
    return !!from && !!to && distance(from, to) > 500
  }
  const withoutEntered = () => waterInfo.value.list.map((item) => ({ ...item, placed: undefined }))
  /** Places that the user has entered by hand are replaced by that of the phone. */
  const unplace = () => void (waterInfo.value = { ...waterInfo.value, list: withoutEntered() })

  async function locate() {
    const here = await find()
    take()
    if (here?.fix) return true
    showOnlyText(here ? '定位获取失败，请稍后重试' : '请开启定位权限后重试', 2.5)
    return false
  }
  onFront((front) => {
    if (!front) return
    refresh()
    // The phone may have been carried elsewhere.
    void find().then(take)
  })

  /** The location button: determines the position again, and says whether that worked. */
  async function updateLocation() {
    showLoading('获取定位中')
    unplace()
    const found = await locate().finally(hideLoading)
    if (found) showOnlyText('定位刷新成功')
  }

  /** The watermark for a photo that is taken now. It waits for the place while the phone is still looking for it. */
  function atShutter(): WaterInfo | Promise<WaterInfo> {
    refresh()
    const { value } = waterInfo
    const withPlace = () => withList(withClock(value), fillPlaces(value.list, address.value))
    return locating.value ? find().then(take).then(withPlace) : value
  }

  /** Updates the time in the live picture every minute. */
  let minute: ReturnType<typeof setTimeout>
  const untilNext = () => MINUTE - (now() % MINUTE)
  function goOn() {
    if (loaded.value) refresh()
    minute = setTimeout(goOn, untilNext())
  }
  minute = setTimeout(goOn, untilNext())
  onScopeDispose(() => clearTimeout(minute))

  /** Stores an order's own watermark. Others aren't stored, since they would replace it. */
  function keep() {
    if (!own) return
    // The next camera finds the place itself.
    const kept = withList(waterInfo.value, withoutStep(withoutEntered(), step()))
    storage.set('sop_water_info', kept)
    storeWatermark(orderCode, kept)
  }

  /** Shows the user's changes before he saves them. */
  const change = (record: WaterInfo) => void (waterInfo.value = withList(record, record.list))

  /** Undoes the user's changes. The place is updated, since it may have been found meanwhile. */
  function undo(record: WaterInfo) {
    change(record)
    refresh()
  }

  /** Size and opacity, which the user chooses for all orders. */
  const lookOf = ({ sliderSize, sliderWidth, waterOpacity }: WaterInfo) => ({
    sliderSize,
    sliderWidth,
    waterOpacity,
  })
  let look: ReturnType<typeof lookOf> | undefined

  /** Saves the user's changes: for an order, or in his own template. */
  function save(record: WaterInfo) {
    const chosen = lookOf(record)
    if (orderCode && JSON.stringify(chosen) !== JSON.stringify(look)) storage.set('sop_water_slider', chosen)
    look = chosen
    change(orderCode ? record : ownVersion(record))
    if (orderCode) {
      own = true
      keep()
    } else saveTemplate(waterInfo.value)
  }

  /**
   * Switches to a template from the library. Its numbers may be older than those of photos that haven't been sent yet.
   */
  function choose(template: WmTemplate) {
    const chosen = convertTemplateToWaterInfo(template, facts())
    if (!chosen) return
    const { templateId, list: shown } = waterInfo.value
    const counted = chosen.templateId === templateId ? shown : countOn(linesOfWaiting(chosen.templateId))
    const list = numberedAs(chosen.list, counted)
    waterInfo.value = { ...waterInfo.value, ...chosen, list }
    refresh()
    useTemplate(waterInfo.value)
  }

  /** Prepares a photo without an order: it needs a template of the user's own, which counts the photos. */
  function begin(record: WaterInfo): WaterInfo {
    if (!record.templateId) return record
    const mine = ownVersion(record)
    if (mine === record) return record
    const { templateId, isCommon, isShare } = mine
    waterInfo.value = { ...waterInfo.value, templateId, isCommon, isShare }
    remember(waterInfo.value)
    return mine
  }

  /** Call this when the photo is safe: it increases the numbers, also for the next start. */
  async function taken() {
    if (!waterInfo.value.templateId) return
    waterInfo.value = withList(waterInfo.value, countOn(waterInfo.value.list))
    remember(waterInfo.value)
    await saved().catch(() => {})
  }

  function renamed({ from, to }: { from: string; to: string }) {
    if (waterInfo.value.templateId === from) waterInfo.value = { ...waterInfo.value, templateId: to }
  }

  function move(place: { waterX: number; waterY: number }) {
    waterInfo.value = { ...waterInfo.value, ...place }
    storage.set('sop_water_pos', place)
    keep()
  }

  return {
    waterInfo,
    address,
    loaded,
    load,
    locate,
    refresh,
    updateLocation,
    atShutter,
    move,
    keep,
    change,
    undo,
    save,
    choose,
    begin,
    taken,
    renamed,
  }
}

/** Waits at most three seconds, so that the camera can be used on a weak signal. */
const soon = <T>(answer: Promise<T>): Promise<T | undefined> =>
  Promise.race([
    answer.catch(() => undefined),
    new Promise<undefined>((resolve) => setTimeout(() => resolve(undefined), 3000)),
  ])

/** The order's watermark, as its page has stored it; otherwise the server's configuration. */
async function orderWater(orderCode: string): Promise<Partial<WaterInfo> | undefined> {
  const stored = storage.get('sop_water_info')
  if (stored) return { ...stored, list: (stored.list ?? []).map(withKind) }
  const reply = await soon(getWaterMarkConfig({ orderCode }, { quiet: true }))
  if (!reply?.ok || !reply.data?.itemList?.length) return
  const { list, ...water } = watermarkOf(reply.data, session.user.name)
  return { ...water, list: list.map(withKind) }
}

const withKind = (item: WatermarkItem): WatermarkItem => ({ ...item, dataType: item.dataType || 8 })

const placeOf = ({ waterX, waterY }: Pick<WaterInfo, 'waterX' | 'waterY'>) =>
  Number(waterX ?? -1) >= 0 && Number(waterY ?? -1) >= 0 && waterX !== '' && waterY !== ''
    ? { waterX, waterY }
    : { waterX: '' as const, waterY: '' as const }
