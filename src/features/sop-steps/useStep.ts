import { computed } from 'vue'
import { getProgress, taskSave, getOrderConfig } from '@/api/sop'
import { STEP, type StepPayload, type TemplateStep } from '@/api/records/classicSop'
import { keepCached, orCached } from '@/session/cache'
import { isNewest, useShared } from '@/session/shared'
import { useLoad, type Load } from '@/lib/load'
import { encodeStep } from '@/lib/stepCodec'
import { withLoading } from '@/platform/feedback'
import { open, replace, type Page } from '@/platform/pages'
import { loadStep, blank, stepSeen, type LoadedStep } from './loadStep'
import type { StepsGiven } from './declarations'
import { detailsOf, entriesIn, filledIn, PAGES, type Entered } from './steps'

/** The template, passed from one step's page to the next, so that it isn't loaded again. */
let walked: { orderCode: string; steps: TemplateStep[] } | undefined

/**
 * What all pages of classic steps share: the step with its saved answers, the progress, and the navigation. Each page
 * replaces the previous one, so that the back key leads to the page that opened the first.
 */
export function useStep(page: Pick<Page<StepsGiven>, 'query' | 'close' | 'setButton' | 'onButton'>) {
  const { orderCode, businessCategoryCode, operatorId, id = '', ishowExitFlag } = page.query
  const disabled = page.query.disabled === 'true'
  const workOrderCode = disabled ? '' : (page.query.workOrderCode ?? '')
  const index = Number(page.query.step) || 0

  let template = walked?.orderCode === orderCode ? walked.steps : undefined
  walked = undefined
  async function ask() {
    if (!template) {
      const { data, ...reply } = await getOrderConfig({ orderCode }, { quiet: true })
      if (!reply.ok) return { ...reply, data: blank }
      template = data.templateTasks ?? []
    }
    const step = template[index]
    if (!step || !disabled) return loadStep(template, index, { orderCode, workOrderCode })
    const types = template.map(({ templateTaskType }) => templateTaskType)
    return { ok: true, data: { types, taskId: step.id, content: step } }
  }
  const seenAs = stepSeen({ orderCode, workOrderCode }, index)
  const loaded: Load<LoadedStep> = useLoad(() =>
    orCached(seenAs, ask, (last) => !loaded.data && !!(loaded.data = last)),
  )

  const progress = useLoad(() => getProgress({ workOrderCode, orderCode }, { quiet: true }), {
    now: !disabled,
  })

  const types = computed(() => loaded.data?.types ?? [])
  const isLast = computed(() => types.value.length > 0 && index >= types.value.length - 1)

  const keptAs = `${workOrderCode || orderCode} ${index}`
  /** The user's input, merged with that of colleagues. */
  const form = useShared(
    'classicEntries',
    keptAs,
    () => !disabled && loaded.data && entriesIn(types.value[index]!, loaded.data.content),
    {
      both: (owner, _field, theirs) => {
        const { of } = owner as Entered
        return typeof theirs === 'string' ? `${of}：同事填的是“${theirs}”` : `${of}：同事刚改过`
      },
    },
  )

  /** Saves (0) or submits (1) the step. Answers whether the server has accepted it. */
  const sopTaskSave = (feedbackOperateType: 0 | 1, readTime?: number): Promise<boolean> =>
    withLoading(feedbackOperateType ? '' : '保存中', async () => {
      if (!(await isNewest(loaded))) return false
      const { taskId, content } = loaded.data!
      const templateTaskType = types.value[index]!
      let filled = content
      const { ok } = await form.send((entries, options) => {
        filled = filledIn(templateTaskType, content, entries)
        const payload: StepPayload = {
          workOrderCode,
          templateTaskType,
          templateTaskId: taskId,
          orderCode,
          feedbackOperateType,
          readTime,
          ...detailsOf(templateTaskType, filled),
        }
        return taskSave({ encryptJson: encodeStep(payload) }, options)
      }, feedbackOperateType)
      // Updates the cache, for a later visit on a weak signal.
      if (ok) keepCached(seenAs, { ...loaded.data!, content: filled })
      return ok
    })

  const order = { orderCode, workOrderCode, operatorId, id }

  /** Replaces this page by that of another step. */
  function openStep(step: number) {
    const type = types.value[step]
    if (!type || !PAGES[type]) return
    const query = { ...order, businessCategoryCode, disabled, step, ishowExitFlag }
    walked = template && { orderCode, steps: template }
    // The user only has to wait on his way forward, since he has read earlier steps already.
    if (type === STEP.read) replace(PAGES[type], { ...query, showCount: step > index ? 1 : undefined })
    else replace(PAGES[type], query)
  }

  /** Opens the next step; after the last one, the acceptance data. */
  function nextstep() {
    if (!isLast.value) return openStep(index + 1)
    if (disabled) return page.close()
    const query = { ...order, businessCategoryCode, ishowExitFlag }
    if (types.value[index] === STEP.read) open('pages/page/suborder/list/acceptanceData', query)
    else replace('pages/page/suborder/list/acceptanceData', query)
  }
  const gotoUp = () => (index ? openStep(index - 1) : page.close())

  if (!disabled) {
    page.setButton(0, { text: '今日收工' })
    page.onButton(() =>
      open('pages/page/suborder/list/addlog', { ...order, businessCategoryCode, ishowExitFlag }),
    )
  }

  return { disabled, index, isLast, loaded, progress, form, sopTaskSave, nextstep, gotoUp }
}
