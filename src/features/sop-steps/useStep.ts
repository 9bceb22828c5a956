import { computed } from 'vue'
import { getConfigTask, getProgress, taskSave, getOrderConfig } from '@/api/sop'
import {
  STEP,
  type StepContent,
  type StepPayload,
  type StepType,
  type TemplateStep,
} from '@/api/records/classicSop'
import { orLastSeen } from '@/session/lastSeen'
import { useLoad, type Load } from '@/lib/load'
import { encodeStep } from '@/lib/stepCodec'
import { during } from '@/platform/feedback'
import { open, replace, type Page } from '@/platform/pages'
import { useDraft } from '@/session'
import type { StepsGiven } from './declarations'
import { PAGES } from './steps'

/** A step of the order's template, and what sorts of steps stand around it. */
interface LoadedStep {
  types: StepType[]
  /** The template's id for it. */
  taskId: string
  content: StepContent
}

/** Handed from step to step, so that the next one needn't ask for it again. */
let walked: { orderCode: string; steps: TemplateStep[] } | undefined

/**
 * What the pages of classic steps have in common: the step with what was saved of it, how far the work is, and the
 * way from step to step. One page replaces the other, so that the back key leads to where the first was opened.
 */
export function useStep(page: Pick<Page<StepsGiven>, 'query' | 'close' | 'setButton' | 'onButton'>) {
  const { orderCode, businessCategoryCode, operatorId, id = '', ishowExitFlag } = page.query
  const disabled = page.query.disabled === 'true'
  const workOrderCode = disabled ? '' : (page.query.workOrderCode ?? '')
  const index = Number(page.query.step) || 0

  let template = walked?.orderCode === orderCode ? walked.steps : undefined
  walked = undefined
  async function ask() {
    const blank: LoadedStep = { types: [], taskId: '', content: {} }
    if (!template) {
      const { data, ...reply } = await getOrderConfig({ orderCode }, { quiet: true })
      if (!reply.ok) return { ...reply, data: blank }
      template = data.templateTasks ?? []
    }
    const step = template[index]
    if (!step) return { ok: false, data: blank, message: '该订单没有这一步' }
    const { id: taskId } = step
    const types = template.map(({ templateTaskType }) => templateTaskType)
    if (disabled) return { ok: true, data: { types, taskId, content: step } }
    const saved = await getConfigTask({ taskId, workOrderCode, orderCode }, { quiet: true })
    return { ...saved, data: { types, taskId, content: saved.data ?? {} } }
  }
  const loaded: Load<LoadedStep> = useLoad(() =>
    orLastSeen(
      `classic ${workOrderCode || orderCode} ${index}`,
      ask,
      (last) => !loaded.data && !!(loaded.data = last),
    ),
  )

  const progress = useLoad(() => getProgress({ workOrderCode, orderCode }, { quiet: true }), {
    now: !disabled,
  })

  /** What was entered and isn't saved yet: answers as JSON text, and marks by row. */
  const draft = useDraft('classicStep', `${workOrderCode || orderCode} ${index}`, {
    answers: '',
    marks: {} as Record<string, boolean>,
  })

  const types = computed(() => loaded.data?.types ?? [])
  const isLast = computed(() => index >= types.value.length - 1)

  /** Saves the step, or hands it in; answers whether the server has taken it. */
  async function send(
    feedbackOperateType: 0 | 1,
    entered: Pick<
      StepPayload,
      | 'readTime'
      | 'implementTypeFeedbackDetailDTOList'
      | 'checkTypeFeedbackDetailDTOList'
      | 'improveTypeFeedbackDetailDTOList'
    >,
  ): Promise<boolean> {
    const payload: StepPayload = {
      workOrderCode,
      templateTaskType: types.value[index]!,
      templateTaskId: loaded.data!.taskId,
      orderCode,
      feedbackOperateType,
      ...entered,
    }
    const encryptJson = encodeStep(payload)
    const { ok } = await during(feedbackOperateType ? '' : '保存中', () => taskSave({ encryptJson }))
    if (ok) {
      draft.content.answers = ''
      draft.done()
    }
    return ok
  }

  const order = { orderCode, workOrderCode, operatorId, id }

  /** Opens the step of that place instead of this one. */
  function openStep(step: number) {
    const type = types.value[step]
    if (!type || !PAGES[type]) return
    const query = { ...order, businessCategoryCode, disabled, step, ishowExitFlag }
    walked = template && { orderCode, steps: template }
    // Who comes back to something has read it.
    if (type === STEP.read) replace(PAGES[type], { ...query, showCount: step > index ? 1 : undefined })
    else replace(PAGES[type], query)
  }

  /** On to the next step; after the last, to what the customer gets. */
  function goOn() {
    if (!isLast.value) return openStep(index + 1)
    if (disabled) return page.close()
    const query = { ...order, businessCategoryCode, ishowExitFlag }
    if (types.value[index] === STEP.read) open('pages/page/suborder/list/acceptanceData', query)
    else replace('pages/page/suborder/list/acceptanceData', query)
  }
  const goBack = () => (index ? openStep(index - 1) : page.close())

  if (!disabled) {
    page.setButton(0, { text: '今日收工' })
    page.onButton(() =>
      open('pages/page/suborder/list/addlog', { ...order, businessCategoryCode, ishowExitFlag }),
    )
  }

  return { disabled, index, isLast, loaded, progress, draft, send, goOn, goBack }
}
