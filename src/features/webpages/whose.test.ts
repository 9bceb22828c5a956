/*
 * Checks which hosts count as the maker's, and what follows for permissions and titles.
 */
import { expect, test, vi } from 'vitest'

vi.stubEnv('VITE_PAGES_HOST', 'https://pages.weitu.example')
vi.stubEnv('VITE_MAIN_HOST', 'https://weitu.example')
vi.stubGlobal('location', new URL('https://weitu.example/'))
/**
 * Imported after the stubs, because the module works out its lists of origins once, while it
 * loads. A static import would run before them.
 */
const { isOurs, maySee, unknownHost } = await import('./whose')

test('a page of nobody we know gets no camera, whatever opened it, and stands under its host', () => {
  const foreign = 'https://evil.example/login'
  expect([maySee(foreign), maySee(foreign, true), maySee('/h5-wtp/')]).toEqual([false, false, true])
  expect([unknownHost(foreign), unknownHost('/h5-wtp/')]).toEqual(['evil.example', ''])
})

test('the maker’s pages have a host of their own, and none is obeyed from where the app is', () => {
  // Browsers report the origin of a sandboxed page as the string `null`.
  expect(['https://pages.weitu.example', 'https://weitu.example', 'null'].map(isOurs)).toEqual([
    true,
    false,
    false,
  ])
})
