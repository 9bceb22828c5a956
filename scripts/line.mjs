import { createConnection, createServer } from 'node:net'

/** As much as travels at once, in bytes: a packet, or on a good line what passes in 10 ms. */
const pieceAt = (rate) => Math.max(1400, rate / 100)

/**
 * Opens a port of this machine that leads to the socket `to` over a mobile line: all connections share its `rate` (bytes
 * a second, each way), and everything takes `delay` ms longer each way. The rate can be changed while it runs.
 */
export async function openLine({ to, rate, delay, port = 0 }) {
  const line = { rate, delay, bytes: 0, close }
  const open = new Set()
  const ways = { up: 0, down: 0 }

  /** Takes its turn on the line; settles when this has left the sender. */
  async function pass(way, size) {
    ways[way] = Math.max(ways[way], performance.now()) + (size / line.rate) * 1000
    const wait = ways[way] - performance.now()
    if (wait > 1) await new Promise((resolve) => setTimeout(resolve, wait))
  }

  async function lead(way, from, into) {
    try {
      for await (const chunk of from)
        for (let at = 0, piece; at < chunk.length; at += piece.length) {
          piece = chunk.subarray(at, at + pieceAt(line.rate))
          await pass(way, piece.length)
          if (way === 'down') line.bytes += piece.length
          setTimeout(() => into.write(piece), line.delay)
        }
    } catch {
      // One side has broken off.
    }
    setTimeout(() => into.end(), line.delay)
  }

  const server = createServer((phone) => {
    const web = createConnection({ path: to, highWaterMark: 4096 })
    for (const socket of [phone, web]) {
      open.add(socket)
      socket.on('error', () => {})
      socket.on('close', () => open.delete(socket))
    }
    void lead('up', phone, web)
    void lead('down', web, phone)
  })
  await new Promise((done) => server.listen(port, '127.0.0.1', done))
  line.port = server.address().port
  return line

  async function close() {
    for (const socket of open) socket.destroy()
    await new Promise((done) => server.close(done))
  }
}
