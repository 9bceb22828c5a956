import DOMPurify from 'dompurify'

/** The sanitiser's rules: no scripts, no forms, no styles that reach beyond the text itself. */
const rules = {
  USE_PROFILES: { html: true },
  FORBID_TAGS: ['style', 'form', 'input', 'textarea', 'select', 'button', 'dialog'],
  /** Attributes by which the maker's texts name the file behind a link. */
  ADD_ATTR: ['datatype', 'dataname'],
  FORBID_ATTR: ['id', 'name', 'contenteditable', 'popover', 'autofocus', 'autoplay'],
}

export const clean = (html: string): string => DOMPurify.sanitize(html, rules)
