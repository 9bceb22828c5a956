import { shallowRef } from 'vue'

/** Which film plays by itself in a list, and in which. */
export interface PlayInfo {
  /** The film's number. */
  key: string
  /** Whose list plays it: "salonPlayer" of a circle, "searchPlayer" of the search. */
  renderjsModule: string
  /** When it came into view, in milliseconds. */
  observeTime: number
}

export const canPlayInfo = shallowRef<PlayInfo>({ key: '', renderjsModule: '', observeTime: 0 })

/** The film that was seen last plays. */
export function setCanPlayInfo(seen: PlayInfo): void {
  if (seen.observeTime > canPlayInfo.value.observeTime) canPlayInfo.value = seen
}
