import { addAttachLearnTime } from '@/api/courses'
import { whenDropped } from '@/api/renewal'
import { newRequestId } from '@/api/request'
import { saved, storage } from '@/platform/storage'
import { session } from '@/session'

/** Seconds that somebody has learned. */
export interface Spent {
  seconds: number
  /** So many are on their way, under one id until they are answered: the server counts them once. */
  sending?: { id: string; seconds: number }
}

const of = (user: string) => storage.get('unsentLearning')?.[user] ?? {}

function keep(user: string, file: string, spent: Spent): void {
  const { [file]: _, ...others } = of(user)
  const isLeft = spent.sending || spent.seconds > 0
  storage.set('unsentLearning', {
    ...storage.get('unsentLearning'),
    [user]: isLeft ? { ...others, [file]: spent } : others,
  })
}

/** What the server doesn't know yet of a file, in seconds. */
export function unsent(file: string): number {
  const { seconds = 0, sending } = of(session.user.id)[file] ?? {}
  return seconds + (sending?.seconds ?? 0)
}

export function spend(file: string, seconds: number): void {
  const { id } = session.user
  const before = of(id)[file]
  keep(id, file, { ...before, seconds: (before?.seconds ?? 0) + seconds })
}

let running: Promise<void> | undefined
whenDropped(() => (running = undefined))

/** Tells the server what was learned. What doesn't get through stays, and goes with the next time. */
export const sendLearned = (): Promise<void> =>
  (running ??= send(session.user.id)
    .catch(() => {})
    .finally(() => (running = undefined)))

/** Before a page asks how far somebody is. On a weak line it doesn't wait long: the rest is told later. */
export const learnedIsTold = (): Promise<unknown> =>
  Promise.race([sendLearned(), new Promise((resolve) => setTimeout(resolve, 1500))])

async function send(user: string): Promise<void> {
  for (const file of Object.keys(of(user))) {
    const { seconds, sending: before } = of(user)[file]!
    const whole = Math.floor(seconds)
    const sending = before ?? (whole && { id: newRequestId(), seconds: whole })
    if (!sending) continue
    if (!before) keep(user, file, { seconds: seconds - whole, sending })
    // Were it sent first, a kill could leave a phone that sends it again under another id.
    await saved().catch(() => {})
    if (session.user.id !== user) return
    const { id: requestId, seconds: learnTime } = sending
    // What the server refuses is of a film that is gone.
    await addAttachLearnTime({ attachId: file, learnTime }, { requestId, quiet: true })
    keep(user, file, { seconds: of(user)[file]?.seconds ?? 0 })
  }
}

// ---- Where somebody left a film ----

const most = 60

export const placeIn = (film: string): number => storage.get('filmPlaces')?.[session.user.id]?.[film] ?? 0

export function keepPlace(film: string, second: number): void {
  const all = storage.get('filmPlaces')
  const { [film]: _, ...others } = all?.[session.user.id] ?? {}
  const kept = Object.entries(others).slice(-most)
  storage.set('filmPlaces', {
    ...all,
    [session.user.id]: Object.fromEntries(second ? [...kept, [film, second]] : kept),
  })
}
