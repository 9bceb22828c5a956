import { watch } from 'vue'
import { desk } from '../desk'
import { onReconnect } from '../http'

export interface Kept {
  address: string
  /** Called each time the connection is established. */
  opened: () => void
  heard: (text: string) => void
  /** Called when the connection breaks, and each time when none can be established. */
  lost?: () => void
}

/** A web socket that reconnects until it is closed. */
export interface Socket {
  /** Answers false when there is no connection. */
  send: (text: string) => boolean
  /** Replaces the connection by a new one. */
  renew: () => void
  /** Tries at once, in place of waiting for the next attempt. */
  retry: () => void
  close: () => void
}

const HEARTBEAT = 20_000
/** Some networks swallow the request for a web socket without an answer. */
const PATIENCE = 30_000
/** The delay before the next attempt to reconnect (exponential backoff): at first half a second, at most 30 seconds. */
const pause = (failed: number) => Math.min(30_000, 500 * 2 ** failed)

/** The close code when the phone closes the socket. */
const DONE = 1000
const BROKEN = 4000

const kept = new Set<{ now: () => void; drop: () => void }>()
// When the network is back, all sockets reconnect at once.
onReconnect(() => kept.forEach(({ now }) => now()))
const cut = () => kept.forEach(({ drop }) => drop())
globalThis.addEventListener?.('offline', cut)
watch(
  () => desk.network,
  (network) => network === 'none' && cut(),
)

export function keepSocket({ address, opened, heard, lost }: Kept): Socket {
  let socket: WebSocket | undefined
  let stands = false
  let failed = 0
  let next: ReturnType<typeof setTimeout> | undefined
  let beat: ReturnType<typeof setInterval> | undefined
  /** Whether anything has arrived since the last heartbeat. */
  let alive = true

  const url = new URL(address, location.href)
  url.protocol = url.protocol.replace('http', 'ws')

  function connect() {
    clearTimeout(next)
    if (socket) return
    if (desk.network === 'none' || globalThis.navigator?.onLine === false) return drop()
    const mine = (socket = new WebSocket(url))
    setTimeout(() => mine === socket && !stands && drop(), PATIENCE)
    mine.onopen = () => {
      stands = alive = true
      beat = setInterval(() => {
        // The phone has changed its network: such a half-open connection never reports an error.
        if (!alive) return drop()
        alive = false
        mine.send('ping')
      }, HEARTBEAT)
      opened()
    }
    mine.onmessage = ({ data }) => {
      alive = true
      // Only a connection that brings data resets the backoff.
      failed = 0
      if (data !== 'pong') void slowly(() => mine === socket && heard(String(data)))
    }
    mine.onclose = () => mine === socket && drop()
  }

  function drop(code = BROKEN) {
    const old = socket
    socket = undefined
    stands = false
    clearInterval(beat)
    old?.close(code)
    lost?.()
    again()
  }

  function again() {
    clearTimeout(next)
    if (kept.has(me)) next = setTimeout(connect, pause(failed++))
  }

  const me = { now: connect, drop: () => drop() }
  kept.add(me)
  connect()
  return {
    send(text) {
      const mine = socket
      if (!mine || !stands) return false
      void slowly(() => mine.readyState === WebSocket.OPEN && mine.send(text))
      return true
    },
    renew: () => drop(),
    retry: connect,
    close() {
      kept.delete(me)
      drop(DONE)
    },
  }
}

/** Simulates the desk's slow network in both directions, and keeps the order. */
function slowly(then: () => void) {
  if (desk.network === 'slow') setTimeout(then, 1500)
  else then()
}
