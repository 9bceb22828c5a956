interface Task<Step> {
  id: string
  templateTaskName: string
  orderPointId: string
  itemList: Step[]
}

/** Flattens the steps of an order's tasks into one list for the execution guide, each with its task. */
export const guideItemsOf = <Step extends { id: string }>(tasks: Task<Step>[]) =>
  tasks.flatMap(({ id, templateTaskName, orderPointId, itemList }) =>
    itemList.map((item) => ({
      ...item,
      orderPointId,
      taskId: id,
      taskName: templateTaskName,
      itemId: item.id,
    })),
  )

/** Under which the phone keeps steps. Those of points are many: they mustn't push out the other tasks'. */
export const stepsSeen = ({
  taskNo,
  feedbackType,
  orderPointId = '',
}: {
  taskNo: string
  feedbackType?: string
  orderPointId?: string
}): string => `${orderPointId ? 'pointSteps' : 'steps'} ${taskNo} ${feedbackType} ${orderPointId}`
