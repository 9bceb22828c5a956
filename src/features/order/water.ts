import { watch } from 'vue'
import { getWaterMarkConfig } from '@/api/orders'
import type { WatermarkConfig, WatermarkItem } from '@/api/records/camera'
import { DAY, now } from '@/lib/time'
import { storage } from '@/platform/storage'
import { session } from '@/session'
import type { ShownOrder } from './shown'

const KEY = 'sop_water_info'

type Water = Record<string, unknown> & { list?: WatermarkItem[] }
/** What an order's photos carry, as its camera left it, and what the order itself had asked for. */
interface Kept {
  water: Water
  config?: string
  time: number
}
const beginning = 'orderWater '
const oldest = 30 * DAY
/** Whoever logs in next on this phone has his own name on his photos. */
const placeOf = (orderCode: string) => `${beginning}${session.user.userAccount} ${orderCode}`
function keptOf(orderCode: string): Kept | undefined {
  // Earlier versions kept one for everybody on this phone: it is his whose name stands in it.
  const before = storage.get<Kept>(beginning + orderCode)
  const isOwn = before?.water.list?.every(
    ({ itemName, itemContent }) => itemName !== '执行人' || itemContent === session.user.name,
  )
  return storage.get<Kept>(placeOf(orderCode)) ?? (isOwn ? before : undefined)
}

/** Which of the open orders has its watermark where the camera looks. */
let shown: symbol | undefined

/** What the engineer has written into an order's watermark stays, also when the app is closed meanwhile. */
export function keepOrderWater(orderCode: string, water: object, config = keptOf(orderCode)?.config): void {
  storage.set(placeOf(orderCode), { water: water as Water, config, time: now() } satisfies Kept)
  for (const key of storage.keys())
    if (key.startsWith(beginning) && now() - (storage.get<Kept>(key)?.time ?? 0) > oldest) storage.remove(key)
}

/** The order asks for other lines now: what was written into those of the same name still holds. */
export const withWritten = <W extends { list: WatermarkItem[] }>(fresh: W, before: Water = {}): W => ({
  ...fresh,
  list: fresh.list.map((item) => {
    const old = before.list?.find(({ itemName }) => itemName === item.itemName)
    return old && item.itemType === '1' ? { ...item, itemContent: old.itemContent } : item
  }),
})

/** The watermark that an order prints on its photos, with the user's name, and the lines that he fills in. */
export function watermarkOf({ markTitle, itemList }: Partial<WatermarkConfig>, name: string) {
  const list = (itemList ?? []).map((item) => {
    if (item.itemType === '1') return { ...item, itemContent: '请输入...' }
    if (item.itemType === '2' && item.itemName === '执行人') return { ...item, itemContent: name }
    return item
  })
  return { title: markTitle ?? '', list, ...(list.length && { waterOpacity: 10, placeLabel: '0' }) }
}

/** Not every way to the camera names project and site; the order always can. */
export const withNames = (
  list: WatermarkItem[],
  { projectName, networkName }: { projectName?: string; networkName?: string } = {},
): WatermarkItem[] => {
  const names: Partial<Record<string, string>> = { 项目名称: projectName, 网点名称: networkName }
  return list.map((item) => ({ ...item, itemContent: item.itemContent || names[item.itemName] || '' }))
}

/** Asks what an order prints on its photos, and keeps it with what was written into it before. Answers whether it was told. */
export async function learnWater(orderCode: string): Promise<boolean> {
  const config = await getWaterMarkConfig({ orderCode }, { quiet: true }).catch(() => undefined)
  if (!config?.ok || !config.data) return false
  const text = JSON.stringify(config.data)
  const known = keptOf(orderCode)
  if (known?.config !== text)
    keepOrderWater(orderCode, withWritten(watermarkOf(config.data, session.user.name), known?.water), text)
  return true
}

/**
 * Keeps an order's watermark where the camera finds it, as long as the order is open. Details can lie over one
 * another: whichever shows puts its own there again, with what the user changed in the camera.
 */
export function useOrderWatermark(order: Pick<ShownOrder, 'orderCode' | 'dataModel'>) {
  const { orderCode } = order
  const me = Symbol(orderCode)

  /** The order has said what it wants since it was opened. */
  let asked = false

  function name() {
    const water = storage.get(KEY)
    if (shown !== me || !water?.list || !order.dataModel) return
    storage.set(KEY, { ...water, list: withNames(water.list, order.dataModel) })
  }
  watch(() => order.dataModel, name)

  function put() {
    const known = keptOf(orderCode)?.water
    if (known) storage.set(KEY, known)
    else storage.remove(KEY)
    name()
  }

  return {
    /** The order is what the user looks at. */
    async show() {
      if (shown !== me) {
        shown = me
        put()
      }
      if (asked) return
      const before = keptOf(orderCode)?.config
      asked = await learnWater(orderCode)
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
