import { endpoint } from './endpoint'
import type { StepContent, StepQuery, StepReading } from './records/classicSop'
import * as implementKeys from './registry/implement'

/** One classic step of an order, with what was saved of it */
export const getConfigTask = /* @__PURE__ */ endpoint<StepContent, StepQuery>(
  'GET',
  implementKeys.getConfigTask,
  'status',
)
/** How far a work order's classic steps are, in percent */
export const getProgress = /* @__PURE__ */ endpoint<number, { workOrderCode: string; orderCode: string }>(
  'GET',
  implementKeys.progress,
  'status',
)
/** Saves a classic step or hands it in; the text comes from `encodeStep` */
export const taskSave = /* @__PURE__ */ endpoint<unknown, { encryptJson: string }>(
  'POST',
  implementKeys.taskSave,
  'status',
)
/** Something of a reading step was read */
export const taskRead = /* @__PURE__ */ endpoint<unknown, StepReading>(
  'POST',
  implementKeys.taskRead,
  'status',
)
