/*
 * Checks that opening the viewer twice leaves one back key listener, and closing it none.
 */
import { expect, it, vi } from 'vitest'
import { view } from './viewer'

/**
 * The mock factories run before the module's other code, so what they use must be hoisted too.
 */
const { listening, kit } = vi.hoisted(() => ({
  listening: new Set<() => unknown>(),
  kit: { onClose: () => {} },
}))
vi.mock('../pages/back', () => ({
  onBackKey: (hear: () => unknown) => {
    listening.add(hear)
    return () => void listening.delete(hear)
  },
}))
vi.mock('vant/es/image-preview/style', () => ({}))
// The kit has one viewer too, which knows only what it was told last.
vi.mock('vant', () => ({
  showImagePreview: (asked: typeof kit) => {
    // The second call overwrites the first onClose, so closing runs the latest one only.
    Object.assign(kit, asked)
    return { close: () => kit.onClose() }
  },
}))

it('leaves the back key to the page when it closes, however often it was tapped open', () => {
  view(['a.jpg'], 0, true)
  view(['a.jpg'], 0, true)
  expect(listening.size).toBe(1)
  for (const hear of listening) hear()
  expect(listening.size).toBe(0)
})
