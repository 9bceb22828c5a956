import { FORM, type FormItem } from '@/api/records/form'
import type { LogDetail } from '@/api/records/log'
import { readItems, showStored } from '@/features/task-forms'

/**
 * The questions of a stored log with what was answered. Old logs hold both in one text and show what was stored as
 * shown; newer ones keep the answers apart from their form.
 */
export function itemsOf(
  log: Pick<LogDetail, 'isHistory' | 'feedbackInfo' | 'feedbackInfoNew' | 'templateInfo'>,
) {
  if (String(log.isHistory) === '1') return readItems(log.feedbackInfo || log.templateInfo)
  const items = readItems(log.templateInfo)
  const answers = JSON.parse(log.feedbackInfoNew || '{}') as Record<string, FormItem['feedback']>
  for (const item of items) if (item.uniqueValue in answers) item.feedback = answers[item.uniqueValue]!
  // The tags chosen with the stars stand only among the levels of the form that was handed in.
  if (items.some(({ type }) => type === FORM.stars)) {
    const written = new Map(readItems(log.feedbackInfo).map((item) => [item.uniqueValue, item]))
    for (const item of items)
      if (item.type === FORM.stars) item.task = written.get(item.uniqueValue)?.task ?? item.task
  }
  showStored(items)
  return items
}
