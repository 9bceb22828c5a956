import { showOnlyText } from '@/platform/feedback'

/** Something that a form still needs. */
export interface Lack {
  /** In a word, for the line over the buttons. */
  word: string
  /** What the user reads when he goes on without it. */
  text: string
  /** The part of the page with `data-field`. */
  field: string
}

export function showLack(root: HTMLElement | null, { field, text }: Lack): void {
  showOnlyText(text)
  root?.querySelector(`[data-field=${field}]`)?.scrollIntoView({ block: 'center', behavior: 'smooth' })
}
