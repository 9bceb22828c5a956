import { now } from '@/lib/time'

/** By how much the chat service's clock is ahead of this phone's, which may go wrong by minutes. */
let ahead = 0

/** Each of the service's events says when it was sent. */
export const hearTime = (time: number): void => void (ahead = time - now())

/** The time by the service's clock, by which messages are sorted and judged on every phone. */
export const serviceTime = (): number => now() + ahead
