export {}

declare module '@/platform/storage' {
  interface StoredValues {
    /** Words that led to a tool. */
    LOCALSEARCHHISTORY: string[]
  }
}
