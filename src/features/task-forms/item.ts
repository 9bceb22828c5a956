import { computed, type WritableComputedRef } from 'vue'
import type { FormAnswer, FormItem } from '@/api/records/form'

/** The props that the controls of all kinds of questions share. */
export interface ItemProps {
  /** The question; the control writes the answer into it. */
  taskData: FormItem
  /** "preview" shows a stored answer, "blank" the question alone. */
  mode: 'edit' | 'preview' | 'blank'
  /** "1": a record of the old layout, which stores single choices by their titles. */
  isHistory?: string
  /** What the pictures are for, as a number of the consent feature. */
  flag?: number
  /** The order of the form; the server's lists need it. */
  orderCode?: string
  /** Films are allowed, too. */
  films?: boolean
}

/** The answer of a question with the right type: `const answer = useAnswer<string>(() => taskData)`. */
export const useAnswer = <Answer extends FormAnswer>(item: () => FormItem): WritableComputedRef<Answer> =>
  computed({
    get: () => item().feedback as Answer,
    set: (answer) => void (item().feedback = answer),
  })
