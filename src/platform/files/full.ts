/** Whether a download failed because this phone has no room for it. */
export const isFull = (failure: unknown): boolean =>
  !!(failure as { errMsg?: string } | undefined)?.errMsg?.includes('空间')

/** What the user reads after a failed download. */
export const whyNotLoaded = (failure: unknown): string =>
  isFull(failure) ? '手机存储空间不足，请清理后重试' : '下载失败，请重试'
