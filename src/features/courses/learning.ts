import { addAttachLearnTime } from '@/api/courses'
import { whenDropped } from '@/api/renewal'
import { newRequestId } from '@/api/request'
import { saved, storage } from '@/platform/storage'
import { session } from '@/session'

/** The learning time of a file, in seconds. */
export interface Spent {
  seconds: number
  /**
   * The part that is being sent. It keeps its request id until it is answered, so that the server counts it only once.
   */
  sending?: { id: string; seconds: number }
}

const unsentOf = (user: string) => storage.get('unsentLearning')?.[user] ?? {}

function keep(user: string, file: string, spent: Spent): void {
  const { [file]: _, ...others } = unsentOf(user)
  const isLeft = spent.sending || spent.seconds > 0
  storage.set('unsentLearning', {
    ...storage.get('unsentLearning'),
    [user]: isLeft ? { ...others, [file]: spent } : others,
  })
}

/** The learning time of a file that the server doesn't have yet, in seconds. */
export function unsent(file: string): number {
  const { seconds = 0, sending } = unsentOf(session.user.id)[file] ?? {}
  return seconds + (sending?.seconds ?? 0)
}

export function spend(file: string, seconds: number): void {
  const { id } = session.user
  const before = unsentOf(id)[file]
  keep(id, file, { ...before, seconds: (before?.seconds ?? 0) + seconds })
}

let running: Promise<void> | undefined
whenDropped(() => (running = undefined))

/** Sends the recorded learning time. What fails is kept for the next attempt. */
export const sendLearned = (): Promise<void> =>
  (running ??= send(session.user.id)
    .catch(() => {})
    .finally(() => (running = undefined)))

/** To be awaited before a page loads the user's progress. With a slow network it stops waiting after 1.5 seconds. */
export const learnedIsTold = (): Promise<unknown> =>
  Promise.race([sendLearned(), new Promise((resolve) => setTimeout(resolve, 1500))])

async function send(user: string): Promise<void> {
  for (const file of Object.keys(unsentOf(user))) {
    const { seconds, sending: before } = unsentOf(user)[file]!
    const whole = Math.floor(seconds)
    const sending = before ?? (whole && { id: newRequestId(), seconds: whole })
    if (!sending) continue
    if (!before) keep(user, file, { seconds: seconds - whole, sending })
    // The request id is written to the disk first. If the app were killed during the request, the phone would otherwise
    // send the same time again with a new id.
    await saved().catch(() => {})
    if (session.user.id !== user) return
    const { id: requestId, seconds: learnTime } = sending
    // Time that the server refuses is dropped, too: its file has been deleted.
    await addAttachLearnTime({ attachId: file, learnTime }, { requestId, quiet: true })
    keep(user, file, { seconds: unsentOf(user)[file]?.seconds ?? 0 })
  }
}

// ---- Playback positions of videos ----

/** The number of videos whose position is stored, for each user. */
const MOST = 60

export const placeIn = (film: string): number => storage.get('filmPlaces')?.[session.user.id]?.[film] ?? 0

export function keepPlace(film: string, second: number): void {
  const all = storage.get('filmPlaces')
  const { [film]: _, ...others } = all?.[session.user.id] ?? {}
  const kept = Object.entries(others).slice(-MOST)
  storage.set('filmPlaces', {
    ...all,
    [session.user.id]: Object.fromEntries(second ? [...kept, [film, second]] : kept),
  })
}
