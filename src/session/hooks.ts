import type { Component } from 'vue'
import type { Address } from '@/platform/pages'

/**
 * The lifecycle hooks of a feature, default export of its `boot.ts`. Every hook may be async; none delays another
 * feature's.
 */
export interface FeatureHooks {
  /**
   * Pages whose code is part of the app's start, which every user loads: only those where most users begin. For pages
   * where only some begin, `() => import(…)` gives the page a chunk of its own. All others stand in the feature's
   * `pages.ts`.
   */
  pages?: { [A in Address]?: Component | (() => Promise<{ default: Component }>) }
  /** Runs once, when the app has started and knows who is logged in. */
  start?: () => unknown
  /** Runs each time the app comes to the foreground, the first time included. */
  show?: () => unknown
  hide?: () => unknown
  exit?: () => unknown
  login?: () => unknown
  roleChange?: () => unknown
  /**
   * Runs before the records of the login are cleared. Requests of this login get no answer any more, so whatever
   * waits for one longer than a page lives has to stop here.
   */
  logout?: () => unknown
  /** The page that a cold start opens. Only one feature defines it. */
  begin?: () => Address
  /** A guard for the tab bar: a tap on a tab waits for it, and false keeps the user on his page. */
  beforeTab?: (address: string) => boolean | Promise<boolean>
  /** A lazy import of the feature's kinds of task and tools for orders: `() => import('./tasks')`. `order` loads it. */
  tasks?: () => Promise<object>
  /**
   * The kinds of photo after whose upload the feature does something, each with a lazy import of the module that
   * registers it by `photoKind`. The queue of photos loads it when it has one.
   */
  photoKinds?: Record<string, () => Promise<unknown>>
  /**
   * The kinds of report about an order that the feature's forms hand in, each with a lazy import of the module that
   * sends it: a `ReportKind` of `order`.
   */
  reportKinds?: Record<string, () => Promise<{ default: object }>>
}

/** What features name for others, which load it when it is needed. */
type Lazy = 'tasks' | 'photoKinds' | 'reportKinds'
type Moment = Exclude<keyof FeatureHooks, 'pages' | 'begin' | 'beforeTab' | Lazy>

const boots: FeatureHooks[] = []

/** Registers the features' hooks. The app's shell calls it, since it alone knows all features. */
export function addHooks(found: FeatureHooks[]): void {
  boots.push(...found)
}

/** The lazy imports that all features have registered under this name. */
export const registered = <Name extends Lazy>(name: Name): NonNullable<FeatureHooks[Name]>[] =>
  boots.map((boot) => boot[name]).filter((one) => one !== undefined) as NonNullable<FeatureHooks[Name]>[]

/** Runs the hooks of all features for this moment of the app's life. */
export function runHooks(moment: Moment): void {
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

/** Asks the guards of all features, one after another, whether a tab may be opened. */
export async function mayOpenTab(address: string): Promise<boolean> {
  for (const boot of boots) if (boot.beforeTab && !(await boot.beforeTab(address))) return false
  return true
}
