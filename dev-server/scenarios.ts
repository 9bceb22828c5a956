import { moveClock, offset } from './clock'
import { cutOff, faults } from './faults'
import { behave } from './habits'
import { refuse } from './on'
import { collection, empty, save } from './store'
import { entries } from './log'
import { clearVerdicts } from './verdicts'

type Play = () => void | Promise<void>

const seeds = new Map<string, { after: string[]; play: Play }>()
const scenarios = new Map<string, Play>([['standard', () => {}]])
const played = collection<{ id: string }>('seeds')

/**
 * Defines seeds: initial records, created by the same functions as by requests. Seeds of a new module are added to
 * the existing records; changed seeds show after a reset.
 */
export function seed(name: string, after: string[], play: Play): void {
  seeds.set(name, { after, play })
}

/** Defines a scenario for tests and demonstrations: records in addition to the seeds. */
export function scenario(name: string, play: Play): void {
  scenarios.set(name, play)
}

export const scenarioNames = () => [...scenarios.keys()]

let playing = false
/** Whether seeds are being created, which sends no notices. */
export const isSeeding = () => playing

export async function playSeeds(): Promise<void> {
  const open = new Set<string>()
  const play = async (name: string): Promise<void> => {
    const one = seeds.get(name)
    if (!one || played.get(name) || open.has(name)) return
    open.add(name)
    for (const before of one.after) await play(before)
    try {
      await one.play()
    } catch (error) {
      console.error(`The seed "${name}" failed`, error)
    }
    played.add({ id: name })
  }
  playing = true
  // By name, since modules load side by side.
  for (const name of [...seeds.keys()].sort()) await play(name)
  playing = false
  save()
}

/** Resets the clock, all faults and all records to the seeds. Uploaded files stay on disk without a reference. */
export async function reset(name = 'standard'): Promise<void> {
  const play = scenarios.get(name) ?? refuse(`没有名为 ${name} 的场景`)
  faults().length = 0
  cutOff().clear()
  clearVerdicts()
  behave()
  entries().length = 0
  empty()
  if (offset()) moveClock(-offset())
  await playSeeds()
  await play()
  save()
}

// ---- Actions of the maker's staff ----

export interface Step<T = object> {
  /** What the button says. */
  title: string
  /** The records that it can be done to now, with a line that tells them apart. */
  records: () => { id: string; title: string }[]
  run: (id: string, more: T) => unknown
  /** Buttons in place of the one, where it can end in different ways. */
  ways?: { title: string; more: T }[]
}

const steps = new Map<string, Step & { group: string }>()

/** Defines actions of the maker's staff, which the page `/dev` offers for each record that waits for them. */
export const makerSteps =
  (group: string) =>
  <T extends object>(name: string, one: Step<T>): void =>
    void steps.set(name, { ...(one as unknown as Step), group })

export const allSteps = () => steps
