import type { Pages } from '@/platform/pages'
import type { Boot } from '@/session/boot'

const pageTables = import.meta.glob<Pages>('../features/*/pages.ts', { eager: true, import: 'default' })
const bootFiles = import.meta.glob<Boot>('../features/*/boot.ts', { eager: true, import: 'default' })

/** Every built page of every feature; a page's own code loads when it opens. */
export const pages: Pages = Object.assign({}, ...Object.values(pageTables))

/** What the features hang into the app's life. */
export const boots: Boot[] = Object.values(bootFiles)
