import type { IconName } from '.'

/** The marks that title bars name by the code of a glyph. */
export const glyphs: Record<string, IconName> = {
  'U+E601': 'tasks',
  'U+E651': 'search',
  'U+E685': 'download',
  'U+E693': 'remove',
  'U+E6AF': 'share',
  'U+E6DA': 'star',
}
