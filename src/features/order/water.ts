import { watch } from 'vue'
import { getWaterMarkConfig } from '@/api/orders'
import type { WatermarkConfig, WatermarkItem } from '@/api/records/camera'
import { storage } from '@/platform/storage'
import { session } from '@/session'
import type { ShownOrder } from './shown'

const KEY = 'sop_water_info'

/** What each open order's photos carry, as its camera left it; one of them stands where the camera looks. */
const kept = new Map<symbol, unknown>()
let shown: symbol | undefined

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

/**
 * Keeps an order's watermark where the camera finds it, as long as the order is open. Details can lie over one
 * another: whichever shows puts its own there again, with what the user changed in the camera.
 */
export function useOrderWatermark(order: Pick<ShownOrder, 'orderCode' | 'dataModel'>) {
  const { orderCode } = order
  const me = Symbol(orderCode)

  function name() {
    const water = storage.get(KEY)
    if (shown !== me || !water?.list || !order.dataModel) return
    storage.set(KEY, { ...water, list: withNames(water.list, order.dataModel) })
  }
  watch(() => order.dataModel, name)

  function take() {
    if (shown === me) return
    if (shown) kept.set(shown, storage.get(KEY))
    shown = me
    if (kept.get(me)) storage.set(KEY, kept.get(me))
    else storage.remove(KEY)
  }

  return {
    /** The order is what the user looks at. */
    async show() {
      take()
      if (storage.get(KEY)) return
      const config = await getWaterMarkConfig({ orderCode }, { quiet: true }).catch(() => undefined)
      if (!config?.ok || !config.data) return
      const watermark = watermarkOf(config.data, session.user.name)
      if (shown === me) storage.set(KEY, watermark)
      else kept.set(me, watermark)
      name()
    },
    /** The order has been closed. */
    drop() {
      kept.delete(me)
      if (shown !== me) return
      shown = undefined
      storage.remove(KEY)
    },
  }
}
