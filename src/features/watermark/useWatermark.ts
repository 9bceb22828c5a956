import { onScopeDispose, ref, shallowRef } from 'vue'
import { getWaterMarkConfig } from '@/api/orders'
import type { WatermarkItem, WmTemplate } from '@/api/records/camera'
import { lastTemplate } from '@/features/media'
import { keepOrderWater, watermarkOf } from '@/features/order'
import { waitsOf } from '@/features/photos'
import { whenBetter } from '@/lib/again'
import { MINUTE, now } from '@/lib/time'
import { hideLoading, showLoading, showOnlyText } from '@/platform/feedback'
import { getLocation, placeWords } from '@/platform/location'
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

/** The watermark of a camera page: an order's own, or the one that the user applied last. */
export function useWatermark(orderCode: string, step: () => StepParams) {
  const waterInfo = shallowRef<WaterInfo>(emptyWater())
  /** Photos wait for it: they need their watermark. */
  const loaded = ref(false)
  /** It is the order's. What stands in for it without a network isn't kept: the next camera asks again. */
  let own = false
  const address = shallowRef<WaterPlace>(nowhere)
  /** Until the first answer, the lines say that the place is being looked for. */
  let looked = false
  const place = () => (looked ? address.value : searching)
  const facts = (): Facts => ({ time: now(), userName: session.user.name ?? '', place: place() })

  /** Writes into the lines what the app knows: the step, the user, the time and the place. */
  function refresh() {
    const { value } = waterInfo
    const record = withList(withClock(value), filledLines(value.list, step(), facts()))
    // Within a minute there is nothing to draw anew.
    if (JSON.stringify(record) !== JSON.stringify(value)) waterInfo.value = record
  }
  /** One layout shows hour and town large. */
  const withClock = (water: WaterInfo): WaterInfo => ({
    ...water,
    clock: formatTime(now(), 'hourMinute'),
    area: (address.value.city ?? '') + (address.value.district ?? ''),
  })

  async function load() {
    const stored = orderCode ? await orderWater(orderCode) : undefined
    own = !!stored
    let record = { ...emptyWater(), ...stored }
    // Without an order it is the user's own; an order that sets no line leaves the choice to him, too.
    if (!record.list.length) {
      const template = convertTemplateToWaterInfo(await lastTemplate(() => waitsOf(FREE)), facts())
      if (template) record = { ...record, ...template }
      else if (!stored) record = orderCode ? orderDefault(now()) : { ...orderDefault(now()), title: '' }
    }
    // A template has its own look, which the user's last choice for orders leaves alone.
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

  async function locate() {
    let refused = false
    try {
      const { fix, longitude, latitude, address: parts } = await getLocation()
      const { detailAddress: detailaddress } = placeWords({ address: parts })
      address.value = fix ? { ...parts, longitude, latitude, detailaddress } : nowhere
    } catch (error) {
      address.value = nowhere
      refused = !!(error as { refused?: boolean }).refused
    }
    looked = true
    refresh()
    if (address.value !== nowhere) return true
    showOnlyText(refused ? '请开启定位权限后重试' : '定位获取失败，请稍后重试', 2.5)
    return false
  }

  // The position alone was found, for want of a network.
  whenBetter(() => {
    const { longitude, detailaddress } = address.value
    if (longitude !== '' && !detailaddress) void locate()
  })

  /** The location button: looks again, and says how it went. */
  async function updateLocation() {
    showLoading('获取定位中')
    // What he had set by hand gives way to where he is now.
    const list = waterInfo.value.list.map((item) => ({ ...item, placed: undefined }))
    waterInfo.value = { ...waterInfo.value, list }
    const found = await locate().finally(hideLoading)
    if (found) showOnlyText('定位刷新成功')
  }

  /** The watermark of this moment, which stays as it is whatever changes afterwards. */
  function atShutter(): WaterInfo {
    refresh()
    if (looked) return waterInfo.value
    return withList(waterInfo.value, fillPlaces(waterInfo.value.list, nowhere))
  }

  /** The live picture tells the time that a photo would. */
  let minute: ReturnType<typeof setTimeout>
  const untilNext = () => MINUTE - (now() % MINUTE)
  function goOn() {
    if (loaded.value) refresh()
    minute = setTimeout(goOn, untilNext())
  }
  minute = setTimeout(goOn, untilNext())
  onScopeDispose(() => clearTimeout(minute))

  /** Only an order's own watermark is kept: without an order, it would take that one's place. */
  function keep() {
    if (!own) return
    const kept = withList(waterInfo.value, withoutStep(waterInfo.value.list, step()))
    storage.set('sop_water_info', kept)
    keepOrderWater(orderCode, kept)
  }

  /** Shows what the user is changing, as long as he does. */
  const change = (record: WaterInfo) => void (waterInfo.value = withList(record, record.list))

  /** He takes his changes back. Where he is may have been found meanwhile. */
  function undo(record: WaterInfo) {
    change(record)
    refresh()
  }

  /** Size and opacity, which he sets for all orders. */
  const lookOf = ({ sliderSize, sliderWidth, waterOpacity }: WaterInfo) => ({
    sliderSize,
    sliderWidth,
    waterOpacity,
  })
  let look: ReturnType<typeof lookOf> | undefined

  /** His change holds: in an order for its photos alone, else for his own template. */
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

  /** He has chosen a template from the library, whose list may not know yet how far the phone has counted. */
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

  /** For a photo without an order: it belongs to a template of the user's own, which counts its photos. */
  function begin(record: WaterInfo): WaterInfo {
    if (!record.templateId) return record
    const mine = ownVersion(record)
    if (mine === record) return record
    const { templateId, isCommon, isShare } = mine
    waterInfo.value = { ...waterInfo.value, templateId, isCommon, isShare }
    remember(waterInfo.value)
    return mine
  }

  /** That photo is safe: the next one has the next number, also after a restart. */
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

/** Nobody stands before a camera that waits for the network. */
const soon = <T>(answer: Promise<T>): Promise<T | undefined> =>
  Promise.race([
    answer.catch(() => undefined),
    new Promise<undefined>((resolve) => setTimeout(() => resolve(undefined), 3000)),
  ])

/** What the order's page has put down or, where it couldn't, what the server says. */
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
