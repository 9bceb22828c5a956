/*
 * Looks up the maintenance plan of the chosen project once at the start and again on request, then
 * loads the plan's steps and can show them in the guide. All of it meets in one reactive state:
 * the check sets the plan, the plan's id leads to the steps, and the preview reads those. The
 * choice can change during a request, so late answers are compared with the current state before
 * they are stored.
 */
import { reactive } from 'vue'
import { getMaintenanceCheck, sopPreview } from '@/api/orders'
import type { MaintenancePlan, PlannedTask } from '@/api/records/serviceOrder'
import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { session } from '@/session'

/** The steps of a maintenance plan in the form that the guide expects. */
const guideOf = (tasks: PlannedTask[]) =>
  tasks.flatMap(({ id: taskId, name: taskName, implementType }) =>
    implementType.map(({ implementTypeId, implementTypeName, implementExplain, feedbackRequiredFlag }) => ({
      taskId,
      taskName,
      feedbackRequiredFlag,
      itemId: implementTypeId,
      itemName: implementTypeName,
      itemExplain: implementExplain,
    })),
  )

/** The maintenance plan of a project. Without one, no order can be written. */
export function useMaintenancePlan(chosen: () => string | undefined) {
  const state = reactive({
    plan: undefined as MaintenancePlan | undefined,
    steps: [] as PlannedTask[],
    /** The project has no plan; its manager can create one. */
    unset: false,
    manager: {} as { notesName?: string; phone?: string },
    check,
    // Swallows a failed request, for callers that don't wait for the result, such as the first
    // check below.
    recheck: () => check().catch(() => {}),
    preview,
  })

  async function check(): Promise<boolean> {
    Object.assign(state, { plan: undefined, steps: [] })
    const projectNo = chosen()
    if (!projectNo) return false
    const { supplierId: facilitatorId, supplierName: facilitatorName } = session.user
    const answer = await getMaintenanceCheck({ projectNo, facilitatorName, facilitatorId }, { quiet: true })
    if (projectNo !== chosen()) return false
    if (answer.code === '013') Object.assign(state, { unset: true, manager: JSON.parse(answer.msg || '{}') })
    else if (!answer.ok) showOnlyText(answer.msg || answer.message || '项目维护配置没有加载，请重试')
    else {
      state.plan = answer.data
      // Not awaited: the check answers as soon as the plan is known, and the steps follow later.
      void loadSteps(answer.data.sopId)
    }
    return !!state.plan
  }

  async function loadSteps(id: string) {
    const { data } = await sopPreview({ id }, { quiet: true }).catch(() => ({ data: null }))
    // Another check may have replaced or cleared the plan meanwhile; its steps must not be
    // overwritten by these.
    if (id === state.plan?.sopId)
      state.steps = [...(data?.mobilizationBeforeList ?? []), ...(data?.templateTasks ?? [])]
  }

  function preview() {
    const [first] = state.steps
    const [step] = first?.implementType ?? []
    // Nothing opens while the steps are missing or the first one has no type of implementation.
    if (!first || !step) return
    const { channel } = open('pages/page/suborder/sop2.0/serviceExecute', {
      taskId: first.id,
      typeId: step.implementTypeId,
      hideRightTop: true,
      orderCode: '',
    })
    channel.emit('executeAcceptDataFromReadyPage', { data: guideOf(state.steps) })
  }

  void state.recheck()
  return state
}
