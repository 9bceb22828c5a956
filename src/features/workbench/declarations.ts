import type { Sections } from './sections'

declare module '@/platform/storage' {
  interface StoredValues {
    workbench: Sections
    /** Words that led to a tool. */
    LOCALSEARCHHISTORY: string[]
  }
}
