import { now } from '@/lib/time'

/** How far the chat service's clock is ahead of this phone's, which may be wrong by minutes. */
let ahead = 0

/** Synchronises with the service's clock: each of its events carries the time at which it was sent. */
export const hearTime = (time: number): void => void (ahead = time - now())

/** The current time by the service's clock, by which messages are sorted on every phone. */
export const serviceTime = (): number => now() + ahead
