import { lazyComponent } from '@/lib/lazyComponent'

export { ANSWERS, settleAnswers } from './answers'
export {
  answersOf,
  completionOf,
  emptyAnswer,
  missingOf,
  optionsOf,
  pathOfOptions,
  percentOf,
  readItems,
  requiredOf,
  showStored,
  takeAnswers,
  tidy,
  verdictOf,
} from './rules'
export { filesOf, overfullOf, sendAnswers } from './uploads'

/** A form that the server defines: `<TaskForm :items mode="edit" :flag="5" />`. */
export const TaskForm = lazyComponent(() => import('./parts/TaskForm.vue'))
