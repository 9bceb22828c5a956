/*
 * Calls `clearLeftovers` twice on the same faked files, before and after the storage counts as
 * whole.
 */
import { expect, it, vi } from 'vitest'
import { storage } from '../storage'
import { files } from './index'
import { clearLeftovers } from './leftovers'

const whole = vi.hoisted(() => ({ storage: false }))
vi.mock('../storage', async (original) => ({
  ...(await original<object>()),
  // Read at each call, so the test can switch it between the two runs.
  storageIsWhole: () => whole.storage,
}))

// The quotes in the first name are escaped twice in the draft, which matches only because `plain`
// strips both sides.
it('removes old files that nothing names, and only when all that is stored could be read', async () => {
  const day = 86_400_000
  const names = { 'a "屋顶".jpg': 40, 'b.jpg': 40, 'c.jpg': 1, 'd.jpg': 40 }
  const pathOf = (name: string) => files.pathOf(name, 'pictures')
  files.list = async (folder) =>
    folder === 'pictures'
      ? Object.entries(names).map(([name, age]) => {
          // `c.jpg` stays though nothing names it: its 1 day is under the limit of 30.
          return { path: pathOf(name), name, size: 1, time: Date.now() - age * day }
        })
      : []
  const removed: string[] = []
  files.remove = async (path) => void removed.push(path)
  // A form keeps its answers as a text of their own.
  storage.set('draft 1 log', { items: JSON.stringify([{ path: pathOf('a "屋顶".jpg') }]) })
  storage.set('imUnsent', { m1: { attachment: { path: pathOf('b.jpg') } } })

  await clearLeftovers()
  expect(removed).toEqual([])
  whole.storage = true
  await clearLeftovers()
  expect(removed).toEqual([pathOf('d.jpg')])
})
