import { addAccessRecord, askAccess } from '@/features/consent'
import { open, type QueryOf } from '@/platform/pages'

/**
 * Asks for the camera permission once, then opens the scanner. Registered products arrive by the event `scanCodeArr`.
 */
export async function openScanner(
  query: QueryOf<'pages/page/suborder/serviceManagement/scanCodeGoods'>,
): Promise<void> {
  const purpose = '用于您拍摄产品序列号，进行网点下产品收货登记。'
  const caller = '扫码收货'
  if (!(await askAccess('camera', { key: 'GDZX_camera', feature: '工单执行', purpose, caller }))) return
  addAccessRecord('camera', true, caller)
  open('pages/page/suborder/serviceManagement/scanCodeGoods', query)
}
