import type { Channel } from './types'

type Listener = (payload: never) => void

/** One direction of a channel. Messages are queued until the first listener subscribes. */
function pipe(received: [message: string, payload: unknown][] = []) {
  let held = [...received]
  const listeners = new Map<string, Listener[]>()
  return {
    received,
    emit(message: string, payload: unknown) {
      received.push([message, payload])
      const heard = listeners.get(message)
      if (heard) for (const listener of Array.from(heard)) listener(payload as never)
      else held.push([message, payload])
    },
    on(message: string, listener: Listener) {
      listeners.set(message, [...(listeners.get(message) ?? []), listener])
      const waiting = held.filter(([name]) => name === message)
      held = held.filter(([name]) => name !== message)
      for (const [, payload] of waiting) listener(payload as never)
    },
    /** Replays all messages, for a page that is rebuilt. */
    again() {
      listeners.clear()
      held = [...received]
    },
  }
}

/** The channel between a page and its opener, with one end for each. */
export interface Line {
  opener: Channel
  opened: Channel
  /** The messages that the opened page received. */
  received: [message: string, payload: unknown][]
  again(): void
}

export function line(received?: Line['received']): Line {
  const down = pipe(received)
  const up = pipe()
  return {
    opener: { emit: down.emit, on: up.on } as Channel,
    opened: { emit: up.emit, on: down.on } as Channel,
    received: down.received,
    again: down.again,
  }
}
