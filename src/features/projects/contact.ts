import type { ProjectDetail } from '@/api/records/project'
import { openmapAction } from '@/features/order'
import { talkTo } from '@/features/im'
import { dial } from '@/platform/device'
import { showOnlyText } from '@/platform/feedback'
import { qx_actionReport } from '@/session'

/** Whom a project names, and where it is. */

/** The way to the site; it is looked up by its address. */
export const showSite = (
  { endUserAddress: address }: Pick<ProjectDetail, 'endUserAddress'>,
  unknown?: string,
) => openmapAction({ address, area: [], gpsX: null, gpsY: null }, unknown)

export function call(number: string | undefined): void {
  if (number) dial(number)
  else showOnlyText('该用户尚未配置手机号')
}

/** To the maker's person in charge; `page` and `element` say from where. */
export function talkToManager(
  { projectManager, taskNo }: Pick<ProjectDetail, 'projectManager' | 'taskNo'>,
  told: { eventName: string; page: string; element: string },
): void {
  qx_actionReport(told)
  void talkTo(projectManager, taskNo)
}
