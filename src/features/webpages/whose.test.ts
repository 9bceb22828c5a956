import { expect, test, vi } from 'vitest'

vi.stubGlobal('location', new URL('https://weitu.example/'))
const { maySee, strangerAt } = await import('./whose')

test('a page of nobody we know gets no camera, whatever opened it, and stands under its host', () => {
  const foreign = 'https://evil.example/login'
  expect([maySee(foreign), maySee(foreign, true), maySee('/h5-wtp/')]).toEqual([false, false, true])
  expect([strangerAt(foreign), strangerAt('/h5-wtp/')]).toEqual(['evil.example', ''])
})
