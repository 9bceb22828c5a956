import { getDownloadUrlCeph, isImage } from '@/api/attachments'
import { TASK, type BriefingFile } from '@/api/records/order'
import type { WorkOrderDetail } from '@/api/records/workOrder'

/** What follows from a record for all who read it. */
interface Arrived {
  /** The order asks for one kind of insurance, so there is nothing to choose. */
  disabledInsurance: boolean
  /** That kind: "1" 3 yuan a day, "2" the dearer one; empty when it is free. */
  forcePolicyType: '' | '1' | '2'
  /** Province, city and district in one word. */
  areaStr: string
}

export function opened<R extends Partial<Pick<WorkOrderDetail, 'tags' | 'sopFile' | 'area'>>>(
  record: R,
): R & Arrived {
  const kinds = record.tags?.find(({ itemName }) => itemName === '保险类型')?.items ?? []
  const forced = kinds.length === 1
  return {
    ...record,
    sopFile: record.sopFile && {
      ...record.sopFile,
      attachType: isImage(record.sopFile.attachName ?? '') ? '2' : record.sopFile.attachType,
    },
    disabledInsurance: forced,
    forcePolicyType: !forced ? '' : kinds[0]!.value.includes('3元') ? '1' : '2',
    areaStr: record.area?.join('') ?? '',
  }
}

export const noFile: BriefingFile = {
  attachType: '' as never,
  attachCode: '',
  attachName: '',
  videoCover: '',
}

/** The picture of a briefing video; some files name its address, others its code. */
export const coverOf = ({ videoCover }: BriefingFile): string =>
  /^https?:/i.test(videoCover) ? videoCover : getDownloadUrlCeph(videoCover)

export interface ImportantExplain {
  title?: string
  /** HTML. */
  text?: string
}

/** What the maker wants read before the work; nothing when it can't be read. */
export function importantExplainOf(record: Pick<WorkOrderDetail, 'importantExplain'>): ImportantExplain {
  try {
    const found: unknown = JSON.parse(record.importantExplain || '{}')
    return found && typeof found === 'object' ? found : {}
  } catch {
    return {}
  }
}

export const firstTaskName = (record: Partial<Pick<WorkOrderDetail, 'orderTasks'>>): string =>
  record.orderTasks?.[0]?.taskName ?? ''

/** What the record itself says about the visit, where nobody else can be asked. Support needs no appointment. */
export const isAppointed = (
  record: Pick<WorkOrderDetail, 'taskType'> & Partial<Pick<WorkOrderDetail, 'confirmVisitTime'>>,
): boolean => !!record.confirmVisitTime || record.taskType === TASK.support

/** Where the work is: a child project's name or the site's. */
export const siteName = (
  record: Pick<WorkOrderDetail, 'networkName'> &
    Partial<Pick<WorkOrderDetail, 'deliveryType' | 'demandNetworkNameJoint'>>,
): string => (record.deliveryType === '2' && record.demandNetworkNameJoint) || record.networkName

/** Safety gear that the order asks for, in the order in which it is put on. */
export const gearOf = (safeFactor: string | null | undefined): string[] =>
  ['安全帽', '安全绳', '反光背心'].filter((gear) => safeFactor?.includes(gear))

/** The first template task that isn't complete; 0 when all are. */
export const stepOf = (record: Pick<WorkOrderDetail, 'templateTaskList'>): number =>
  Math.max(0, record.templateTaskList?.findIndex(({ completeStatus }) => completeStatus === false) ?? 0)

/** The end of this very order began the exit check. */
export const triggeredExitCheck = (
  record: Pick<WorkOrderDetail, 'leaveQualityTriggerOrder' | 'workOrderCode'>,
): boolean => !!record.leaveQualityTriggerOrder && record.leaveQualityTriggerOrder === record.workOrderCode
