/** The watermark of an order's photos: its configuration from the server, and what the engineer has written into it. */
import { watch } from 'vue'
import { getWaterMarkConfig } from '@/api/orders'
import type { WatermarkConfig, WatermarkItem } from '@/api/records/camera'
import { DAY, now } from '@/lib/time'
import { storage } from '@/platform/storage'
import { session } from '@/session'
import type { ShownOrder } from './shown'

const KEY = 'sop_water_info'

type Water = Record<string, unknown> & { list?: WatermarkItem[] }
/** An order's watermark as the engineer has filled it in, and the configuration from which it was made. */
interface Kept {
  water: Water
  config?: string
  time: number
}
const keyPrefix = 'orderWater '
const maxAge = 30 * DAY
/** Stored for each user, since the watermark contains the user's name. */
const keyFor = (orderCode: string) => `${keyPrefix}${session.user.userAccount} ${orderCode}`
const keptOf = (orderCode: string) => storage.get<Kept>(keyFor(orderCode))

/** The open order whose watermark the camera uses. */
let shown: symbol | undefined

/** Stores what the engineer has written into an order's watermark, so that it survives a restart of the app. */
export function storeWatermark(orderCode: string, water: object, config = keptOf(orderCode)?.config): void {
  storage.set(keyFor(orderCode), { water: water as Water, config, time: now() } satisfies Kept)
  for (const key of storage.keys())
    if (key.startsWith(keyPrefix) && now() - (storage.get<Kept>(key)?.time ?? 0) > maxAge) storage.remove(key)
}

/** Moves the texts that the user has written to the lines of the same name in a new configuration. */
export const withTexts = <W extends { list: WatermarkItem[] }>(fresh: W, before: Water = {}): W => ({
  ...fresh,
  list: fresh.list.map((item) => {
    const old = before.list?.find(({ itemName }) => itemName === item.itemName)
    return old && item.itemType === '1' ? { ...item, itemContent: old.itemContent } : item
  }),
})

/** The watermark for an order's photos: with the user's name, and with lines that he fills in. */
export function watermarkOf({ markTitle, itemList }: Partial<WatermarkConfig>, name: string) {
  const list = (itemList ?? []).map((item) => {
    if (item.itemType === '1') return { ...item, itemContent: '请输入...' }
    if (item.itemType === '2' && item.itemName === '执行人') return { ...item, itemContent: name }
    return item
  })
  return { title: markTitle ?? '', list, ...(list.length && { waterOpacity: 10, placeLabel: '0' }) }
}

/**
 * Adds the names of project and site from the order, since not every page that opens the camera passes them. Those in
 * the list may be from before a change, so only names that the order's configuration gives stay.
 */
export const withNames = (
  list: WatermarkItem[],
  { projectName, networkName }: { projectName?: string; networkName?: string } = {},
  given: WatermarkItem[] = [],
): WatermarkItem[] => {
  const names: Partial<Record<string, string>> = { 项目名称: projectName, 网点名称: networkName }
  return list.map((item) => {
    const own = given.find(({ itemName }) => itemName === item.itemName)?.itemContent
    const name = item.itemType === '2' && item.itemName in names && (own || names[item.itemName])
    return { ...item, itemContent: name || item.itemContent || '' }
  })
}

/**
 * Loads the watermark's configuration and stores it with what the user had written before. Answers whether that worked.
 */
export async function loadWatermark(orderCode: string): Promise<boolean> {
  const config = await getWaterMarkConfig({ orderCode }, { quiet: true }).catch(() => undefined)
  if (!config?.ok || !config.data) return false
  const text = JSON.stringify(config.data)
  const known = keptOf(orderCode)
  if (known?.config !== text)
    storeWatermark(orderCode, withTexts(watermarkOf(config.data, session.user.name), known?.water), text)
  return true
}

/**
 * Gives the camera an order's watermark while the order is open. If several details lie over one another, the visible
 * one sets its own again, with the user's changes.
 */
export function useOrderWatermark(order: Pick<ShownOrder, 'orderCode' | 'dataModel'>) {
  const { orderCode } = order
  const me = Symbol(orderCode)

  /** The configuration was loaded since the order was opened. */
  let asked = false

  function name() {
    const water = storage.get(KEY)
    if (shown !== me || !water?.list || !order.dataModel) return
    const { itemList } = JSON.parse(keptOf(orderCode)?.config ?? '{}') as Partial<WatermarkConfig>
    storage.set(KEY, { ...water, list: withNames(water.list, order.dataModel, itemList) })
  }
  watch(() => order.dataModel, name)

  function put() {
    const known = keptOf(orderCode)?.water
    if (known) storage.set(KEY, known)
    else storage.remove(KEY)
    name()
  }

  return {
    /** The order's page is visible. */
    async show() {
      if (shown !== me) {
        shown = me
        put()
      }
      if (asked) return
      const before = keptOf(orderCode)?.config
      asked = await loadWatermark(orderCode)
      if (shown === me && keptOf(orderCode)?.config !== before) put()
    },
    /** The order has been closed. */
    drop() {
      if (shown !== me) return
      shown = undefined
      storage.remove(KEY)
    },
  }
}
