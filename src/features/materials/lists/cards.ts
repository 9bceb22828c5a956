import {
  MATERIAL,
  MATERIAL_TASK,
  type CollectionToApprove,
  type MaterialTask,
  type WarehouseSummary,
} from '@/api/records/material'
import { sayTime } from '@/lib/day'

export interface Line {
  text: string
  /**
   * "main": large, for the text that distinguishes a card from the next one; "shared": small and on one line, for what
   * many cards have in common.
   */
  weight?: 'main' | 'shared'
}

/** The content of a card: its lines, a badge, more lines on a grey background, and the last line. */
export interface Card {
  lines: Line[]
  badge?: string
  /** It was rejected in the review. */
  rejected?: boolean
  shaded?: string[]
  /** What the user has to do. */
  hint?: string
  /** The name of the state. */
  state?: string
  /** The state as a text, in place of a label. */
  status?: string
  time?: string
  tags?: string[]
}

const told = (value: unknown) => String(value ?? '')
const line = (text: string, weight?: Line['weight']): Line => ({ text, weight })

const JUDGED: Record<number, string> = {
  [MATERIAL.toApprove]: '待审批',
  [MATERIAL.approved]: '审批通过',
  [MATERIAL.rejected]: '审批驳回',
}

function materialTaskDrawCard(task: MaterialTask, judged: boolean): Card {
  const { state } = task
  return {
    lines: [
      line(`服务单号：${told(task.taskNo)}`, 'shared'),
      line(`网点名称：${told(task.demandNetworkName)}`, 'main'),
    ],
    badge: '领用',
    shaded: [`领用数量：${told(task.collectionCount)}`, `领用人：${told(task.collectionUser)}`],
    hint: state === MATERIAL.toCollect || (state === MATERIAL.rejected && !judged) ? '请尽快处理' : undefined,
    state: JUDGED[state],
    time:
      state === MATERIAL.approved
        ? `审批时间：${sayTime(task.auditTime)}`
        : `申请时间：${sayTime(task.taskTime)}`,
  }
}

const whenOver = ({ outTime, signTime }: MaterialTask): Pick<Card, 'status' | 'time'> => ({
  status: `调出时间：${sayTime(outTime)}`,
  time: signTime ? `签收时间：${sayTime(signTime)}` : undefined,
})

const materialTaskTransferInCard = (task: MaterialTask): Card => ({
  lines: [line(`请签收从${told(task.outDemandNetworkName)}调拨的产品`, 'main')],
  badge: '调拨-调入',
  shaded: [`调拨原因：${told(task.allocationReason)}`],
  ...(task.state === MATERIAL.toReceive && {
    hint: '请尽快处理',
    time: `调出时间：${sayTime(task.taskTime)}`,
  }),
  ...(task.state === MATERIAL.received && whenOver(task)),
})

const materialTaskTransferOutCard = (task: MaterialTask): Card => ({
  lines: [line(`请将产品调往：${told(task.inDemandNetworkName)}`, 'main')],
  badge: '调拨-调出',
  shaded: [`调拨原因：${told(task.allocationReason)}`],
  ...(task.state === MATERIAL.toSend && { hint: '请尽快处理', time: `申请时间：${sayTime(task.taskTime)}` }),
  ...(task.state === MATERIAL.sent && whenOver(task)),
})

const COUNTED: Record<number, (task: MaterialTask) => Pick<Card, 'hint' | 'state' | 'time'>> = {
  [MATERIAL.toCount]: ({ taskTime }) => ({ hint: '请尽快处理', time: `申请时间：${sayTime(taskTime)}` }),
  [MATERIAL.toAudit]: ({ feedbackTime }) => ({ state: '待审核', time: `反馈时间：${sayTime(feedbackTime)}` }),
  [MATERIAL.counted]: ({ auditTime }) => ({ state: '审核通过', time: `审核时间：${sayTime(auditTime)}` }),
  [MATERIAL.toCountAgain]: ({ auditTime }) => ({ hint: '重新盘点', time: `审核时间：${sayTime(auditTime)}` }),
}

const materialTaskInventoryCard = (task: MaterialTask): Card => ({
  lines: [
    line(`盘点项目：${told(task.projectName)}`, 'shared'),
    line(`盘点网点：涉及${told(task.inventoryRltCount)}个网点`),
    line(`盘点产品：涉及${told(task.inventoryProductCount)}款产品`),
    line(`截止时间：${sayTime(task.lastTime)}`, 'main'),
  ],
  badge: '物资盘点',
  rejected: task.state === MATERIAL.toCountAgain,
  ...COUNTED[task.state]?.(task),
})

function materialTaskInventoryRejectCard(task: MaterialTask): Card {
  const card = materialTaskInventoryCard(task)
  return { ...card, lines: [...card.lines.slice(0, 3), line(`驳回原因：${told(task.rejectReason)}`)] }
}

const OF_KIND: Record<number, (task: MaterialTask, judged: boolean) => Card> = {
  [MATERIAL_TASK.collect]: materialTaskDrawCard,
  [MATERIAL_TASK.receive]: materialTaskTransferInCard,
  [MATERIAL_TASK.send]: materialTaskTransferOutCard,
  [MATERIAL_TASK.count]: (task) =>
    task.state === MATERIAL.toCountAgain
      ? materialTaskInventoryRejectCard(task)
      : materialTaskInventoryCard(task),
}
/**
 * The card of a task; undefined for kinds that this version doesn't know. `judged`: the manager of the warehouse reads
 * it, so a rejected task needs no action.
 */
export const cardOf = (task: MaterialTask, judged = false): Card | undefined =>
  OF_KIND[task.taskType]?.(task, judged)

export const warehouseTaskCard = (one: WarehouseSummary): Card => ({
  lines: [
    line(`仓库名称：${told(one.warehouseName)}`, 'main'),
    line(`项目名称：${told(one.projectName)}`, 'shared'),
    line(`累计入库数量：${told(one.entryCount)}`),
    line(`累计出库数量：${told(one.outBoundCount)}`),
    line(`最新库存数量：${told(one.lastCount)}`, 'main'),
  ],
  tags: [
    ...(one.waitTaskCount > 0 ? [`${one.waitTaskCount}条任务待处理`] : []),
    ...(one.isClose === 1 ? ['已关闭'] : []),
  ],
})

export const approvalIssuanceCard = (one: CollectionToApprove): Card => ({
  lines: [
    line(`仓库名称：${told(one.warehouseName)}`),
    line(`项目名称：${told(one.projectName)}`, 'shared'),
    line(`服务单号：${told(one.taskNo)}`, 'shared'),
    line(`网点名称：${told(one.demandNetworkName)}`, 'main'),
    line(`领用数量：${told(one.collectionCount)}`),
    line(`领用人：${told(one.collectionUser)}`),
  ],
  badge: '仓库领用',
  state: '待审批',
  time: `申请时间：${sayTime(one.createTime)}`,
})
