import { shallowRef } from 'vue'

/** Autoplay: which video plays, and in which list. */
export interface PlayInfo {
  /** The `informationNo` of the video. */
  key: string
  /** The list that it plays in: "salonPlayer" of a circle, or "searchPlayer" of the search. */
  renderjsModule: string
  /** The time at which the video came into view, in milliseconds. */
  observeTime: number
}

export const canPlayInfo = shallowRef<PlayInfo>({ key: '', renderjsModule: '', observeTime: 0 })

/** Of several visible videos, the one that came into view last plays. */
export function setCanPlayInfo(seen: PlayInfo): void {
  if (seen.observeTime > canPlayInfo.value.observeTime) canPlayInfo.value = seen
}
