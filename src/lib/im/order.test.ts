/*
 * Checks four small helpers against hand-written values: the two orders of conversations, a
 * duration in words, the bundling of calls, and the deep copy. The conversations come from one
 * factory, so that a row differs from the others only in what its test is about. The timing test
 * replaces the clock and gives it back at its end.
 */
import { expect, test, vi } from 'vitest'
import { deepClone } from '../clone'
import { convertSecondsToTime } from '../duration'
import { debounce, throttle } from '../timing'
import { projectSortOfSessions, sortOfSessions } from './order'

/**
 * `time` goes into both `updateTime` and the message, since pinned conversations are compared by
 * the first and the others by the second. `createTime` is the same for all.
 */
const session = (name: string, time: number, more: object = {}) => ({
  name,
  stickTop: false,
  createTime: 1,
  updateTime: time,
  lastMessage: { messageRefer: { createTime: time } },
  innerProjectMark: undefined as boolean | undefined,
  ...more,
})
const names = (list: { name: string }[]) => list.map(({ name }) => name).join(' ')

test('pinned conversations stand first, those without a word not at all', () => {
  const list = [
    session('old', 1),
    session('new', 9),
    session('pinned', 2, { stickTop: true }),
    session('silent', 10, { lastMessage: {} }),
  ]
  // Filtering makes a new array before the sort, so the caller's list keeps its order, as the next
  // line checks.
  expect(names(sortOfSessions(list))).toBe('pinned new old')
  expect(names(list)).toBe('old new pinned silent')
  // The mark outweighs the time 0. "silent" is kept here, and stays last because equal
  // `createTime`s are a tie, which a stable sort leaves in the order of the input.
  const inner = session('inner', 0, { innerProjectMark: true })
  expect(names(projectSortOfSessions([...list, inner]))).toBe('pinned inner new old silent')
})

test.each([
  [0, null],
  [59, '00:59'],
  [3599, '59:59'],
  [3600, '01:00:00'],
  [360_000, '100:00:00'],
  [90.5, '01:30.5'],
])('%s seconds read %s', (seconds, text) => expect(convertSecondsToTime(seconds)).toBe(text))

test('bursts run once: at their end, at their beginning, or after the wait', () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  const heard: string[] = []
  const say = (how: string) => (call: number) => heard.push(`${how}${call}`)
  const ways = [debounce(say('last'), 100), throttle(say('first'), 100), throttle(say('waited'), 100, 2)]
  // The calls come at 0, 30 and 60 ms, so all fall into one wait of 100 ms. The debounce counts
  // from the last one and speaks at 160 ms, after both throttles.
  for (const call of [1, 2, 3]) {
    for (const way of ways) way(call)
    vi.advanceTimersByTime(30)
  }
  vi.advanceTimersByTime(500)
  expect(heard).toEqual(['first1', 'waited1', 'last3'])
  vi.useRealTimers()
})

test('a copy hangs together as its model does, and shares nothing with it', () => {
  const person = { name: '沈慕白', since: new Date(5) }
  const model: Record<string, unknown> = { list: [person, person] }
  model.self = model
  const copy = deepClone(model) as { list: (typeof person)[]; self: unknown }
  // The model contains itself, so a copy without a memory of what it has already copied would
  // recurse without end.
  expect(copy).toEqual(model)
  expect(copy.self).toBe(copy)
  expect(copy.list[0]).toBe(copy.list[1])
  expect(copy.list[0]).not.toBe(person)
})
