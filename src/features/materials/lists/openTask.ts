import { MATERIAL_TASK, type MaterialTask } from '@/api/records/material'
import { open } from '@/platform/pages'

/** Opens the page of a task. `isWarehouse`: the manager opens it from his warehouse. */
export function openTask({ taskType, dataId }: MaterialTask, isWarehouse: boolean): void {
  const folder = 'pages/page/suborder/materialManage'
  if (taskType === MATERIAL_TASK.collect) open(`${folder}/useDetails`, { dataId, isWarehouse })
  else if (taskType === MATERIAL_TASK.receive) open(`${folder}/transferInDetails`, { dataId, isOut: 0 })
  else if (taskType === MATERIAL_TASK.send) open(`${folder}/transferOutDetails`, { dataId, isOut: 1 })
  else if (taskType === MATERIAL_TASK.count) open(`${folder}/inventoryDetails`, { dataId })
}
