import { MATERIAL_TASK, type MaterialTaskType } from '../../../src/api/records/material'
import { tell } from '../notices'

/** Tells a user about a task, by a notice that opens it. `isWarehouse`: he gets it as the manager of the warehouse. */
const news =
  (taskType: MaterialTaskType) =>
  (userId: string, dataId: string, title: string, content: string, isWarehouse = false): void =>
    tell(userId, { title, content, push: { noticeType: 27, taskType, dataId, isWarehouse } })

export const ofCollection = news(MATERIAL_TASK.collect)
export const toSender = news(MATERIAL_TASK.send)
export const toReceiver = news(MATERIAL_TASK.receive)
export const ofStockTake = news(MATERIAL_TASK.count)
