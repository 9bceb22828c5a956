import { endpoint } from './endpoint'
import * as implementKeys from './registry/implement'

/** Configuration of one SOP task */
export const getConfigTask = /* @__PURE__ */ endpoint('GET', implementKeys.getConfigTask, 'status')
/** SOP progress of a work order */
export const getProgress = /* @__PURE__ */ endpoint('GET', implementKeys.progress, 'status')
/** Save the results of an SOP task (the callers send {`encryptJson`}) */
export const taskSave = /* @__PURE__ */ endpoint('POST', implementKeys.taskSave, 'status')
/** Mark a reading step done */
export const taskRead = /* @__PURE__ */ endpoint('POST', implementKeys.taskRead, 'status')
