/*
 * Imitates a restart by loading the modules anew, and collects the request id of each attempt.
 */
import { expect, test, vi } from 'vitest'

test('a new team keeps its request id after a lost answer and a restart, and the next team gets another one', async () => {
  const ids: string[] = []
  const lost = ({ requestId }: { requestId: string }) => {
    ids.push(requestId)
    return Promise.reject(new Error('lost'))
  }
  const { sent } = await import('./sent')
  await expect(sent.once('team im00', lost)).rejects.toThrow('lost')
  const onDisk = (await import('@/platform/storage')).storage.get('imSent')!
  // The next imports start with empty memory, so only the stored value put back below can carry
  // the id over.
  vi.resetModules()
  ;(await import('@/platform/storage')).storage.set('imSent', onDisk)
  const again = (await import('./sent')).sent
  // This success ends the use of the id.
  await again.once('team im00', ({ requestId }) => Promise.resolve(ids.push(requestId)))
  await expect(again.once('team im00', lost)).rejects.toThrow('lost')
  expect(ids[1]).toBe(ids[0])
  expect(ids[2]).not.toBe(ids[0])
})
