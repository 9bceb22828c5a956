/*
 * Drives `onceEach` through lost and answered sends, collecting the request id of each to see when
 * it is reused.
 */
import { expect, it } from 'vitest'
import { onceEach } from './once'

it('a lost answer is asked for again, until the record has come anew', async () => {
  let record = {}
  const { once } = onceEach(() => record)
  const ids: string[] = []
  const tap = (answer: 'lost' | 'ok' = 'ok') =>
    once('sign', async ({ requestId }) => {
      ids.push(requestId)
      if (answer === 'lost') throw new Error('no answer')
    })
  await expect(tap('lost')).rejects.toThrow()
  await tap()
  await expect(tap('lost')).rejects.toThrow()
  // A colleague has undone it meanwhile.
  record = {}
  await tap()
  expect(ids[1]).toBe(ids[0])
  // Four taps send A, A, B, C: the answer drops A, and the new record drops B though it was never
  // answered.
  expect(new Set(ids).size).toBe(3)
})
