import { FORM, type FormItem } from '@/api/records/form'
import type { LogDetail } from '@/api/records/log'
import { readItems, showStored } from '@/features/task-forms'

/**
 * The questions of a stored log with their answers. Old logs store both together, with the visible questions marked;
 * newer ones store the answers separately.
 */
export function itemsOf(
  log: Pick<LogDetail, 'isHistory' | 'feedbackInfo' | 'feedbackInfoNew' | 'templateInfo'>,
) {
  if (String(log.isHistory) === '1') return readItems(log.feedbackInfo || log.templateInfo)
  const items = readItems(log.templateInfo)
  const answers = JSON.parse(log.feedbackInfoNew || '{}') as Record<string, FormItem['feedback']>
  for (const item of items) if (item.uniqueValue in answers) item.feedback = answers[item.uniqueValue]!
  // The chosen tags of a rating aren't among the answers, only in the submitted form.
  if (items.some(({ type }) => type === FORM.stars)) {
    const written = new Map(readItems(log.feedbackInfo).map((item) => [item.uniqueValue, item]))
    for (const item of items)
      if (item.type === FORM.stars) item.task = written.get(item.uniqueValue)?.task ?? item.task
  }
  showStored(items)
  return items
}
