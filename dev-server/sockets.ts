import { remembered } from './store'

/** A web socket that somebody opened. It belongs to the starter, so an edit of this code doesn't close it. */
export interface Socket {
  /** What was asked for, with its query. */
  readonly url: string
  send: (text: string) => void
  /** Ends it once what was sent has arrived. */
  close: () => void
  /** Breaks the connection as a dead network does. */
  terminate: () => void
}

interface Kind {
  address: RegExp
  heard: (socket: Socket, text: string) => unknown
  /** `left`: whoever had it has closed it, or his page; else the connection broke. */
  closed?: (socket: Socket, left: boolean) => unknown
}

const kinds: Kind[] = []

/** Takes the sockets of an address. What must be known of one between two frames is kept by `remembered`. */
export const socketsAt = (address: RegExp, kind: Omit<Kind, 'address'>) =>
  void kinds.push({ address, ...kind })

/** With these codes a socket ends that its owner closes, and one whose page is left. */
const LEFT = [1000, 1001]

const checks: (() => void)[] = []
/** Runs after anything that may have ended a login or cut a network: sockets end with it. */
export const checkSockets = (check: () => void) => void checks.push(check)

const open = () => remembered('sockets', () => new Set<Socket>())
const kindOf = ({ url }: Pick<Socket, 'url'>) => kinds.find(({ address }) => address.test(url))

/** What the starter tells of its sockets. */
export const sockets = {
  /** Whether anybody takes sockets of this address. */
  known: (url: string) => !!kindOf({ url }),
  check: () => checks.forEach((check) => check()),
  opened: (socket: Socket) => void open().add(socket),
  async heard(socket: Socket, text: string) {
    try {
      if (text === 'ping') socket.send('pong')
      else await kindOf(socket)?.heard(socket, text)
    } catch (error) {
      console.error(`A frame to ${socket.url} failed`, error)
    }
  },
  closed(socket: Socket, code?: number) {
    open().delete(socket)
    return kindOf(socket)?.closed?.(socket, !!code && LEFT.includes(code))
  },
}
