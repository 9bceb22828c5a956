/*
 * Checks which place is held after the phone answers again, late or with a refusal. The platform's
 * modules are replaced, so each test decides what the phone says and when.
 */
import { expect, it, vi } from 'vitest'
import { getLocation, type Place } from '@/platform/location'
import { usePlace } from './usePlace'

vi.mock('@/platform/feedback', () => ({
  // Runs the work at once, without an indicator.
  withLoading: (_text: string, work: () => Promise<unknown>) => work(),
  showOnlyText: vi.fn(),
}))
vi.mock('@/platform/device', () => ({ openSettings: vi.fn() }))
vi.mock('@/platform/location', () => ({ getLocation: vi.fn() }))
// Location counts as switched on, so `locate` goes on to ask for the position instead of showing
// the dialog.
vi.mock('@/platform/location/permission', () => ({ locationIsOn: () => true }))

const at = (latitude: number) => ({ latitude }) as Place

it('who clocks out right after coming back to the app is where he is now', async () => {
  const { place, locate, toNewest } = usePlace()
  vi.mocked(getLocation).mockResolvedValueOnce(at(31))
  await locate()
  // A promise runs its executor immediately, so `answer` is already the real resolver when it is
  // called below; until then the second request stays open.
  let answer = (_place: Place) => {}
  vi.mocked(getLocation).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)))
  void locate()
  const ready = toNewest()
  answer(at(32))
  await ready
  expect(place.value).toEqual(at(32))
  expect(getLocation).toHaveBeenCalledTimes(2)
})

it('a place that the phone no longer tells is none to clock out at', async () => {
  const { place, locate } = usePlace()
  vi.mocked(getLocation).mockResolvedValueOnce(at(31))
  await locate()
  // The first place must not outlive this refusal, or the engineer could clock out at a position
  // that is no longer known.
  vi.mocked(getLocation).mockRejectedValueOnce({ refused: true })
  await locate()
  expect(place.value).toBeUndefined()
})
