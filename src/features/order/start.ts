import { askAccess } from '@/features/consent'
import { device, openSettings } from '@/platform/device'
import { showModal } from '@/platform/feedback'
import { mayLocate } from '@/platform/location/permission'
import { storage } from '@/platform/storage'
import type { ShownOrder } from './shownOrder'

/** The reason why no work can begin at the site, or an empty text. */
export const barredBy = ({ dataModel, isShowCZ }: Pick<ShownOrder, 'dataModel' | 'isShowCZ'>): string =>
  Number(dataModel?.payLockFlag) === 1
    ? '服务单暂不具备进场条件，请等待通知'
    : isShowCZ
      ? ''
      : '已反馈用户取消，请联系项目经理确认'

/** Whether the server refuses to open an order because it was cancelled or given to somebody else. */
export const isOffOrder = (refusal = ''): boolean =>
  ['已作废', '您不是该工单的执行人或协助人', '您没有查看该订单的权限'].some((why) => refusal.includes(why))

/** Tells who has refused the app his location where he can allow it. */
export async function offerSettings(): Promise<void> {
  const { confirm } = await showModal({
    title: '提示',
    content: '为满足APP内使用定位功能需要，请到设置页面中开启定位权限。',
  })
  if (confirm) openSettings()
}

/**
 * Asks for the permission to use the location. Answers whether the user may sign in; if not, he has read why and what
 * to do.
 */
export async function handleAuthorize(): Promise<boolean> {
  if (!(await mayLocate())) {
    await offerSettings()
    return false
  }
  const agreed = await askAccess('location', {
    key: 'FWDZX_location',
    feature: '工单执行',
    purpose: '用于为您在执行服务单时签到、签退、今日收工、结束任务',
  })
  // The page of permissions reads this key to show that the location is in use.
  if (agreed) storage.set(device.system === 'ios' ? 'iosLocation' : 'andrioLocation', 'aradyLocation')
  return agreed
}
