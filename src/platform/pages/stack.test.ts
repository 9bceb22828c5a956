// @vitest-environment happy-dom
import { createApp, defineComponent, h, nextTick, ref, type App } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { emit } from '../events'
import { onBackKey, pressBack } from './back'
import { definePages } from './entry'
import { atHome } from './front'
import PageStack from './PageStack.vue'
import { usePage } from './page'
import { startPages } from './restore'
import * as pages from './stack'
import type { Page } from './types'

/**
 * Extends the event map for the type checker, so that `emit` and `page.on` accept this name;
 * nothing changes at run time.
 */
declare module '../events' {
  interface AppEvents {
    testEvent: string
  }
}

/**
 * The casts loosen the typed addresses to plain strings, since the pages of these tests are
 * defined further down.
 */
const open = pages.open as (
  address: string,
  query?: object,
  options?: object,
) => ReturnType<typeof pages.open>
const openForResult = pages.openForResult as (address: string) => Promise<unknown>
const relaunch = pages.relaunch as (address: string) => void
const switchTab = pages.switchTab as (address: string) => void
const close = (page: Page, result?: unknown) => (page.close as (result?: unknown) => void)(result)

/** What happened, in order, as "address hook". */
let log: string[]
/**
 * In order of component setup, not of the stack. A closed page stays in this list, so after going
 * back the last element is not the page on top.
 */
let built: Page[]

/**
 * The input carries the query's id as its name, so that tests can tell pages apart. Text typed
 * into it lives in the DOM element alone: it survives while the component is kept and is gone once
 * the page is rebuilt.
 */
const Form = defineComponent(() => {
  const page = usePage('form' as never) as unknown as Page
  built.push(page)
  page.onShow(() => log.push(`${page.address} show`))
  page.onHide(() => log.push(`${page.address} hide`))
  page.onUnload(() => log.push(`${page.address} unload`))
  return () => h('input', { name: page.query.id })
})
const Broken = defineComponent(() => () => {
  throw new Error('nothing to draw')
})
/** Its part fails once something is wrong. */
const wrong = ref(false)
/**
 * Reads `wrong` while rendering, so setting it makes a part that is already mounted render again
 * and throw.
 */
const Part = defineComponent(() => () => {
  if (wrong.value) throw new Error('no such field')
  return h('b', 'part')
})
const Whole = defineComponent(() => () => [h('input'), h(Part)])
const Unbuilt = defineComponent({ props: ['entry'], render: () => h('p', 'unbuilt') })

const components = {
  first: Form,
  form: Form,
  other: Form,
  tab1: Form,
  tab2: Form,
  broken: Broken,
  whole: Whole,
}
// The loaders answer with promises, so a page is not mounted as soon as it is opened, and tests
// wait for `settled` before they touch it. Addresses that start with "tab" become tab pages.
definePages(
  Object.fromEntries(
    Object.keys(components).map((address) => [
      address,
      { title: '', feature: 'test', tab: address.startsWith('tab') },
    ]),
  ),
  () =>
    Promise.resolve(
      Object.fromEntries(
        Object.entries(components).map(([address, component]) => [
          address,
          () => Promise.resolve({ default: component }),
        ]),
      ),
    ),
)

/**
 * Looks up the page on top at each try, so it follows the stack if that changes while waiting.
 */
const settled = () => vi.waitFor(() => expect(pages.topPage()?.mounted).toBe(true))
const top = () => built.at(-1)!
const inputs = () => [...document.querySelectorAll('input')]

let app: App
// The stack belongs to the module and outlives a test. `relaunch` spares no tabs, so it brings the
// stack back to one page. The log is emptied a second time to drop the hooks which that itself has
// run.
beforeEach(async () => {
  log = []
  built = []
  app = createApp(PageStack, { unbuilt: Unbuilt, glyph: Unbuilt, foot: Unbuilt })
  app.mount(document.body.appendChild(document.createElement('div')))
  relaunch('first')
  await settled()
  log = []
})
afterEach(() => {
  atHome.value = false
  app.unmount()
})

