/** The overview of an order's tasks, with their steps and progress. */
import { getOverview } from '../../../src/api/sop'
import { FEEDBACK, KIND, type OverviewTask } from '../../../src/api/records/sop'
import { on } from '../../on'
import { cardsFor } from '../orders/work'
import { orderFor } from '../workorders/model'
import { hasAnswer, stepsOf } from './model'
import { pointsOf, progressOf } from './points'

/**
 * A card type without an entry here gets no steps below, so its progress comes out as 1.
 */
const SORTS: Partial<Record<string, string>> = {
  [KIND.before]: FEEDBACK.before,
  [KIND.template]: FEEDBACK.implement,
}

on(getOverview, ({ data, user, role }) => {
  const order = orderFor(user, data.orderCode, role)
  return cardsFor(order, user, role).map((card): OverviewTask => {
    const { taskType, taskName, isFinish, pointTaskType = 0 } = card
    const tasks = SORTS[taskType] ? stepsOf(order.orderCode, SORTS[taskType]) : []
    // Progress counts required steps alone: with 4 of them and 3 answered, sopSpeed is 0.75,
    // whatever the optional steps hold. With none it is 1, which also avoids dividing zero by
    // zero.
    const required = tasks.flatMap((task) => task.items.filter((item) => item.required))
    // A card with a non-zero pointTaskType carries pointList, the progress at the order's points,
    // in place of itemList. The flat itemList loses the grouping into tasks, so its entries repeat
    // the taskId.
    return {
      taskType,
      taskName,
      isFinish,
      pointTaskType,
      sopSpeed: required.length ? required.filter(hasAnswer).length / required.length : 1,
      ...(pointTaskType
        ? { pointList: pointsOf(order.orderCode).map(progressOf) }
        : {
            itemList: tasks.flatMap((task) =>
              task.items.map((item) => ({
                taskId: task.id,
                itemId: item.id,
                itemName: item.name,
                picSelected: item.evidence === '1' || item.evidence === '3',
                picNum: item.results.length,
              })),
            ),
          }),
    }
  })
})
