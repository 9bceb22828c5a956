import type { PointItem, TaskKind } from '@/api/records/sop'

/** What a step hands to the screen that works it; each may be missing. */
export interface StepParams {
  taskId?: string
  taskName?: string
  itemId?: string
  itemName?: string
  /** How it is done: HTML. */
  itemExplain?: string
  /** Sample pictures: attachment codes, as a list or joined by ";". */
  picRequired?: string | string[]
  pointId?: string
  pointName?: string
  feedbackType?: string
  projectName?: string
  networkName?: string
  /** How many the server has. */
  photos?: number
  /** The id of a photo of this step that the next one is to take the place of. */
  replaces?: string
}

/** A step of an order, as the camera is given it. */
export interface CameraStep {
  title: string
  /** The screen that works it; "waterCamera" takes photos. */
  component: string
  /** The kind of the task to which it belongs. */
  type?: TaskKind | ''
  /** 1: the step belongs to a point. */
  pointTaskType?: number | string
  params?: StepParams
}

/** The steps that take photos. */
export const cameraSteps = (all: CameraStep[]): CameraStep[] =>
  all.filter(({ component }) => component === 'waterCamera')

export const ofPoint = (step: CameraStep | undefined): boolean => String(step?.pointTaskType) === '1'

/** A point as pages name it to each other. */
export interface NamedPoint {
  pointId: string
  pointName: string
}

/** The target of a jump from the overview of the tasks: a point, a task or a step. */
export interface Jump {
  itemType: string
  isSop?: boolean
  isPoint?: boolean
  pointId?: string
  pointName?: string
  taskId?: string
  itemId?: string
}

const same = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '')

/** The place of the step that a jump means; -1 when the list doesn't have it. */
export const findStep = (steps: CameraStep[], jump: Jump): number =>
  steps.findIndex(({ type, params = {} }) => {
    if (!same(type, jump.itemType)) return false
    if (!jump.isSop) return true
    if (jump.isPoint) return !jump.taskId || same(params.taskId, jump.taskId)
    return same(params.taskId, jump.taskId) && same(params.itemId, jump.itemId)
  })

/** The jump leads to another point than the one at which photos are taken now. */
export function changesPoint(steps: CameraStep[], { isSop, isPoint, itemType, pointId }: Jump): boolean {
  const first = steps.find(({ type }) => same(type, itemType))
  return !!isSop && !!isPoint && !!first && !same(first.params?.pointId, pointId)
}

/**
 * The same steps at another point, where they have ids of their own under the same names. What that point doesn't
 * have stays where it is: under a new name its photos would go to the old point.
 */
export const atPoint = (steps: CameraStep[], point: NamedPoint, items: PointItem[]): CameraStep[] =>
  steps.map((step) => {
    if (!ofPoint(step)) return step
    const { taskName, itemName } = step.params ?? {}
    const twin = items.findLast((item) => item.taskName === taskName && item.itemName === itemName)
    if (!twin) return step
    return {
      ...step,
      params: {
        ...step.params,
        ...point,
        taskId: twin.taskId,
        itemId: twin.itemId,
        photos: twin.photos ?? 0,
      },
    }
  })

/** Whether each step has a photo, on the server or on its way there. */
export function photographed(steps: CameraStep[], taken: { typeId: string | number }[]): boolean[] {
  const own = new Set(taken.map(({ typeId }) => String(typeId)))
  return steps.map(({ params = {} }) => !!params.photos || own.has(String(params.itemId)))
}

/** Codes of the sample pictures. */
export const samplesOf = ({ picRequired = [] }: StepParams): string[] =>
  (Array.isArray(picRequired) ? picRequired : picRequired.split(';')).filter(Boolean)

/** The instructions without their markup. */
export const plainText = (html = ''): string => html.replace(/<[^<>]*>/g, '').replace(/&nbsp;/gi, '')

/** A point's name as the title bar has room for it. */
export const shortName = (name = ''): string => (name.length > 7 ? `${name.slice(0, 6)}...` : name)