test('two pages of one address stand side by side, and what was typed below is still there', async () => {
  open('form', { id: 1 })
  await settled()
  inputs()[1]!.value = 'typed'
  open('form', { id: 2 })
  await settled()
  // The DOM follows the order of creation, and the first page has no id, hence the empty name.
  expect(inputs().map(({ name }) => name)).toEqual(['', '1', '2'])
  pages.back()
  await nextTick()
  expect(inputs()[1]!.value).toBe('typed')
  await vi.waitFor(() => expect(inputs()).toHaveLength(2))
})

test('what is open already comes forward, unless a page above it owes its opener something', async () => {
  const bring = (id: number) => pages.bringForward('form', { id })
  open('form', { id: 1, more: 'x' })
  await settled()
  open('other')
  await settled()
  // No open form has id 2. For id 1 the page matches although it also has `more`, since just the
  // wanted fields are compared, after both numbers have become texts. It moves above "other",
  // which stays open.
  expect([bring(2), bring(1)]).toEqual([false, true])
  expect(pages.pagesOpen().map(({ address }) => address)).toEqual(['first', 'other', 'form'])
  void openForResult('other')
  await settled()
  expect(bring(1)).toBe(false)
})

test('each page hears once that it shows, hides and ends, also while the app is in the back', async () => {
  open('form')
  await settled()
  // "other" is closed before its component is mounted, so it logs nothing, while the form below
  // hides and shows again.
  open('other')
  pages.back()
  await settled()
  expect(log).toEqual(['first hide', 'form show', 'form hide', 'form show'])
  log = []
  // The log is checked without waiting, so the hooks have to run synchronously when `atHome`
  // changes. The closing page then logs its unload with no further hide, and before the page below
  // shows.
  atHome.value = true
  atHome.value = false
  pages.back()
  expect(log).toEqual(['form hide', 'form show', 'form unload', 'first show'])
})

test('a page hands its result to whoever asked, and nothing when the user leaves', async () => {
  const asked = openForResult('form')
  await settled()
  close(top(), { id: 7 })
  expect(await asked).toEqual({ id: 7 })
  const left = openForResult('form')
  await settled()
  // Leaving with the back key resolves the promise with undefined; it neither rejects nor stays
  // pending, so callers have to expect a missing result.
  pressBack()
  expect(await left).toBeUndefined()
})

test('closing late closes no other page', async () => {
  open('form')
  await settled()
  const form = top()
  open('other')
  await settled()
  close(form)
  expect(pages.pagesOpen().map(({ address }) => address)).toEqual(['first', 'other'])
  // The form is no longer in the stack, so its index is -1 and `close` returns before it could go
  // back from "other".
  close(form)
  expect(pages.topAddress()).toBe('other')
})

test('messages wait for the opened page, and its answers reach the opener after it has closed', async () => {
  const heard = vi.fn()
  // Runs once the page is mounted, which is still before the test subscribes below. Both messages
  // therefore have to be held until a listener is added.
  const success = vi.fn(({ channel }) => channel.emit('late', 2))
  const { channel } = open('form', {}, { events: { chosen: heard }, success })
  channel.emit('early' as never, 1 as never)
  expect(success).not.toHaveBeenCalled()
  await settled()
  const got: unknown[] = []
  for (const message of ['early', 'late']) top().opener.on(message as never, (payload) => got.push(payload))
  expect(got).toEqual([1, 2])
  const form = top()
  close(form)
  form.opener.emit('chosen' as never, 'place' as never)
  expect(heard).toHaveBeenCalledExactlyOnceWith('place')
})

