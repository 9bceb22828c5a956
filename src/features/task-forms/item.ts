import { computed, type WritableComputedRef } from 'vue'
import type { FormAnswer, FormItem } from '@/api/records/form'

/** What the control of every kind of question is given. */
export interface ItemProps {
  /** The form's own item: its answer is written here. */
  taskData: FormItem
  /** "preview" shows a stored answer, "blank" what will be asked. */
  mode: 'edit' | 'preview' | 'blank'
  /** "1": a record of the old layout, whose single choices are kept by their titles. */
  isHistory?: string
  /** For what pictures are wanted, by the number that decides about the consent. */
  flag?: number
  /** To which the form belongs; the server's lists ask for it. */
  orderCode?: string
  /** Pictures may be films. */
  films?: boolean
}

/** An item's answer in the form of its kind: `const answer = useAnswer<string>(() => taskData)`. */
export const useAnswer = <Answer extends FormAnswer>(item: () => FormItem): WritableComputedRef<Answer> =>
  computed({
    get: () => item().feedback as Answer,
    set: (answer) => void (item().feedback = answer),
  })
