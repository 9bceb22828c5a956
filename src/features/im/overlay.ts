import { today } from '@/lib/day'
import { device, openSettings } from '@/platform/device'
import { showModal } from '@/platform/feedback'
import { canDrawOver } from '@/platform/overlay'
import { storage } from '@/platform/storage'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The day on which the user last refused the permission to draw over other apps. */
    todayShown: string
  }
}

/**
 * On Android, opening a chat over another app needs a permission. If the user refuses, he is asked again the next day.
 */
export async function askOverlay(): Promise<void> {
  if (device.system !== 'android' || canDrawOver() || storage.get('todayShown') === today()) return
  const { confirm } = await showModal({
    title: '【沟通】申请获取悬浮窗权限',
    content:
      '【沟通】需要您开通并授权澜图维途使用以下系统权限-悬浮窗权限：用于沟通功能中收到消息后一键打开相应聊天页，您可以在【个人中心】-【系统设置】-【系统管理权限】中随时关闭该权限。',
    confirmText: '去设置',
  })
  if (confirm) openSettings()
  else storage.set('todayShown', today())
}
