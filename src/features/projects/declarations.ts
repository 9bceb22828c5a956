export {}

declare module '@/platform/events' {
  interface AppEvents {
    /** A child project has changed; its detail loads it anew. */
    refreshDetail: void
    /** A project change was handed in or decided; the list that opened it loads anew. */
    prochangeupdate: void
  }
}
