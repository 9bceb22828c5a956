import { TASK } from '../../../src/api/records/order'
import {
  FEEDBACK,
  KIND,
  type FeedbackType,
  type ItemProgress,
  type PointSteps as DeskSteps,
  type TaskKind,
} from '../../../src/api/records/sop'
import { whenMoved } from '../orders/moves'
import { kind, type Waits } from '../orders/work'
import { classicSteps, isHandedIn, progressOf } from './classic/model'
import { hasAnswer, isDone, addSteps, stepsOf, type Steps } from './model'
import { points, pointsOf, wordOf, type PointSteps } from './points'
import { beforePlan, installPlan, maintainPlan, surveyPlan } from './plans'

/** Registers the steps of one kind as a task, with the data for the work desk. */
function steps(
  taskType: TaskKind,
  feedbackType: FeedbackType,
  taskName: string,
  { listed, holds = ['list'] }: { listed?: 'mobilizationBeforeList' | 'implementList'; holds?: Waits[] },
): void {
  kind(taskType, {
    card(order) {
      const classic = taskType === KIND.template ? classicSteps(order) : []
      if (classic.length) return classicCard(taskName, classic)
      const tasks = stepsOf(order.orderCode, feedbackType)
      const pointName = feedbackType === FEEDBACK.implement ? wordOf(order.orderCode) : ''
      if (!tasks.length && !pointName) return undefined
      const items = tasks.flatMap((task) => task.items)
      // Only the steps of the first point are sent: the work desk finds those of other points by their names.
      const first = tasks.filter((task) => task.pointId === tasks[0]!.pointId)
      return {
        taskName,
        taskTitle: taskName,
        taskDes: `共${items.length}个工序，已完成${items.filter(hasAnswer).length}个`,
        pointTaskType: pointName ? 1 : 0,
        pointName,
        ...(listed && { [listed]: first.length ? [deskSteps(first)] : [] }),
        ...(pointName
          ? { pointList: pointsOf(order.orderCode).map(pointProgress) }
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
      (taskType === KIND.template && classicSteps(order).length) ||
      stepsOf(order.orderCode, feedbackType).some((task) => task.items.some((item) => item.required))
        ? holds
        : [],
    share(order) {
      if (taskType === KIND.template && classicSteps(order).length) return progressOf(order) / 100
      const items = stepsOf(order.orderCode, feedbackType).flatMap((task) => task.items)
      const needed = items.filter((item) => item.required)
      return needed.length ? needed.filter(hasAnswer).length / needed.length : 0
    },
    done: (order) =>
      stepsOf(order.orderCode, feedbackType).every(isDone) &&
      (taskType !== KIND.template || classicSteps(order).every(isHandedIn)),
  })
}

/** The card for classic steps, which are done one after the other. */
function classicCard(taskName: string, steps: ReturnType<typeof classicSteps>) {
  const done = steps.map(isHandedIn)
  return {
    taskName,
    taskTitle: taskName,
    taskDes: `共${steps.length}步，已完成${done.filter(Boolean).length}步`,
    taskItemList: steps.map(({ id, name }, index) => ({
      id,
      taskName: name,
      finish: done[index]!,
      itemList: [],
    })),
    classicSteps: steps.map(({ type }, index) => ({ templateTaskType: type, finish: done[index]! })),
  }
}

steps(KIND.before, FEEDBACK.before, '进场前准备', { listed: 'mobilizationBeforeList' })
steps(KIND.template, FEEDBACK.implement, '现场实施', { listed: 'implementList' })
// The provider adds these photos after the work of his engineers.
steps(KIND.process, FEEDBACK.process, '过程资料', { holds: [] })

/** An order gets the steps for its kind of work when a provider first gets it. */
whenMoved('assign', ({ order }) => {
  // Rectifications have steps of their own.
  if (order.past || order.refusals.length || order.taskType === TASK.rectify) return
  if (order.taskType === TASK.install) addSteps(order, FEEDBACK.before, beforePlan())
  const plan =
    { [TASK.install]: installPlan, [TASK.survey]: surveyPlan }[order.taskType as string] ?? maintainPlan
  addSteps(order, FEEDBACK.implement, plan())
})

const progress = (item: Steps['items'][number]): ItemProgress => ({
  id: item.id,
  itemName: item.name,
  finish: hasAnswer(item),
  picList: item.results.map((one) => one.attachCode),
})

const pointProgress = ({ point, tasks }: PointSteps): ItemProgress => ({
  id: point.id,
  itemName: point.pointName,
  finish: tasks.every(isDone),
  picList: tasks.flatMap((task) => task.items.flatMap((item) => item.results.map((one) => one.attachCode))),
})

/** The steps of one point, or of an order without points, in the form for the work desk. */
const deskSteps = (tasks: Steps[]): DeskSteps => ({
  pointId: tasks[0]!.pointId,
  pointName: points.get(tasks[0]!.pointId)?.pointName ?? '',
  itemList: tasks.flatMap((task) =>
    task.items.map((item) => ({
      taskId: task.id,
      taskName: task.name,
      itemId: item.id,
      itemName: item.name,
      photos: item.results.length,
      itemExplain: item.explain,
      picRequired: item.samples.join(';'),
      picSelected: item.evidence === '1' || item.evidence === '3',
    })),
  ),
})
