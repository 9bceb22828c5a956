import { remembered } from './store'

/** An open web socket. It belongs to the starter, so it survives an edit of this code. */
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

/** Handles the web sockets of an address. State between two frames has to be kept by `remembered`. */
export const socketsAt = (address: RegExp, kind: Omit<Kind, 'address'>) =>
  void kinds.push({ address, ...kind })

/** The close codes of sockets that were closed on purpose, or whose page was left. */
const LEFT = [1000, 1001]

const checks: (() => void)[] = []
/** Adds a check that runs whenever a login may have ended or a network was cut, to close sockets. */
export const checkSockets = (check: () => void) => void checks.push(check)

const open = () => remembered('sockets', () => new Set<Socket>())
const kindOf = ({ url }: Pick<Socket, 'url'>) => kinds.find(({ address }) => address.test(url))

/** The starter reports its sockets' events here. */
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
