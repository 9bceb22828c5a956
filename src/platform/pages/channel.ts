import type { Channel } from './types'

type Listener = (payload: never) => void

/** One direction: what nobody has heard yet waits for its first listener. */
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
    /** For a page that is built anew: it hears everything once more. */
    again() {
      listeners.clear()
      held = [...received]
    },
  }
}

/** The line between a page and its opener, with an end for each. */
export interface Line {
  opener: Channel
  opened: Channel
  /** What the opened page was sent. */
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
