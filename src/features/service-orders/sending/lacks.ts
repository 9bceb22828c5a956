import { showOnlyText } from '@/platform/feedback'

/** A field that is still missing in a form. */
export interface Lack {
  /** Its short name, for the line above the buttons. */
  word: string
  /** The message if the user submits the form without it. */
  text: string
  /** The value of `data-field` on the element to which the page scrolls. */
  field: string
}

export function showLack(root: HTMLElement | null, { field, text }: Lack): void {
  showOnlyText(text)
  root?.querySelector(`[data-field=${field}]`)?.scrollIntoView({ block: 'center', behavior: 'smooth' })
}
