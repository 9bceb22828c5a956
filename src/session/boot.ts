import type { Component } from 'vue'
import type { Address } from '@/platform/pages'

/**
 * What a feature hangs into the app's life, default export of its `boot.ts`. Every hook may be a promise;
 * none holds up another feature's.
 */
export interface Boot {
  /**
   * Pages whose code comes with the start of the app, which everybody pays for at every start: only those where
   * most users begin. Where only some do, `() => import(…)` spares them the list of all pages. All others stand in the
   * feature's `pages.ts`.
   */
  pages?: { [A in Address]?: Component | (() => Promise<{ default: Component }>) }
  /** Once, when the app has started and knows who is logged in. */
  start?: () => unknown
  /** Each time the app comes to the front, the first time included. */
  show?: () => unknown
  hide?: () => unknown
  exit?: () => unknown
  login?: () => unknown
  roleChange?: () => unknown
  /**
   * Before the records of the login are cleared. What was asked under it won't be answered any more, so
   * whoever waits for an answer longer than a page lives lets go here.
   */
  logout?: () => unknown
  /** The page that a cold start leads to. One feature knows it. */
  begin?: () => Address
  /** A tap on a tab waits for this; false keeps the user where he is. */
  beforeTab?: (address: string) => boolean | Promise<boolean>
  /** What the feature does with an order's tasks, and its tools for one: `() => import('./tasks')`. `order` loads it. */
  tasks?: () => Promise<object>
  /**
   * The kinds of photos of which the feature knows what follows once they are on the server, each with the module that
   * says so by `photoKind`. The queue of photos loads it when it has one.
   */
  photoKinds?: Record<string, () => Promise<unknown>>
}

type Moment = Exclude<keyof Boot, 'pages' | 'begin' | 'beforeTab' | 'tasks' | 'photoKinds'>

const boots: Boot[] = []

/** Whoever gathers the features hands their hooks over here. */
export function hangIn(found: Boot[]): void {
  boots.push(...found)
}

/** What the features have hung in under this name. */
export const hung = <Name extends 'tasks' | 'photoKinds'>(name: Name): NonNullable<Boot[Name]>[] =>
  boots.map((boot) => boot[name]).filter((one) => one !== undefined) as NonNullable<Boot[Name]>[]

/** Runs everybody's hook for this moment of the app's life. */
export function runBoots(moment: Moment): void {
  for (const boot of boots) {
    const failed = (error: unknown) => console.error(`A feature's "${moment}" failed`, error)
    try {
      Promise.resolve(boot[moment]?.()).catch(failed)
    } catch (error) {
      failed(error)
    }
  }
}

export const firstPage = (): Address => boots.find(({ begin }) => begin)!.begin!()

/** Asks everybody who guards a tab, one after another. */
export async function mayOpenTab(address: string): Promise<boolean> {
  for (const boot of boots) if (boot.beforeTab && !(await boot.beforeTab(address))) return false
  return true
}
