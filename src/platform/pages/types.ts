/* eslint-disable @typescript-eslint/no-empty-object-type -- these interfaces are filled by merging */
import type { Component } from 'vue'

/** Every address of the app. The route table merges itself in, so opening a page that doesn't exist won't compile. */
export interface KnownAddresses {}

/**
 * What each page is given. A feature's `declarations.ts` tells of its own:
 *
 *     declare module '@/platform/pages' {
 *       interface PageQueries { 'pages/page/notice/details': { id: string } }
 *     }
 *
 * Numbers and flags arrive as texts ("2", "true"), records and lists as values. An opener may pass a number
 * or a boolean where the page reads a text.
 */
export interface PageQueries {}

/** What a page hands back to the page that asked for it with `ask`. */
export interface PageResults {}

/** The messages that openers and opened pages send each other, by name. */
export interface ChannelMessages {}

export type Address = Extract<keyof KnownAddresses, string>
export type QueryOf<A> = A extends keyof PageQueries ? PageQueries[A] : Record<string, unknown>
export type ResultOf<A> = A extends keyof PageResults ? PageResults[A] : unknown
/** What an opener may pass for a query: numbers and flags become texts on the way. */
export type Sendable<Q> = {
  [K in keyof Q]: Q[K] extends string | undefined ? string | number | boolean | undefined : Q[K]
}

/** The arguments after an address: a query that the page can't do without must be given. */
export type Given<A, Options extends unknown[] = []> =
  {} extends QueryOf<A>
    ? [query?: Sendable<QueryOf<A>>, ...Options]
    : [query: Sendable<QueryOf<A>>, ...Options]

/** A feature's pages, default export of its `pages.ts`: each loads when it is first opened. */
export type Pages = { [A in Address]?: () => Promise<{ default: Component }> }

export interface Channel {
  emit<M extends Extract<keyof ChannelMessages, string>>(message: M, payload: ChannelMessages[M]): void
  /** Messages sent before anybody listened are held and delivered now. */
  on<M extends Extract<keyof ChannelMessages, string>>(
    message: M,
    listener: (payload: ChannelMessages[M]) => void,
  ): void
}

export type Motion = 'slide-in-right' | 'slide-in-left' | 'slide-in-bottom' | 'fade-in' | 'none'

export interface OpenOptions {
  animationType?: Motion
  animationDuration?: number
  /** Hears what the opened page sends up. */
  events?: { [M in keyof ChannelMessages]?: (payload: ChannelMessages[M]) => void }
  /** After the new page has loaded. */
  success?: (opened: { channel: Channel }) => void
  fail?: (reason: { errMsg: string }) => void
  complete?: () => void
}

/** A button in the title bar. Sizes are px or rpx. */
export interface TitleButton {
  text?: string
  /** A glyph of the icon table, as "U+E651". */
  glyph?: string
  /** The three dots. */
  type?: 'menu'
  size?: number | string
  color?: string
  width?: string
  hidden?: boolean
}

export interface TitleContent {
  buttons?: TitleButton[]
  backButton?: boolean
  background?: string
  insetRight?: string
  /** Stands in the title's place. */
  searchField?: {
    placeholder?: string
    background?: string
    radius?: string
    align?: 'left' | 'center'
    focus?: boolean
  }
}

/** A line of the route table. */
export interface RouteStyle {
  title: string
  feature: string
  tab?: boolean
  style?: {
    navigationStyle?: 'custom'
    titleNView?: false | TitleContent
    navigationBarTextStyle?: 'white' | 'black'
    navigationBarBackgroundColor?: string
    enablePullDownRefresh?: boolean
    onReachBottomDistance?: number
    disableScroll?: boolean
    disableSwipeBack?: boolean
    popGesture?: 'none'
    bounce?: 'none'
    animationType?: Motion
    animationDuration?: number
    /** "transparent" shows the page below. */
    background?: string
    [option: string]: unknown
  }
}

export interface TabBarLook {
  hidden?: boolean
  /** Shows the bar on a page that is no tab, with this tab marked. */
  active?: Address
  activeColor?: string
  inactiveColor?: string
  bgColor?: string
  borderTop?: boolean
}

/** The page as its own component sees it. All hooks end with the page. */
export interface Page<Q = Record<string, unknown>, R = unknown> {
  readonly address: string
  readonly query: Q
  /** The line to the page that opened this one. */
  readonly opener: Channel
  /** The addresses of the pages below, the nearest first. */
  readonly below: string[]
  /** What scrolls, for long lists and charts; there once the page is mounted. */
  readonly scroller: HTMLElement | undefined
  setTitle(title: string): void
  /** Colours of the title bar, in place of the route table's. */
  setBar(look: { color?: string; background?: string }): void
  /** Changes a button of the title bar; a place that has none yet gets one. */
  setButton(index: number, look: TitleButton): void
  onButton(hook: (index: number) => void): void
  /** What the user types into the title bar's search field; `done` when he confirms it. */
  onSearch(hook: (text: string, done: boolean) => void): void
  /**
   * Closes this page, handing `result` to an opener that asked. Safe after a delay: when the user has left
   * already nothing else closes, and a page opened over this one stays.
   */
  close(result?: R): void
  /** Closes this page and all over it: what they are about is gone. */
  closeWithAbove(): void
  onReady(hook: () => void): void
  /** Each time the page comes to the front; at once when it is there. */
  onShow(hook: () => void): void
  onHide(hook: () => void): void
  onUnload(hook: () => void): void
  /** The pull-down indicator stays until the promise settles. */
  onPullDown(hook: () => unknown): void
  onReachBottom(hook: () => void): void
  onScroll(hook: (top: number) => void): void
  /** The back key, the title bar's arrow, the swipe: answer true to stay on the page. */
  onBack(hook: () => boolean | void): void
  /**
   * A global event, heard until the page closes or the returned function is called. `nearest`: only by the
   * topmost page that listens so; `once`: ends with the first event.
   */
  on<E extends Extract<keyof import('../events').AppEvents, string>>(
    event: E,
    listener: (payload: import('../events').AppEvents[E]) => void,
    options?: { nearest?: boolean; once?: boolean },
  ): () => void
  /** After an expired login was renewed while this page was on top. */
  onRenewed(hook: () => void): void
  scrollTo(top: number, smooth?: boolean): void
  tabBar(look: TabBarLook): void
}
