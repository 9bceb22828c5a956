export {}

declare module '@/platform/storage' {
  interface StoredValues {
    /** "XEagree": the community's terms were accepted on this phone. */
    XEprivacy: string
  }
}
