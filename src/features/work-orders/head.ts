/*
 * Boils an order down to ready-made texts and flags, so that whatever draws the head needn't know
 * where they came from. Record and row name their fields differently, so kind, site and address
 * each pick their source. The texts about time are empty once the order is no longer open.
 */
import type { WorkOrderItem } from '@/api/records/workOrder'
import { overTimeFlag, overTimeTrans } from '@/lib/orders/deadline'
import { sayTime } from '@/lib/day'
import { firstTaskName, siteName, type OpenedWorkOrder } from './record'

export interface Head {
  state: string
  stateKind: 'plain' | 'primary' | 'success' | 'warning'
  /** "安装 · 摄像机安装调试" */
  kind: string
  project: string
  site: string
  /** "今天 09:00 上门，后天 18:00 前完成" */
  when: string
  /** "剩余2天" */
  left: string
  late: boolean
  address: string
  /** Somebody has signed in. */
  begun: boolean
}

const KINDS: Record<string, Head['stateKind']> = { 待预约: 'warning', 待执行: 'primary', 执行中: 'success' }

/**
 * Leaves out empty parts and repeats: 安装, 安装 and an empty text give just 安装, with no stray
 * separator.
 */
const joined = (parts: (string | undefined)[], by: string) => [...new Set(parts.filter(Boolean))].join(by)

/** What the top of a detail says, from the record or, before that is there, from the list's row. */
export function headOf(given: OpenedWorkOrder | WorkOrderItem): Head {
  // The check is for the key, so a record with an empty `areaStr` still counts as one.
  const record = 'areaStr' in given ? given : undefined
  const row = record ? undefined : (given as WorkOrderItem)
  const state = given.workOrderStateName
  const open = record ? record.workStatus !== 10 && record.workStatus !== 30 : row!.disposeState !== 1
  const begun = state === '执行中'
  // Whatever its name says, `actualVisitTime` serves here as the time to be done by.
  const { confirmVisitTime: visit, actualVisitTime: due } = given
  return {
    state,
    stateKind: KINDS[state] ?? 'plain',
    kind: record
      ? joined([firstTaskName(record), record.taskSubcategory], ' · ')
      : joined([row!.taskName, row!.workDes], ' · '),
    project: given.projectName,
    site: record ? siteName(record) : row!.networkName,
    when: open
      ? joined([begun || !visit ? '' : `${sayTime(visit)} 上门`, due ? `${sayTime(due)} 前完成` : ''], '，')
      : '',
    left: (open && overTimeTrans(due)) || '',
    late: overTimeFlag(due) === false,
    begun,
    address: record
      ? joined([record.areaStr, record.address], '')
      : joined([row!.areaName, row!.address], ''),
  }
}
