import type { StepContent, StepType, TemplateStep } from '@/api/records/classicSop'
import { personPicture } from '@/api/attachments'
import { getConfigTask, getOrderConfig } from '@/api/sop'
import { fetchImage } from '@/platform/pictures/cache'
import { orCached } from '@/session/cache'

/** A step of the order's template, and the kinds of all its steps. */
export interface LoadedStep {
  types: StepType[]
  /** The step's id in the template. */
  taskId: string
  content: StepContent
}

export const blank: LoadedStep = { types: [], taskId: '', content: {} }

interface Codes {
  orderCode: string
  /** Without it, the step is the template's, without answers. */
  workOrderCode: string
}

/** The cache key of a step. */
export const stepSeen = ({ orderCode, workOrderCode }: Codes, index: number): string =>
  `classic ${workOrderCode || orderCode} ${index}`

/** Loads a step with its saved answers. */
export async function loadStep(template: TemplateStep[], index: number, codes: Codes) {
  const step = template[index]
  if (!step) return { ok: false, data: blank, message: '该订单没有这一步' }
  const { id: taskId } = step
  const types = template.map(({ templateTaskType }) => templateTaskType)
  const saved = await getConfigTask({ taskId, ...codes }, { quiet: true })
  return { ...saved, data: { types, taskId, content: saved.data ?? {} } }
}

/** Prefetches all steps of an order, for sites without a signal. */
export async function fetchClassicSteps({ orderCode, workOrderCode }: Codes): Promise<void> {
  const codes = { orderCode, workOrderCode }
  const { ok, data } = await getOrderConfig({ orderCode }, { quiet: true })
  if (!ok) return
  const template = data.templateTasks ?? []
  for (const index of template.keys())
    await orCached(
      stepSeen(codes, index),
      () => loadStep(template, index, codes),
      () => false,
    )
  for (const code of template.flatMap(picturesOf)) await fetchImage(personPicture(code))
}

/** The pictures in the guide of a step. */
const picturesOf = ({ readType = [], improveType = [] }: TemplateStep): string[] => [
  ...readType.flatMap(({ fileList = [] }) => fileList.map(({ fileId }) => fileId)),
  ...improveType.flatMap(({ fileId = [] }) => fileId.slice(0, 1)),
]
