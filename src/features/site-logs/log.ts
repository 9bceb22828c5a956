import { FORM, type FormItem } from '@/api/records/form'
import type { NewLog, NewParkLog } from '@/api/records/log'
import { TASK } from '@/api/records/order'
import { textOf } from '@/features/media'
import { answersOf, optionsOf } from '@/features/task-forms'
import type { PlaceWords } from '@/platform/location'

/** "10" if the log of an installation says that the work is finished. */
export function workLogStatusOf(items: FormItem[], taskType?: string): NewLog['workLogStatus'] {
  const state = items.findLast(({ type, title }) => type === FORM.single && title === '施工状态')
  if (taskType !== TASK.install || !state?.feedback) return '0'
  const done = optionsOf(state).findLast(({ label }) => label === '已完工')
  return String(done?.value) === String(state.feedback) ? '10' : '0'
}

/** The fields that all logs have: the form with its answers, and the place where it was written. */
export const writtenLog = (items: FormItem[], templateInfo: string | undefined, place: PlaceWords) =>
  ({
    feedbackInfo: textOf(items),
    detailAddress: place.detailAddress,
    simplifyAddress: place.simplifyAddress,
    feedbackInfoNew: textOf(answersOf(items)),
    templateInfo,
  }) satisfies Partial<NewLog & NewParkLog>