test('an event for the nearest page reaches the topmost listener only, even if it closes its page', async () => {
  const heard: string[] = []
  const listen = (name: string) => {
    const page = top()
    page.on('testEvent', () => (heard.push(name), page.close()), { nearest: true })
  }
  for (const address of ['form', 'other']) {
    open(address)
    await settled()
    listen(address)
  }
  // Puts a page without a subscription on top, which the event has to pass over. The listener on
  // "other" closes its own page, yet the form hears nothing until the second event.
  open('first')
  await settled()
  emit('testEvent', '')
  expect(heard).toEqual(['other'])
  emit('testEvent', '')
  expect(heard).toEqual(['other', 'form'])
})

test('tab pages live on until the user or his role changes', async () => {
  const field = () => document.querySelector<HTMLInputElement>('[data-page=tab1] input')
  switchTab('tab1')
  await settled()
  field()!.value = 'kept'
  open('form')
  switchTab('tab2')
  await settled()
  switchTab('tab1')
  expect(field()!.value).toBe('kept')
  switchTab('tab2')
  // The page on top is spared by `renewTabs`, so tab1 has to be covered at this moment to lose its
  // state.
  pages.renewTabs()
  switchTab('tab1')
  await settled()
  expect(field()!.value).toBe('')
  relaunch('first')
  await vi.waitFor(() => expect(inputs()).toHaveLength(1))
})

test('the first page of a start gives way to what a login has opened meanwhile', async () => {
  // The setup has already opened "first", which plays the part of the login's page: `startPages`
  // finds a page on top and opens nothing.
  await startPages(() => 'other' as never)
  expect(pages.topAddress()).toBe('first')
})

test('the back key closes what lies over the page, asks the page, goes back, and leaves the app', async () => {
  open('form')
  await settled()
  const sheet = { open: true }
  // Answers true for the press that closes the sheet, which uses up that press, and false from
  // then on.
  const end = onBackKey(() => sheet.open && !(sheet.open = false))
  pressBack()
  expect([sheet.open, pages.topAddress()]).toEqual([false, 'form'])
  end()
  let unsaved = true
  top().onBack(() => unsaved)
  pressBack()
  expect(pages.topAddress()).toBe('form')
  unsaved = false
  pressBack()
  expect([pages.topAddress(), atHome.value]).toEqual(['first', false])
  // With one page left there is nothing to go back to: the stack stays as it is and `atHome` turns
  // true.
  pressBack()
  expect([pages.topAddress(), atHome.value]).toEqual(['first', true])
})

test('a page that fails to draw says so, can be tried again, and takes nothing else down', async () => {
  // Silences the error that is expected here, while still recording that it was reported.
  const told = vi.spyOn(console, 'error').mockImplementation(() => {})
  open('broken')
  await vi.waitFor(() => expect(document.querySelector('[role=alert]')?.textContent).toContain('页面出错了'))
  expect(told).toHaveBeenCalled()
  told.mockRestore()
  pages.back()
  expect(log.at(-1)).toBe('first show')
})

test('a part that fails later leaves the page and what was typed there', async () => {
  const told = vi.spyOn(console, 'error').mockImplementation(() => {})
  open('whole')
  await settled()
  inputs().at(-1)!.value = 'typed'
  wrong.value = true
  await vi.waitFor(() => expect(document.body.textContent).toContain('部分内容没能显示'))
  expect(inputs().at(-1)!.value).toBe('typed')
  // `wrong` is shared by the whole module, so it is set back for whatever test draws the part
  // next.
  wrong.value = false
  told.mockRestore()
})

test('an address that nobody knows fails, and its page says so', async () => {
  const fail = vi.fn()
  const complete = vi.fn()
  open('nowhere', {}, { fail, complete })
  // One tick is enough, since `open` itself calls `fail` and `complete` for an unknown address.
  // The entry is not given the options, so neither mounting nor closing it calls them a second
  // time.
  await nextTick()
  expect(fail).toHaveBeenCalledOnce()
  expect(complete).toHaveBeenCalledOnce()
  expect(document.body.textContent).toContain('unbuilt')
})
