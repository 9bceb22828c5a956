import type { PointItem, TaskKind } from '@/api/records/sop'

/** The data of a step for its screen; all of them are optional. */
export interface StepParams {
  taskId?: string
  taskName?: string
  itemId?: string
  itemName?: string
  /** The guide for the step, as HTML. */
  itemExplain?: string
  /** The file codes of the sample pictures, as a list or joined by ";". */
  picRequired?: string | string[]
  pointId?: string
  pointName?: string
  feedbackType?: string
  projectName?: string
  networkName?: string
  /** The number of photos on the server. */
  photos?: number
  /** The id of the photo that the next one replaces. */
  replaces?: string
}

/** A step of an order, in the form that the camera expects. */
export interface CameraStep {
  title: string
  /** The name of its screen; "waterCamera" for steps with photos. */
  component: string
  /** The kind of its task. */
  type?: TaskKind | ''
  /** 1: the step belongs to a point. */
  pointTaskType?: number | string
  params?: StepParams
}

/** The steps with photos. */
export const cameraSteps = (all: CameraStep[]): CameraStep[] =>
  all.filter(({ component }) => component === 'waterCamera')

export const ofPoint = (step: CameraStep | undefined): boolean => String(step?.pointTaskType) === '1'

/** A point, as pages pass it to each other. */
export interface NamedPoint {
  pointId: string
  pointName: string
}

/** What the user has chosen in the overview: a point, a task or a step. */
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

/** The index of the chosen step; -1 if the list doesn't contain it. */
export const findStep = (steps: CameraStep[], jump: Jump): number =>
  steps.findIndex(({ type, params = {} }) => {
    if (!same(type, jump.itemType)) return false
    if (!jump.isSop) return true
    if (jump.isPoint) return !jump.taskId || same(params.taskId, jump.taskId)
    return same(params.taskId, jump.taskId) && same(params.itemId, jump.itemId)
  })

/** Whether the choice belongs to another point than the current one. */
export function changesPoint(steps: CameraStep[], { isSop, isPoint, itemType, pointId }: Jump): boolean {
  const first = steps.find(({ type }) => same(type, itemType))
  return !!isSop && !!isPoint && !!first && !same(first.params?.pointId, pointId)
}

/**
 * The same steps at another point, where they have the same names but other ids. Steps that don't exist there keep the
 * old point: their photos would be uploaded to it, so they mustn't show the new one's name.
 */
export const atPoint = (steps: CameraStep[], point: NamedPoint, items: PointItem[]): CameraStep[] =>
  steps.map((step) => {
    if (!ofPoint(step)) return step
    const { taskName, itemName, itemId, replaces } = step.params ?? {}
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
        // The photo that was to be taken again belongs to the old point.
        replaces: same(twin.itemId, itemId) ? replaces : undefined,
      },
    }
  })

/** Which steps have a photo, on the server or in the upload queue. */
export function photographed(steps: CameraStep[], taken: { typeId: string | number }[]): boolean[] {
  const own = new Set(taken.map(({ typeId }) => String(typeId)))
  return steps.map(({ params = {} }) => !!params.photos || own.has(String(params.itemId)))
}

/** The file codes of the sample pictures. */
export const samplesOf = ({ picRequired = [] }: StepParams): string[] =>
  (Array.isArray(picRequired) ? picRequired : picRequired.split(';')).filter(Boolean)

/** The instructions without HTML tags. */
export const plainText = (html = ''): string => html.replace(/<[^<>]*>/g, '').replace(/&nbsp;/gi, '')

/** The name of a point, shortened for the title bar. */
export const shortName = (name = ''): string => (name.length > 7 ? `${name.slice(0, 6)}...` : name)
