import { fork, type ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { NewOrder } from '../dev-server/modules/orders/model'

/** One line of the server's record. */
export interface Logged {
  time: number
  method: string
  path: string
  /** What the app calls the address: endpoint functions and keys of the address table. */
  names: string[]
  user?: string
  data: Record<string, unknown>
  answer?: Record<string, unknown>
}

/** The development server of this worker, on a port and a data folder of its own. */
export class Server {
  url = ''
  /** The journey made calls fail, so the browser may say that they did. */
  troubled = false
  private since = 0
  private readonly dataDir = mkdtempSync(join(tmpdir(), 'weitu-'))
  private process?: ChildProcess

  /** Serves the app of this folder; `names`: also under these host names, the first of which opens it on phones. */
  constructor(
    private readonly built = process.env.BUILT_APP ?? 'dist',
    private readonly names: string[] = [],
  ) {}

  /** Where phones open the app. */
  get door(): string {
    return this.names[0] ? `http://${this.names[0]}` : this.url
  }

  async start(): Promise<void> {
    const port = this.url && new URL(this.url).port
    this.process = fork('tests/serve.mjs', [this.built, this.dataDir, port || '0'], {
      // The phones of journeys are in China; their days begin with the server's.
      env: { ...process.env, TZ: 'Asia/Shanghai', SHOWN_AT: this.names.join() },
    })
    const [url] = await Promise.race([
      once(this.process, 'message'),
      once(this.process, 'exit').then(() => Promise.reject(new Error("The development server didn't start"))),
    ])
    this.url = url as string
  }

  async stop(): Promise<void> {
    this.process?.kill()
    if (this.process) await once(this.process, 'exit')
    this.process = undefined
  }

  get runs(): boolean {
    return !!this.process
  }

  /** As after a crash: what it held must be on disk. */
  async restart(): Promise<void> {
    this.troubled = true
    await this.stop()
    await this.start()
  }

  clean(): void {
    this.process?.kill()
    rmSync(this.dataDir, { recursive: true, force: true })
  }

  /** Back to the seeds, with nothing heard yet. */
  async reset(): Promise<void> {
    await this.turn('reset')
    this.troubled = false
    this.since = Date.now()
  }

  /** One of the switches of the page `/dev`: "reset", "fault", "session", "step", "clock" … */
  async turn(name: string, how: Record<string, unknown> = {}): Promise<unknown> {
    if (['fault', 'network', 'session'].includes(name)) this.troubled = true
    const response = await fetch(`${this.url}/dev/${name}`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(how),
    })
    if (!response.ok) throw new Error(`/dev/${name} answered ${response.status}: ${await response.text()}`)
    return response.json()
  }

  /**
   * An order of this journey's own, to be worked today, which is found by the name of its site. `proven`: the
   * engineer is there since this morning, and all its photos are on the server.
   */
  async order(
    site: string,
    more: Partial<NewOrder> & {
      engineer?: string
      helpers?: string[]
      proven?: boolean
      appointed?: boolean
    } = {},
  ) {
    return (await this.turn('order', { site, ...more })) as { orderCode: string; workOrderCode: string }
  }

  /** The calls that the server answered since the journey began, or those of one endpoint function. */
  async heard(name?: string): Promise<Logged[]> {
    const all = (await this.turn('log')) as Logged[]
    return all.filter(({ time, names }) => time >= this.since && (!name || names.includes(name)))
  }
}
