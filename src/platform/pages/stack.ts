import { inject, markRaw, onUnmounted, provide, reactive, type Component, type InjectionKey } from 'vue'
import { listen } from '../events'
import type {
  Address,
  Channel,
  OpenOptions,
  Page,
  Pages,
  QueryOf,
  ResultOf,
  RouteStyle,
  Sendable,
  TabBarLook,
} from './types'

type Hook = (...args: never[]) => unknown
export interface Entry {
  id: number
  address: string
  query: Record<string, unknown>
  route: RouteStyle
  component?: Component
  title: string
  tabBar: TabBarLook
  hooks: Map<string, Set<Hook>>
  settle?: (result: unknown) => void
  result?: unknown
  down: Channel
  up: Channel
}

let routes: Record<string, RouteStyle> = {}
let files: Record<string, () => Promise<{ default: Component }>> = {}
let missing: Component | undefined
const interceptors: ((address: string) => void)[] = []

export const stack = reactive<Entry[]>([])

export function definePages(table: typeof routes, components: Pages, unbuilt: Component): void {
  routes = table
  files = components as typeof files
  missing = markRaw(unbuilt)
}

export function addInterceptor(interceptor: (address: string) => void): void {
  interceptors.push(interceptor)
}

export const topAddress = (): string => stack.at(-1)?.address ?? ''

function channel(): Channel {
  const held = new Map<string, unknown[]>()
  const heard = new Map<string, (payload: never) => void>()
  return {
    emit(message, payload) {
      const listener = heard.get(message)
      if (listener) listener(payload as never)
      else held.set(message, [...(held.get(message) ?? []), payload])
    },
    on(message, listener) {
      heard.set(message, listener as (payload: never) => void)
      for (const payload of held.get(message) ?? []) listener(payload as never)
      held.delete(message)
    },
  }
}

let count = 0
function create(address: string, query: Record<string, unknown> = {}): Entry {
  const route = routes[address] ?? { title: address, feature: '' }
  const texts = Object.entries(query).flatMap(([key, value]) =>
    value === undefined ? [] : [[key, typeof value === 'object' ? value : String(value)]],
  )
  const entry = reactive<Entry>({
    id: ++count,
    address,
    query: Object.fromEntries(texts),
    route,
    title: route.title,
    tabBar: {},
    hooks: markRaw(new Map()),
    down: markRaw(channel()),
    up: markRaw(channel()),
  }) as Entry
  const load = files[address]
  if (load) void load().then((file) => (entry.component = markRaw(file.default)))
  else entry.component = missing
  return entry
}

const run = (entry: Entry | undefined, hook: string, ...args: unknown[]) =>
  [...(entry?.hooks.get(hook) ?? [])].map((listener) => listener(...(args as never[])))

function show(change: () => void) {
  const before = stack.at(-1)
  change()
  if (before !== stack.at(-1)) {
    run(before, 'hide')
    run(stack.at(-1), 'show')
  }
}

function drop(entry: Entry) {
  entry.settle?.(entry.result)
  run(entry, 'unload')
}

export function open<A extends Address>(address: A, query?: Sendable<QueryOf<A>>, options: OpenOptions = {}) {
  interceptors.forEach((interceptor) => interceptor(address))
  const entry = create(address, query as Record<string, unknown>)
  const result = new Promise<ResultOf<A> | undefined>((resolve) => (entry.settle = resolve as never))
  for (const [message, listener] of Object.entries(options.events ?? {}))
    entry.up.on(message as never, listener as never)
  show(() => stack.push(entry))
  options.success?.({ channel: entry.down })
  options.complete?.()
  return { channel: entry.down, result }
}

/** Opens a page that hands something back; nothing comes when the user leaves it without. */
export function ask<A extends Address>(
  address: A,
  query?: Sendable<QueryOf<A>>,
): Promise<ResultOf<A> | undefined> {
  return open(address, query).result
}

/** Opens an address that came as text, from a notice or a web page, with its query in it. */
export function openUrl(url: string): void {
  const [path = '', search] = url.split('?')
  open(path.replace(/^\//, '') as Address, Object.fromEntries(new URLSearchParams(search)) as never)
}

export function back(delta = 1): void {
  show(() => stack.splice(Math.max(1, stack.length - delta)).forEach(drop))
}

export function replace<A extends Address>(address: A, query?: Sendable<QueryOf<A>>): void {
  interceptors.forEach((interceptor) => interceptor(address))
  const entry = create(address, query as Record<string, unknown>)
  show(() => stack.splice(-1, 1, entry).forEach(drop))
}

export function relaunch<A extends Address>(address: A, query?: Sendable<QueryOf<A>>): void {
  interceptors.forEach((interceptor) => interceptor(address))
  const entry = create(address, query as Record<string, unknown>)
  show(() => stack.splice(0, stack.length, entry).forEach(drop))
}

export function switchTab<A extends Address>(address: A): void {
  relaunch(address)
}

/** The session renewed its login: the page on top may load again. */
export function renewTopPage(): void {
  run(stack.at(-1), 'renewed')
}

export const entryKey: InjectionKey<Entry> = Symbol('page')
export const provideEntry = (entry: Entry) => provide(entryKey, entry)

/**
 * For controls inside a page, such as an open sheet: hears the back key before the page does, the newest
 * listener first; answer true to stay on the page. Ends with the returned function or the control.
 */
export function onBackKey(listener: () => boolean | void): () => void {
  const heard = inject(entryKey, undefined)?.hooks
  const own = heard?.get('backKey') ?? new Set()
  heard?.set('backKey', own)
  own.add(listener)
  const end = () => void own.delete(listener)
  onUnmounted(end)
  return end
}

export function usePage<A extends Address>(address: A): Page<QueryOf<A>, ResultOf<A>> {
  const entry = inject(entryKey)
  if (!entry) throw new Error(`${address} isn't shown by the page stack`)
  const hook = (name: string) => (listener: Hook) => {
    const heard = entry.hooks.get(name) ?? new Set()
    entry.hooks.set(name, heard)
    heard.add(listener)
  }
  return {
    address,
    query: entry.query as never,
    opener: { emit: entry.up.emit, on: entry.down.on },
    setTitle: (title) => void (entry.title = title),
    close(result) {
      entry.result = result
      back()
    },
    onReady: hook('ready'),
    onShow: hook('show'),
    onHide: hook('hide'),
    onUnload: hook('unload'),
    onPullDown: hook('pullDown'),
    onReachBottom: hook('reachBottom'),
    onScroll: hook('scroll'),
    onBack: hook('back'),
    on: (event, listener) => onUnmounted(listen(event, listener as never)),
    onRenewed: hook('renewed'),
    scrollTo: () => {},
    tabBar: (look) => void Object.assign(entry.tabBar, look),
  }
}
