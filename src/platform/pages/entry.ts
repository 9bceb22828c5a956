import { inject, shallowReactive, type Component, type InjectionKey } from 'vue'
import { line, type Line } from './channel'
import { siteKept, waitedFor } from '../ahead'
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

/** An open page. Vue tracks the fields of this record, but not the objects in them (shallow reactivity). */
export interface Entry {
  readonly id: number
  readonly address: string
  readonly query: Record<string, unknown>
  readonly route: RouteStyle
  /** Whether the route table has its address. */
  readonly known: boolean
  /** Whether a feature has built it. */
  built: boolean
  title: string
  bar?: { color?: string; background?: string }
  buttons: readonly TitleButton[]
  tabBar: TabBarLook
  /** Its z-index. */
  layer: number
  /** Whether it has to be painted: it is on top, moving, or seen through a transparent page. */
  painted: boolean
  component?: Component
  /** A counter that rises when the page is rebuilt. */
  round: number
  /** The error because of which the page can't be shown. */
  trouble?: unknown
  /** Whether it supports pull to refresh. */
  pulls: boolean

  line: Line
  hooks: Map<HookName, Set<Hook>>
  /** Clean-up functions that run when the page closes. */
  ends: Set<() => void>
  opening: Way
  options?: OpenOptions
  /** Opened by `ask`: the opener waits for a result. */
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
/** Pages whose files the start knows without the full list. */
const found: Record<string, File | undefined> = {}
/** The components of pages whose code has been loaded. */
const loaded: Record<string, Component | undefined> = {}

/**
 * Registers the app's pages. The full list of their files is lazy: it is loaded when a page is opened whose file the
 * start doesn't know.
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

/** Adds a listener to a page's hook. Answers a function that removes it. */
export function hear(entry: Entry, name: HookName, listener: Hook): () => void {
  const heard = entry.hooks.get(name) ?? new Set()
  entry.hooks.set(name, heard)
  heard.add(listener)
  return () => void heard.delete(listener)
}

/** Runs the listeners of a page's hook. An exception in one doesn't stop the others. */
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
 * Loads the page's code and mounts it, after title bar and background have been painted. The first page of the app is
 * mounted `atOnce` when its code is there.
 */
export async function build(entry: Entry, atOnce = false): Promise<void> {
  if (entry.component || !entry.built) return
  const { round, address } = entry
  entry.trouble = undefined
  if (atOnce && loaded[address]) return void (entry.component = loaded[address])
  try {
    const [component] = await Promise.all([waitedFor(load(address)), atOnce || painted(60)])
    if (round !== entry.round) return
    entry.component = component
    entry.built = !!component
  } catch (error) {
    console.error(`${entry.address} couldn't be loaded`, error)
    entry.trouble = error
  }
}

/** Page code that is being loaded. The start asks for the first page's code twice, but only one request goes out. */
const coming: Record<string, Promise<Component | undefined> | undefined> = {}
export const load = (address: string): Promise<Component | undefined> =>
  (coming[address] ??= bring(address).finally(() => (coming[address] = undefined)))

async function bring(address: string): Promise<Component | undefined> {
  const file = loaded[address] ? undefined : (found[address] ?? (await files())[address as Address])
  return (loaded[address] ??= (await file?.())?.default)
}

/** Preloads the code of pages, so that they open without a network. */
export async function preload(addresses: readonly string[]): Promise<void> {
  await siteKept
  await Promise.allSettled(addresses.map((address) => load(address)))
}

/** Discards the page's component; its address, query and messages stay. */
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
