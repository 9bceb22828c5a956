import type { Component } from 'vue'

/**
 * The addresses of the app. The route table merges itself in, so opening an unknown page is a compile error.
 * @public
 */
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
 * @public
 */
export interface PageQueries {}

/**
 * What a page hands back to the page that asked for it with `ask`.
 * @public
 */
export interface PageResults {}

/** The messages that openers and opened pages send each other, by name. */
export interface ChannelMessages {}

export type Address = Extract<keyof KnownAddresses, string>
export type QueryOf<A> = A extends keyof PageQueries ? PageQueries[A] : Record<string, unknown>
export type ResultOf<A> = A extends keyof PageResults ? PageResults[A] : unknown
/** The query as an opener may pass it: numbers and flags are converted to texts. */
type Sendable<Q> = {
  [K in keyof Q]: Q[K] extends string | undefined ? string | number | boolean | undefined : Q[K]
}

/** The arguments after an address: the query may be left out only where all of its fields are optional. */
export type Given<A, Options extends unknown[] = []> =
  {} extends QueryOf<A>
    ? [query?: Sendable<QueryOf<A>>, ...Options]
    : [query: Sendable<QueryOf<A>>, ...Options]

/** A feature's pages, the default export of its `pages.ts`. Each is a lazy import. */
export type Pages = { [A in Address]?: () => Promise<{ default: Component }> }

export interface Channel {
  emit<M extends Extract<keyof ChannelMessages, string>>(message: M, payload: ChannelMessages[M]): void
  /** Subscribes to a message. Those sent before are queued, and delivered now. */
  on<M extends Extract<keyof ChannelMessages, string>>(
    message: M,
    listener: (payload: ChannelMessages[M]) => void,
  ): void
}

export type Motion = 'slide-in-right' | 'slide-in-left' | 'slide-in-bottom' | 'fade-in' | 'none'

export interface OpenOptions {
  animationType?: Motion
  animationDuration?: number
  /** Listeners for messages from the opened page. */
  events?: { [M in keyof ChannelMessages]?: (payload: ChannelMessages[M]) => void }
  /** Called after the new page has loaded. */
  success?: (opened: { channel: Channel }) => void
  fail?: (reason: { errMsg: string }) => void
  complete?: () => void
}

/** A button in the title bar. Sizes are px or rpx. */
export interface TitleButton {
  text?: string
  /** An icon of the icon table, as "U+E651". */
  glyph?: string
  /** A menu button: three dots. */
  type?: 'menu'
  size?: number | string
  color?: string
  width?: string
  hidden?: boolean
}

interface TitleContent {
  buttons?: TitleButton[]
  backButton?: boolean
  background?: string
  insetRight?: string
  /** A search field in place of the title. */
  searchField?: {
    placeholder?: string
    background?: string
    radius?: string
    align?: 'left' | 'center'
    focus?: boolean
  }
}

/** An entry of the route table. */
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
  /** Shows the tab bar on a page that is no tab, with this tab selected. */
  active?: Address
  activeColor?: string
  inactiveColor?: string
  bgColor?: string
  borderTop?: boolean
}

/** A page as its own components see it. All hooks end with the page. */
export interface Page<Q = Record<string, unknown>, R = unknown> {
  readonly address: string
  readonly query: Q
  /** The message channel to the page that opened this one. */
  readonly opener: Channel
  /** The addresses of the pages below, the nearest first. */
  readonly below: string[]
  /** The scrolling element, for long lists and charts; it exists once the page is mounted. */
  readonly scroller: HTMLElement | undefined
  setTitle(title: string): void
  /** Overrides the title bar's colours of the route table. */
  setBar(look: { color?: string; background?: string }): void
  /** Sets a button of the title bar by its index, or adds it. */
  setButton(index: number, look: TitleButton): void
  onButton(hook: (index: number) => void): void
  /** Called with the text of the title bar's search field as the user types; `done` when he confirms it. */
  onSearch(hook: (text: string, done: boolean) => void): void
  /**
   * Closes this page and hands `result` to an opener that used `ask`. Safe to call late: when the user has left
   * already nothing else closes, and a page opened over this one stays.
   */
  close(result?: R): void
  /** Closes this page and all above it, for instance because its record was deleted. */
  closeWithAbove(): void
  onReady(hook: () => void): void
  /** Runs each time the page comes to the front; at once if it is there. */
  onShow(hook: () => void): void
  onHide(hook: () => void): void
  onUnload(hook: () => void): void
  /** Makes the page support pull to refresh. The indicator stays until the promise settles. */
  onPullDown(hook: () => unknown): void
  onReachBottom(hook: () => void): void
  onScroll(hook: (top: number) => void): void
  /** Handles the back key, the title bar's arrow and the swipe: answer true to stay on the page. */
  onBack(hook: () => boolean | void): void
  /**
   * Subscribes to an app event, until the page closes or the returned function is called. `nearest`: only the topmost
   * subscribed page handles it; `once`: unsubscribes after the first event.
   */
  on<E extends Extract<keyof import('../events').AppEvents, string>>(
    event: E,
    listener: (payload: import('../events').AppEvents[E]) => void,
    options?: { nearest?: boolean; once?: boolean },
  ): () => void
  /** Runs after a token refresh while this page is on top. */
  onRenewed(hook: () => void): void
  scrollTo(top: number, smooth?: boolean): void
  tabBar(look: TabBarLook): void
}
