/** Whether what `onErrorCaptured` tells broke the drawing, by the codes that Vue gives in its two builds; else a tap failed. */
export const breaksDrawing = (info: string): boolean =>
  /setup function|render function|component update|#runtime-(0|1|15)$/.test(info)
