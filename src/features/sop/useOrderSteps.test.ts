/*
 * Runs the composable on fake timers with a mocked `loadSteps` and follows one photo's result from
 * pending to final. The page is a stub whose listeners the test calls itself.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import type { SopTask } from '@/api/records/sop'
import { useOrderSteps } from './useOrderSteps'

const loadSteps = vi.hoisted(() => vi.fn())
vi.mock('./loadSteps', () => ({ loadSteps }))

const steps = (initialResult: number | null) => ({
  ok: true,
  data: { tasks: [{ itemList: [{ fileList: [{ initialResult }] }] }] as unknown as SopTask[], since: 0 },
})
const verdict = (shown: ReturnType<typeof useOrderSteps>) =>
  shown.data?.tasks[0]?.itemList[0]?.fileList[0]?.initialResult

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test("a photo's verdict comes while the user looks, and is asked for only as long as it is due", async () => {
  const hooks: Record<string, () => void> = {}
  const hook = (name: string) => (listener: () => void) => void (hooks[name] = listener)
  const page = { onShow: hook('show'), onHide: hook('hide'), on: () => () => {} }
  const scope = effectScope()
  const shown = scope.run(() => useOrderSteps(page as never, () => ({ taskNo: 'FW1' }) as never))!
  // Until the page is shown, `inSight` is false and a due refresh asks for nothing.
  hooks.show!()

  loadSteps.mockImplementation(async () => steps(0))
  await shown.load()
  // The delays grow by half, 3 s and then 4.5 s, so two refreshes fall within these 8 s.
  await vi.advanceTimersByTimeAsync(8000)
  expect(loadSteps.mock.calls.length).toBeGreaterThan(1)
  expect(verdict(shown)).toBe(0)

  // The single rejection is used up first; the next try follows 10.125 s later and brings the 2.
  loadSteps.mockRejectedValueOnce(new Error('no network'))
  loadSteps.mockImplementation(async () => steps(2))
  await vi.advanceTimersByTimeAsync(30_000)
  expect(verdict(shown)).toBe(2)
  const asked = loadSteps.mock.calls.length
  // No delay exceeds 30 s, so a timer still running would show here.
  await vi.advanceTimersByTimeAsync(120_000)
  expect(loadSteps).toHaveBeenCalledTimes(asked)
  scope.stop()
})
