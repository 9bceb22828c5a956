import { TASK } from '../../../src/api/records/order'
import {
  FEEDBACK,
  KIND,
  type FeedbackType,
  type ItemProgress,
  type PointSteps,
  type TaskKind,
} from '../../../src/api/records/sop'
import { whenMoved } from '../orders/moves'
import { kind } from '../orders/work'
import { hasAnswer, isDone, laySteps, points, stepsOf, type Steps } from './model'
import { beforePlan, installPlan, maintainPlan } from './plans'

/** The steps of one sort are one kind of work, with the list that the work desk walks through. */
function steps(
  taskType: TaskKind,
  feedbackType: FeedbackType,
  taskName: string,
  listed: 'mobilizationBeforeList' | 'implementList',
): void {
  kind(taskType, {
    card(order) {
      const tasks = stepsOf(order.orderCode, feedbackType)
      if (!tasks.length) return undefined
      const items = tasks.flatMap((task) => task.items)
      const byPoints = tasks.some((task) => task.pointId)
      const list = pointSteps(tasks)
      return {
        taskName,
        taskTitle: taskName,
        taskDes: `共${items.length}个工序，已完成${items.filter(hasAnswer).length}个`,
        pointTaskType: byPoints ? 1 : 0,
        pointName: byPoints ? '点位' : '',
        [listed]: list,
        ...(byPoints
          ? { pointList: list.map((point) => pointProgress(point, tasks)) }
          : {
              taskItemList: tasks.map((task) => ({
                id: task.id,
                taskName: task.name,
                finish: isDone(task),
                itemList: task.items.map(progress),
              })),
            }),
      }
    },
    required: (order) =>
      stepsOf(order.orderCode, feedbackType).some((task) => task.items.some((item) => item.required))
        ? ['list']
        : [],
    done: (order) => stepsOf(order.orderCode, feedbackType).every(isDone),
  })
}

steps(KIND.before, FEEDBACK.before, '进场前准备', 'mobilizationBeforeList')
steps(KIND.template, FEEDBACK.implement, '现场实施', 'implementList')

/** Whoever gets an order first gets it with the steps of its kind of work. */
whenMoved('assign', ({ order }) => {
  // Orders that put others right bring steps of their own.
  if (order.refusals.length || order.taskType === TASK.rectify) return
  const installs = order.taskType === TASK.install
  if (installs) laySteps(order, FEEDBACK.before, beforePlan())
  laySteps(order, FEEDBACK.implement, installs ? installPlan() : maintainPlan())
})

const progress = (item: Steps['items'][number]): ItemProgress => ({
  id: item.id,
  itemName: item.name,
  finish: hasAnswer(item),
  picList: item.results.map((one) => one.attachCode),
})

function pointProgress({ pointId, pointName }: PointSteps, tasks: Steps[]): ItemProgress {
  const mine = tasks.filter((task) => task.pointId === pointId)
  return {
    id: pointId,
    itemName: pointName,
    finish: mine.every(isDone),
    picList: mine.flatMap((task) => task.items.flatMap((item) => item.results.map((one) => one.attachCode))),
  }
}

/** The steps as the work desk walks through them, grouped by point. */
function pointSteps(tasks: Steps[]): PointSteps[] {
  return [...new Set(tasks.map((task) => task.pointId))].map((pointId) => ({
    pointId,
    pointName: points.get(pointId)?.pointName ?? '',
    itemList: tasks
      .filter((task) => task.pointId === pointId)
      .flatMap((task) =>
        task.items.map((item) => ({
          taskId: task.id,
          taskName: task.name,
          itemId: item.id,
          itemName: item.name,
          itemExplain: item.explain,
          picRequired: item.samples.join(';'),
          picSelected: item.evidence === '1' || item.evidence === '3',
        })),
      ),
  }))
}
