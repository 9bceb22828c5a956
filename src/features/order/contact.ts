import { pointOfAddress } from '@/api/map'
import { TASK } from '@/api/records/order'
import { permissionTip } from '@/features/consent'
import { dial } from '@/platform/device'
import { hideLoading, showLoading, showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { session, UserRole } from '@/session'
import type { ShownRecord } from './shown'

/** Calls a person of the order. */
export function calling(number: string | null | undefined): void {
  if (!number) return showOnlyText('创建人尚未配置手机号')
  permissionTip('拨打电话权限使用说明', '用于联系客户，请您授权!')
  dial(number)
}

/** Shows the site on the map. Where the order has no position, its address is looked up. */
export async function openmapAction(
  record: Pick<ShownRecord, 'area' | 'address' | 'gpsX' | 'gpsY'>,
  unknown = '服务地址不存在',
): Promise<void> {
  const address = (record.area?.join('') ?? '') + (record.address ?? '')
  const show = (latitude: number | string, longitude: number | string) =>
    open('pages/page/suborder/list/qxMap', { latitude, longitude, address })
  if (record.gpsX && record.gpsY) return void show(record.gpsY, record.gpsX)
  if (!address) return showOnlyText('地址获取失败')
  showLoading()
  const found = await pointOfAddress({ address }).finally(hideLoading)
  if (found.data) show(found.data.latitude, found.data.longitude)
  else if (found.ok) showOnlyText(unknown)
}

/** Someone at the maker who answers for an order. */
export interface Partner {
  label: '创建人' | '项目经理'
  name: string
  /** The account for a chat. */
  account: string
  phone: string
}

/** Whom the user can ask about an order: its author for repairs and rectifications, else its project managers. */
export function partnersOf(record: ShownRecord): Partner[] {
  const mends = record.taskType === TASK.rectify
  if (mends || record.taskType === TASK.maintain) {
    const writer = (name = '', account = '', phone = ''): Partner[] =>
      account ? [{ label: '创建人', name, account, phone }] : []
    const { orderCreateUser, orderCreateUserDomainName, orderCreateUserTel, createDomainName } = record
    const found = writer(orderCreateUser, orderCreateUserDomainName, orderCreateUserTel)
    if (found.length) return found
    if (mends && session.roleKind === UserRole.WT_ARTISAN && createDomainName)
      return writer(createDomainName, createDomainName)
  }
  const { projectManagerName: name = '', projectManagerDomainName: account = '' } = record
  const manager: Partner = { label: '项目经理', name, account, phone: record.projectManagerPhone ?? '' }
  const several = record.taskType === TASK.survey || record.taskType === TASK.install
  const listed = (several && record.projectManagerList) || []
  if (!listed.length) return name || account ? [manager] : []
  return listed.map(({ contact, contactName }) => ({
    label: manager.label,
    name: contactName,
    account: contact,
    phone: contact === account ? manager.phone : '',
  }))
}

/** The one that the order's page offers first: somebody with a phone number, if there is one. */
export function partnerOf(record: ShownRecord): Partner | undefined {
  const partners = partnersOf(record)
  return partners.find(({ phone }) => phone) ?? partners[0]
}
