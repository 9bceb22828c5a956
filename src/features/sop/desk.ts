import { FEEDBACK, KIND, type PointSteps, type Step, type TaskCard } from '@/api/records/sop'
import type { CameraStep } from '@/features/watermark'
import type { GuideStep } from './items'

/** The components of whole tasks, by the names that the steps use. */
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
 * The steps of the work desk: each step of the work by itself, and each other task as one step. If the completion check
 * was requested (`inspected`), the steps of the work are left out. `titleOf` answers the title of tasks that have a
 * screen on the desk.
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

/** A step of the desk in the form that the guide expects. */
export const guideOf = ({ params = {} }: CameraStep): GuideStep => ({
  taskId: params.taskId ?? '',
  itemId: params.itemId ?? '',
  itemName: params.itemName ?? '',
  itemExplain: params.itemExplain ?? '',
  feedbackRequiredFlag: '1',
})

/** Which of the steps are finished, by the order's task list. */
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
