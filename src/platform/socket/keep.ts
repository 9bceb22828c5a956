import { watch } from 'vue'
import { desk } from '../desk'
import { onReconnect } from '../http'

export interface Kept {
  address: string
  /** Each time the connection stands. */
  opened: () => void
  heard: (text: string) => void
  lost?: () => void
}

/** A web socket that stays: it comes back by itself until it is closed. */
export interface Socket {
  /** False when there is no connection to send it over. */
  send: (text: string) => boolean
  /** Looks for a new connection in place of this one. */
  renew: () => void
  close: () => void
}

const HEARTBEAT = 20_000
/** Milliseconds before the next try: at first half a second, on a dead network twice a minute. */
const pause = (failed: number) => Math.min(30_000, 500 * 2 ** failed)

/** What the server reads of a socket that this phone closes. */
const DONE = 1000
const BROKEN = 4000

const kept = new Set<{ now: () => void; drop: () => void }>()
// The network is back: nobody waits for his next turn.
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
  /** Whether anything has come since the last beat. */
  let alive = true

  const url = new URL(address, location.href)
  url.protocol = url.protocol.replace('http', 'ws')

  function connect() {
    clearTimeout(next)
    if (socket) return
    if (desk.network === 'none' || globalThis.navigator?.onLine === false) return again()
    const mine = (socket = new WebSocket(url))
    mine.onopen = () => {
      stands = alive = true
      beat = setInterval(() => {
        // Half-open connections of a phone that moved never say that they are dead.
        if (!alive) return drop()
        alive = false
        mine.send('ping')
      }, HEARTBEAT)
      opened()
    }
    mine.onmessage = ({ data }) => {
      alive = true
      // A connection that brings nothing isn't worth more than none.
      failed = 0
      if (data !== 'pong') void slowly(() => mine === socket && heard(String(data)))
    }
    mine.onclose = () => mine === socket && drop()
  }

  function drop(code = BROKEN) {
    const [old, stood] = [socket, stands]
    socket = undefined
    stands = false
    clearInterval(beat)
    old?.close(code)
    if (stood) lost?.()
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
    close() {
      kept.delete(me)
      drop(DONE)
    },
  }
}

/** A desk's slow network takes its time in both directions, and keeps the order. */
function slowly(then: () => void) {
  if (desk.network === 'slow') setTimeout(then, 1500)
  else then()
}
