/**
 * Whether an error in `onErrorCaptured` happened while rendering, by Vue's codes in its two builds; else an event
 * handler failed.
 */
export const breaksDrawing = (info: string): boolean =>
  /setup function|render function|component update|#runtime-(0|1|15)$/.test(info)
