import type { ProjectDetail } from '@/api/records/project'
import { openmapAction } from '@/features/order'
import { talkTo } from '@/features/im'
import { qx_actionReport } from '@/session'

/** Shows the site on the map, by its address. */
export const showSite = (
  { endUserAddress: address }: Pick<ProjectDetail, 'endUserAddress'>,
  unknown?: string,
) => openmapAction({ address, area: [], gpsX: null, gpsY: null }, unknown)

/** Opens the chat with the project manager. `told` is for the usage statistics. */
export function talkToManager(
  { projectManager, taskNo }: Pick<ProjectDetail, 'projectManager' | 'taskNo'>,
  told: { eventName: string; page: string; element: string },
): void {
  qx_actionReport(told)
  void talkTo(projectManager, taskNo)
}
