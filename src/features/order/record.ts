import { getDownloadUrlCeph, isImage } from '@/api/attachments'
import { TASK, type BriefingFile } from '@/api/records/order'
import type { WorkOrderDetail } from '@/api/records/workOrder'

/** Fields that are derived from an order's record when it arrives. */
interface Arrived {
  /** The order prescribes one kind of insurance, so the user can't choose. */
  disabledInsurance: boolean
  /** That kind: "1" 3 yuan a day, "2" the more expensive one; empty when the user may choose. */
  forcePolicyType: '' | '1' | '2'
  /** Province, city and district as one text. */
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

/** The cover of a briefing video: some files have its URL, others its file code. */
export const coverOf = ({ videoCover }: BriefingFile): string =>
  /^https?:/i.test(videoCover) ? videoCover : getDownloadUrlCeph(videoCover)

export interface ImportantExplain {
  title?: string
  /** HTML. */
  text?: string
}

/** What the maker wants the engineer to read before the work; undefined when it can't be parsed. */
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

/**
 * Whether the visit is appointed, by the record alone, for where the server hasn't said so. Support needs no
 * appointment.
 */
export const isAppointed = (
  record: Pick<WorkOrderDetail, 'taskType'> & Partial<Pick<WorkOrderDetail, 'confirmVisitTime'>>,
): boolean => !!record.confirmVisitTime || record.taskType === TASK.support

/** The name of the site: that of the child project, else the site's own. */
export const siteName = (
  record: Pick<WorkOrderDetail, 'networkName'> &
    Partial<Pick<WorkOrderDetail, 'deliveryType' | 'demandNetworkNameJoint'>>,
): string => (record.deliveryType === '2' && record.demandNetworkNameJoint) || record.networkName

/** The safety gear that the order requires, in the order in which it is put on. */
export const gearOf = (safeFactor: string | null | undefined): string[] =>
  ['安全帽', '安全绳', '反光背心'].filter((gear) => safeFactor?.includes(gear))

/** The index of the first unfinished template task; 0 if all are finished. */
export const stepOf = (record: Pick<WorkOrderDetail, 'templateTaskList'>): number =>
  Math.max(0, record.templateTaskList?.findIndex(({ completeStatus }) => completeStatus === false) ?? 0)

/** Whether the end of this very work order has started the exit check. */
export const triggeredExitCheck = (
  record: Pick<WorkOrderDetail, 'leaveQualityTriggerOrder' | 'workOrderCode'>,
): boolean => !!record.leaveQualityTriggerOrder && record.leaveQualityTriggerOrder === record.workOrderCode
