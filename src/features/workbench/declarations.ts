export {}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The searches that have led to a tool. */
    LOCALSEARCHHISTORY: string[]
  }
}
