import type { Pages } from '@/platform/pages'

const tables = import.meta.glob<Pages>('../features/*/pages.ts', { eager: true, import: 'default' })

/** The lazy imports of all pages, by address. */
export const pages: Pages = Object.assign({}, ...Object.values(tables))
