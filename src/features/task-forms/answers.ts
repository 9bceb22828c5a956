import { FORM, type Checkup, type FormAnswer, type FormItem, type FormPlace } from '@/api/records/form'
import type { SharedRules } from '@/session/shared'
import { optionsOf, showStored, tidy, titlesOf, verdictOf } from './rules'

const isItem = (record: object): record is FormItem => 'uniqueValue' in record

/** An answer as a text; empty if it has too many parts for that. */
function wordsOf(item: FormItem, answer: FormAnswer): string {
  const { type } = item
  if (type === FORM.single)
    return optionsOf(item).find(({ value }) => String(value) === String(answer))?.label ?? String(answer)
  if (type === FORM.select) return titlesOf(answer).join('、')
  if (type === FORM.place) return (answer as FormPlace).address ?? ''
  if (type === FORM.stars) return `${answer as number}星`
  return typeof answer === 'object' ? '' : String(answer)
}

/** The rules for merging the answers of several people, for a `useShared` form. */
export const ANSWERS = {
  // These answers are replaced as a whole, since a mixture of two choices or places makes no sense.
  isWhole: (owner, field) =>
    field === 'feedback' && isItem(owner) && (owner.type === FORM.select || owner.type === FORM.place),
  together(owner) {
    // The chosen tags of a rating are stored in `task`.
    if (isItem(owner)) return owner.type === FORM.stars ? ['feedback', 'task'] : undefined
    return 'qualified' in owner ? ['qualified', 'feedback'] : undefined
  },
  // No message: the maker has removed the question.
  kept() {},
  both(owner, field, theirs, holder) {
    if (isItem(owner)) {
      if (field !== 'feedback') return
      const words = wordsOf(owner, theirs as FormAnswer)
      return words ? `${owner.title}：同事填的是“${words}”` : `${owner.title}：同事清空了它`
    }
    if (!holder || !isItem(holder)) return
    const verdict = verdictOf({ qualified: theirs } as Checkup)
    if (verdict === undefined) return `${holder.title}：同事刚改过`
    return `${holder.title}：同事填的是“${verdict ? '合格' : '不合格'}”`
  },
} satisfies SharedRules<FormItem[]>

/** Updates which questions are visible after a merge. `isHistory` as for `changeRadio`. */
export function settleAnswers(items: FormItem[], isHistory?: string): void {
  for (const item of items) {
    tidy(item)
    // Some records contain the chosen title instead of a list.
    if (item.type === FORM.select && item.feedback) item.feedback = titlesOf(item.feedback)
  }
  showStored(items, isHistory)
}
