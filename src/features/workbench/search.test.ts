/*
 * Tests the tool search with a fake server and a fake store: the pause between requests, and the
 * upkeep of the history.
 */
import { expect, it, vi } from 'vitest'
import { appToolSearch } from '@/api/workbench'
import { useToolSearch } from './search'

vi.mock('@/api/workbench', () => ({ appToolSearch: vi.fn(async () => ({ ok: true, data: [] })) }))
vi.mock('@/session', () => ({ session: { roleCode: 'R' } }))
/**
 * Hoisted because vi.mock factories are moved above ordinary constants.
 */
const kept = vi.hoisted(() => ({ words: [...'abcdefghij'] }))
vi.mock('@/platform/storage', () => ({
  storage: { get: () => kept.words, set: (_: string, words: string[]) => void (kept.words = words) },
}))

it('asks once in half a second, with the word as it then stands', async () => {
  vi.useFakeTimers()
  const search = useToolSearch()
  search.keyword = '相'
  search.ask()
  await vi.advanceTimersByTimeAsync(200)
  // The first timer is still pending, so the second ask starts none, and the request reads the new
  // word at 500 ms.
  search.keyword = '相机'
  search.ask()
  await vi.advanceTimersByTimeAsync(2000)
  expect(vi.mocked(appToolSearch).mock.calls).toEqual([[{ keyword: '相机', roleId: 'R' }]])
  vi.useRealTimers()
})

it('remembers ten words that led to a tool, the last first and none twice', () => {
  const search = useToolSearch()
  for (const word of ['c', 'k']) {
    search.keyword = word
    search.used()
  }
  // From abcdefghij, c moves to the front; then k is added and j, now the eleventh, drops out.
  expect(kept.words.join('')).toBe('kcabdefghi')
  search.forget('k')
  expect(useToolSearch().history.join('')).toBe('cabdefghi')
})
