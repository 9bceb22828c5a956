import {
  KIND,
  type ItemProgress,
  type PointSteps,
  type TaskCard,
  type TaskKind,
} from '../../../src/api/records/sop'
import { hasAnswer, isDone, points, type Steps } from './model'

const NAMES: Partial<Record<TaskKind, string>> = { [KIND.before]: '进场前准备', [KIND.template]: '现场实施' }

/** The card of one kind of work in an order's task list. */
export function cardOf(taskType: typeof KIND.before | typeof KIND.template, tasks: Steps[]): TaskCard {
  const items = tasks.flatMap((task) => task.items)
  const byPoints = tasks.some((task) => task.pointId)
  const finished = tasks.every(isDone)
  const done = items.filter(hasAnswer).length
  const steps = pointSteps(tasks)
  return {
    taskType,
    taskName: NAMES[taskType]!,
    isRequire: items.some((item) => item.required),
    isFinish: finished,
    isFinishFlag: finished,
    taskTitle: NAMES[taskType]!,
    taskDes: `共${items.length}个工序，已完成${done}个`,
    pointTaskType: byPoints ? 1 : 0,
    pointName: byPoints ? '点位' : '',
    ...(taskType === KIND.before ? { mobilizationBeforeList: steps } : { implementList: steps }),
    ...(byPoints
      ? { pointList: steps.map((step) => pointProgress(step, tasks)) }
      : {
          taskItemList: tasks.map((task) => ({
            id: task.id,
            taskName: task.name,
            finish: isDone(task),
            itemList: task.items.map(progress),
          })),
        }),
  }
}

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
