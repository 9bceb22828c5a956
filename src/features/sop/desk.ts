import { FEEDBACK, KIND, type PointSteps, type Step, type TaskCard } from '@/api/records/sop'
import type { CameraStep } from '@/features/watermark'
import type { GuideStep } from './items'

/** The rules of the work desk: which steps an order's tasks give, and where it begins. */

/** The screens of whole tasks, as the steps name them. */
const SCREENS: Partial<Record<string, string>> = {
  [KIND.scan]: 'productList',
  [KIND.workList]: 'serviceWorkfeedback',
  [KIND.accept]: 'acceptanceData',
  [KIND.rectify]: 'recitifyList',
  [KIND.debug]: 'debugToolsPage',
}

const stepsAt = (card: TaskCard, points: PointSteps[] = [], feedbackType: string): CameraStep[] =>
  points.flatMap(({ pointId, pointName, itemList }) =>
    itemList.map((item) => ({
      title: item.itemName,
      component: item.picSelected ? 'waterCamera' : 'serviceExecute',
      type: card.taskType,
      pointTaskType: card.pointTaskType,
      params: { ...paramsOf(item), pointId, pointName, feedbackType },
    })),
  )

const paramsOf = ({ picSelected: _taken, ...item }: Step) => item

/**
 * What an engineer goes through on the desk, task by task: each step of the work, and each other task as a whole.
 * Once the completion check was asked for (`inspected`), the steps of the work are closed. `titleOf` names the tasks
 * that have a screen here.
 */
export const deskSteps = (
  cards: TaskCard[],
  inspected: boolean,
  titleOf: (taskType: string) => string | undefined,
): CameraStep[] =>
  cards.flatMap((card): CameraStep[] => {
    const { taskType } = card
    if (taskType === KIND.before)
      return inspected ? [] : stepsAt(card, card.mobilizationBeforeList, FEEDBACK.before)
    if (taskType === KIND.template)
      return inspected ? [] : stepsAt(card, card.implementList, FEEDBACK.implement)
    const title = titleOf(taskType)
    return title ? [{ title, component: SCREENS[taskType] ?? taskType, type: taskType }] : []
  })

/** What the guide shows of a step on the desk. */
export const guideOf = ({ params = {} }: CameraStep): GuideStep => ({
  taskId: params.taskId ?? '',
  itemId: params.itemId ?? '',
  itemName: params.itemName ?? '',
  itemExplain: params.itemExplain ?? '',
  feedbackRequiredFlag: '1',
})

/** The finished ones among them, as far as the task list tells. */
export function finished(steps: CameraStep[], cards: TaskCard[]): boolean[] {
  const done = new Set(
    cards.flatMap(({ taskItemList = [] }) =>
      taskItemList.flatMap(({ itemList }) =>
        itemList.filter(({ finish }) => finish).map(({ id }) => String(id)),
      ),
    ),
  )
  return steps.map(({ type, params }) =>
    params ? done.has(String(params.itemId)) : !!cards.find(({ taskType }) => taskType === type)?.isFinish,
  )
}
