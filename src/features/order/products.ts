import { isOfProject } from '@/api/records/order'
import { getInventory, verScanWriteOff } from '@/api/goods'
import { withLoading } from '@/platform/feedback'

/** Whether all products that came to the site have been registered. Only projects count them. */
export async function productsReceived({
  businessCategoryCode,
  networkNo,
}: {
  businessCategoryCode?: string | number
  networkNo?: string
}): Promise<boolean> {
  if (!isOfProject(businessCategoryCode) || !networkNo) return true
  return withLoading('校验中', async () => {
    const { ok, data } = await getInventory({ networkNo }, { quiet: true })
    if (!ok || !data?.list?.length) return true
    const written = await verScanWriteOff({ networkNo })
    return !written.ok || written.data !== '未全部核销'
  })
}
