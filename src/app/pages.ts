import type { Pages } from '@/platform/pages'

const tables = import.meta.glob<Pages>('../features/*/pages.ts', { eager: true, import: 'default' })

/** Where the code of each built page is. */
export const pages: Pages = Object.assign({}, ...Object.values(tables))
