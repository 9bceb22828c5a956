// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { getBrightness, setBrightness } from '@/platform/device'
import { openFaceWithFrontCamera } from './scan'

// `setBrightness` has to return a promise even here, since the code under test chains `catch` to
// it.
vi.mock('@/platform/device', () => ({ getBrightness: vi.fn(), setBrightness: vi.fn(async () => {}) }))
vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn() }))
let end: (passed: boolean) => void
vi.mock('./FaceScan.vue', () => ({
  default: {
    props: ['judge'],
    emits: ['end'],
    setup(_: object, { emit }: { emit: (event: 'end', passed: boolean) => void }) {
      end = (passed) => emit('end', passed)
      return () => 'A face'
    },
  },
}))

it.each([true, false])(
  'the brightness of the screen is restored when the scan ends with %s',
  async (passed) => {
    // Drops the calls of the previous run, which would otherwise satisfy the check for full
    // brightness.
    vi.mocked(setBrightness).mockClear()
    vi.mocked(getBrightness).mockResolvedValueOnce({ value: 0.3, mode: 1 })
    const scan = openFaceWithFrontCamera(async () => 'left')
    // The component is imported and the brightness set before mounting, so `end` has no value
    // until the text appears.
    await vi.waitFor(() => expect(document.body.textContent).toBe('A face'))
    expect(setBrightness).toHaveBeenCalledWith({ value: 1 })
    end(passed)
    expect(await scan).toBe(passed)
    // The old brightness is requested before the scan's promise settles, so no further wait is
    // needed.
    expect(setBrightness).toHaveBeenLastCalledWith({ value: 0.3, mode: 1 })
    expect(document.body.textContent).toBe('')
  },
)
