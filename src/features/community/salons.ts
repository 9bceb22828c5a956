import { WEB_URL } from '@/api/env'
import { focusSalon } from '@/api/feeds'
import { SALON, type Salon } from '@/api/records/community'
import { session } from '@/session'
import { earn } from '@/features/social'

export const SALON_STATES = { [SALON.ahead]: '预告', [SALON.running]: '进行中', [SALON.over]: '已结束' }

/** Adds or removes the user's interest in a salon. This shows at once, and is undone if the server refuses. */
export async function setFocus(salon: Salon): Promise<void> {
  const show = (isFocus: '0' | '1') => {
    salon.focusNum += Number(isFocus) - Number(salon.isFocus)
    salon.isFocus = isFocus
  }
  const before = salon.isFocus
  const type = before === '1' ? '0' : '1'
  show(type)
  const answer = await focusSalon({ salonId: salon.salonId, type }).catch(() => undefined)
  if (!answer?.ok) show(before)
}

/** Shares a salon. The user earns points only if he has chosen a way to share it. */
export async function shareSalon({ salonId, title, beginTime }: Salon): Promise<void> {
  const href = `${WEB_URL}/h5-v3/#/share?salonId=${salonId}&type=99&fromApp=wtp`
  const { sharePop } = await import('@/features/media')
  const button = await sharePop({ title, href, summary: `技术沙龙 ${beginTime}`, type: 0 }, [
    '微信',
    '朋友圈',
  ])
  if (button && session.loggedIn)
    void earn({ operateType: '20', isAdd: '1', labelNo: salonId, dataType: '3' })
}
