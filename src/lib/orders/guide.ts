interface Task<Step> {
  id: string
  templateTaskName: string
  orderPointId: string
  itemList: Step[]
}

/** The steps of an order's tasks in one row, as the execution guide takes them, each with its task. */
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
