/** Names what waits on this phone for the server; "" if nothing does. */
export const unsentWords = (photos = 0, reports = 0): string =>
  [photos && `${photos}张照片或视频`, reports && `${reports}条反馈或返修申请`].filter(Boolean).join('、')
