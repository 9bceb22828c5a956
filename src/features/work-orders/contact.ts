import { pointOfAddress } from '@/api/place'
import { TASK } from '@/api/records/order'
import type { WorkOrderDetail } from '@/api/records/workOrder'
import { talkTo } from '@/features/im'
import { dial } from '@/platform/device'
import { hideLoading, showLoading, showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { qx_actionReport } from '@/session'
import type { OpenedWorkOrder } from './record'

/** Calls somebody of the order. */
export function calling(number: string | null | undefined): void {
  if (number) dial(number)
  else showOnlyText('创建人尚未配置手机号')
}

/** Shows the site on the map; a site without a position is looked up by its address. */
export async function openmapAction(record: OpenedWorkOrder): Promise<void> {
  const address = record.areaStr + (record.address ?? '')
  const show = (latitude: number | string, longitude: number | string) =>
    open('pages/page/suborder/list/qxMap', { latitude, longitude, address })
  if (record.gpsX && record.gpsY) return void show(record.gpsY, record.gpsX)
  if (!address) return showOnlyText('地址获取失败')
  showLoading()
  const found = await pointOfAddress({ address }).finally(hideLoading)
  if (found.data) show(found.data.latitude, found.data.longitude)
  else if (found.ok) showOnlyText('服务地址不存在')
}

/** Whom a tap on the person in charge means: the entry tapped, or whoever the kind of work names. */
function partnerOf(record: WorkOrderDetail, tapped?: { contact?: string }): string {
  if (record.taskType === TASK.rectify || record.taskType === TASK.maintain)
    return record.orderCreateUserDomainName
  if (record.taskType === TASK.survey || record.taskType === TASK.install)
    return tapped?.contact || record.projectManagerDomainName
  return record.projectManagerDomainName
}

/** Writes to the person in charge, or the one who was tapped. */
export function makeIM(record: WorkOrderDetail, tapped?: { contact?: string }): void {
  const { orderCode, workOrderCode } = record
  qx_actionReport({
    ...{ eventName: '联系PM', page: '工单详情页', element: '项目经理' },
    ext: { orderCode, workOrderCode },
  })
  void talkTo(partnerOf(record, tapped), orderCode)
}
