import { mkdirSync } from 'node:fs'
import { chromium, type Browser } from 'playwright-core'
import { test } from 'vitest'
import { findChromium } from '../scripts/chromium.mjs'
import { Phone } from './phone'
import { Server } from './server'

interface Given {
  phone: Phone
  server: Server
  /** Another phone, for a second person. */
  another: () => Promise<Phone>
}

interface Worker {
  server: Server
  browser: Browser
}

// One server and one browser for all journeys of a worker.
const shared = globalThis as { worker?: Promise<Worker> }

async function startWorker(): Promise<Worker> {
  const server = new Server()
  process.once('exit', () => server.clean())
  const [browser] = await Promise.all([chromium.launch({ executablePath: findChromium() }), server.start()])
  return { server, browser }
}

/**
 * One job that a user gets done, from the first tap to what he then sees. Each begins with the seeds. A long one
 * says how many seconds it may take.
 */
export function journey(name: string, go: (given: Given) => Promise<void>, seconds = 120): void {
  test(
    name,
    async () => {
      const { server, browser } = await (shared.worker ??= startWorker())
      await server.reset()
      const phones: Phone[] = []
      const another = async () => {
        phones.push(await Phone.on(browser, server))
        return phones.at(-1)!
      }
      try {
        await go({ phone: await another(), server, another })
        const problems = phones.flatMap((phone) => phone.problems)
        // Calls that nobody waits for are refused in silence.
        if (server.runs)
          for (const { names, answer } of await server.heard()) {
            const said = JSON.stringify(answer ?? '')
            if (said.includes('提交的内容')) problems.push(`${names} was answered ${said}`)
          }
        if (problems.length) throw new Error(`Behind the user's back:\n${problems.join('\n')}`)
      } catch (error) {
        mkdirSync('.cache/journeys', { recursive: true })
        const told = await Promise.all(
          phones.map((phone, index) =>
            phone.remember(`.cache/journeys/${name.replace(/\W+/g, '-')}-${index + 1}.png`),
          ),
        )
        const problems = phones.flatMap((phone) => phone.problems)
        if (error instanceof Error) error.message += `\n\n${[...told, ...problems].join('\n')}`
        throw error
      } finally {
        await Promise.all(phones.map((phone) => phone.putAway()))
      }
    },
    seconds * 1000,
  )
}
