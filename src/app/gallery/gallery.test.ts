// @vitest-environment happy-dom
import { afterAll, expect, it, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { groups } from './groups'

// The environment has no canvas to sign on.
vi.mock('signature_pad', () => ({
  default: class {
    addEventListener() {}
    off() {}
  },
}))

// Some fetch their libraries when they are drawn.
afterAll(() => vi.dynamicImportSettled())

/** Types say nothing of a default that fails when a control is set up. */
it.each(Object.keys(groups))('all controls of "%s" draw themselves', async (name) => {
  const told = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const app = createApp(groups[name]!)
  app.config.errorHandler = (error) => {
    throw error
  }
  app.mount(document.body.appendChild(document.createElement('div')))
  await nextTick()
  expect(told.mock.calls.map(([text]) => String(text))).toEqual([])
  app.unmount()
})
