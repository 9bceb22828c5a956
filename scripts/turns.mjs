import { mkdirSync, readFileSync, readdirSync, rmSync, statSync, utimes, writeFileSync } from 'node:fs'
import { availableParallelism, tmpdir } from 'node:os'
import { basename, join } from 'node:path'
import { isRunning, root } from './installed.mjs'

// Test runs of one machine take turns, whatever folder they run in: side by side, too many would only time out.
// Each leaves a ticket, named after when it came; as many of the oldest run as the processor has room for. Another
// user's runs have a folder of their own: nobody could write into both.

const patience = 60_000

/**
 * Waits for this run's turn, and says so; its place is free again when its process ends. A bench waits for other
 * benches only: it takes long, and little of the machine.
 */
export async function takeTurn(what, { bench = false } = {}) {
  const folder = join(tmpdir(), `${bench ? 'weitu-benches' : 'weitu-turns'}-${process.getuid?.() ?? ''}`)
  const room = bench ? 1 : Math.max(1, Math.floor(availableParallelism() / 4))
  const name = `${Date.now()} ${process.pid}`
  const ticket = join(folder, name)
  try {
    mkdirSync(folder, { recursive: true })
    writeFileSync(ticket, `${what} in ${basename(root)}`)
  } catch {
    return // Without a ticket it runs at once.
  }
  // Touched while its holder lives: its number alone may be another process's by now.
  setInterval(() => utimes(ticket, new Date(), new Date(), () => {}), patience / 4).unref()
  process.once('exit', () => rmSync(ticket, { force: true }))
  for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => process.exit(1))

  let told = ''
  while (true) {
    const before = tickets(folder).filter((one) => one.name < name)
    if (before.length < room) break
    const words = `Waiting for a turn behind ${before.map((one) => one.what).join(', ')} …`
    if (words !== told) console.log(words)
    told = words
    await new Promise((resolve) => setTimeout(resolve, 500))
  }
}

function tickets(folder) {
  return readdirSync(folder).flatMap((name) => {
    const file = join(folder, name)
    try {
      const held = isRunning(name.split(' ')[1]) && Date.now() - statSync(file).mtimeMs < patience
      if (held) return { name, what: readFileSync(file, 'utf8') }
      rmSync(file, { force: true })
    } catch {
      // Given back at this moment.
    }
    return []
  })
}
