import type { TaskKind } from '@/api/records/sop'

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
