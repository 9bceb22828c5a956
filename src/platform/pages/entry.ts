import { inject, shallowReactive, type Component, type InjectionKey } from 'vue'
import { line, type Line } from './channel'
import { painted } from './front'
import type { Way } from './motion'
import { sendable } from './query'
import type { Address, OpenOptions, Pages, RouteStyle, TabBarLook, TitleButton } from './types'

export type HookName =
  | 'ready'
  | 'show'
  | 'hide'
  | 'unload'
  | 'back'
  | 'renewed'
  | 'pullDown'
  | 'bottom'
  | 'scroll'
  | 'button'
  | 'search'
export type Hook = (...args: never[]) => unknown

/** A page that stands in the app, seen or not. Vue watches its fields, not what they hold. */
export interface Entry {
  readonly id: number
  readonly address: string
  readonly query: Record<string, unknown>
  readonly route: RouteStyle
  /** The route table has its address. */
  readonly known: boolean
  /** False: no feature has built it. */
  built: boolean
  title: string
  bar?: { color?: string; background?: string }
  buttons: readonly TitleButton[]
  tabBar: TabBarLook
  /** How high it lies. */
  layer: number
  /** On top, on the move, or seen through a page without ground. The others cost nothing. */
  painted: boolean
  component?: Component
  /** Rises when the page is built anew. */
  round: number
  /** Why there is nothing to see. */
  trouble?: unknown
  /** It has something to refresh when the user pulls it down. */
  pulls: boolean

  line: Line
  hooks: Map<HookName, Set<Hook>>
  /** What else ends with the page. */
  ends: Set<() => void>
  opening: Way
  options?: OpenOptions
  /** Opened to hand something back. */
  asked: boolean
  settle?: (result: unknown) => void
  result?: unknown
  mounted: boolean
  shown: boolean
  scrollTop: number
  frame?: HTMLElement
  scroller?: HTMLElement
}

export const entryKey: InjectionKey<Entry> = Symbol('page')
export const useEntry = (): Entry => {
  const entry = inject(entryKey, undefined)
  if (!entry) throw new Error('Only a page and its parts can do this, while they are set up')
  return entry
}

let routes: Record<string, RouteStyle> = {}
let files: () => Promise<Pages> = () => Promise.resolve({})
type File = () => Promise<{ default: Component }>
/** Those that are found without the list. */
const found: Record<string, File | undefined> = {}
/** Pages whose code is there. */
const loaded: Record<string, Component | undefined> = {}

/**
 * Tells of all pages. The list of their files grows with each of them, so it is fetched when the first one is
 * needed that hasn't come with the start, or whose file the start doesn't know.
 */
export function definePages(
  table: Record<string, RouteStyle>,
  list: () => Promise<Pages>,
  atStart: Record<string, Component | File> = {},
): void {
  routes = table
  files = list
  for (const [address, page] of Object.entries(atStart))
    if (typeof page === 'function') found[address] = page as File
    else loaded[address] = page
}

export const isKnown = (address: string): boolean => Object.hasOwn(routes, address)
export const isTab = (address: string): boolean => isKnown(address) && !!routes[address]!.tab

let count = 0
export function create(address: string, query: object = {}, more: Partial<Entry> = {}): Entry {
  const known = isKnown(address)
  const route = known ? routes[address]! : { title: '', feature: '' }
  const { animationType = 'slide-in-right', animationDuration = 200, titleNView } = route.style ?? {}
  return shallowReactive<Entry>({
    id: ++count,
    address,
    query: sendable(query),
    route,
    known,
    built: known,
    title: route.title,
    buttons: (titleNView && titleNView.buttons) || [],
    tabBar: {},
    layer: 0,
    painted: false,
    round: 0,
    pulls: false,
    line: line(),
    hooks: new Map(),
    ends: new Set(),
    opening: { motion: animationType, duration: animationDuration },
    asked: false,
    mounted: false,
    shown: false,
    scrollTop: 0,
    ...more,
  })
}

/** Answers how to stop hearing. */
export function hear(entry: Entry, name: HookName, listener: Hook): () => void {
  const heard = entry.hooks.get(name) ?? new Set()
  entry.hooks.set(name, heard)
  heard.add(listener)
  return () => void heard.delete(listener)
}

/** Runs the page's hooks; one that throws stops no other. */
export function run(entry: Entry | undefined, hook: HookName, ...args: unknown[]): unknown[] {
  return [...(entry?.hooks.get(hook) ?? [])].map((listener) => {
    try {
      return listener(...(args as never[]))
    } catch (error) {
      console.error(`${entry!.address} failed in its hook "${hook}"`, error)
    }
  })
}

/**
 * Fetches the page's own code. Title bar and ground are painted before it is built; the page that the app begins
 * with stands `atOnce` where its code is there.
 */
export async function build(entry: Entry, atOnce = false): Promise<void> {
  if (entry.component || !entry.built) return
  const { round, address } = entry
  entry.trouble = undefined
  if (atOnce && loaded[address]) return void (entry.component = loaded[address])
  try {
    const [component] = await Promise.all([load(address), atOnce || painted(60)])
    if (round !== entry.round) return
    entry.component = component
    entry.built = !!component
  } catch (error) {
    console.error(`${entry.address} couldn't be loaded`, error)
    entry.trouble = error
  }
}

/** A page's code on its way: the start asks for that of the first page twice, and each time costs it a moment. */
const coming: Record<string, Promise<Component | undefined> | undefined> = {}
const load = (address: string) =>
  (coming[address] ??= bring(address).finally(() => (coming[address] = undefined)))

async function bring(address: string): Promise<Component | undefined> {
  const file = loaded[address] ? undefined : (found[address] ?? (await files())[address as Address])
  return (loaded[address] ??= (await file?.())?.default)
}

/** Fetches the code of pages that will soon be opened, so that they open without the network. */
export async function preload(addresses: readonly string[]): Promise<void> {
  await Promise.allSettled(addresses.map((address) => load(address)))
}

/** Throws away what the page has built; its place, query and messages stay. */
export function clear(entry: Entry): void {
  end(entry)
  entry.component = undefined
  entry.trouble = undefined
  entry.mounted = entry.shown = entry.pulls = false
  entry.scrollTop = 0
  entry.round++
  entry.line.again()
}

export function end(entry: Entry): void {
  run(entry, 'unload')
  for (const stop of entry.ends) stop()
  entry.ends.clear()
  entry.hooks.clear()
}
