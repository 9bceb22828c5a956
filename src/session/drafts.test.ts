import { beforeEach, expect, it, vi } from 'vitest'
import type { User } from '@/api/records/account'
import { moveClock } from '@/lib/time'
import { storage } from '@/platform/storage'
import { session, useDraft } from '@/session'
import { clearOldDrafts } from './drafts'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn() }))
vi.mock('@/platform/pages', () => ({ addInterceptor: vi.fn() }))

const as = (id: string) => void (session.user = { ...session.user, id } as User)
const open = (of = 'GD1') => useDraft('log', of, { text: '', photos: [] as string[] })

beforeEach(() => {
  for (const key of storage.keys()) storage.remove(key)
  as('1')
})

it('brings back what was entered, to its user and order only, until the server has taken it', () => {
  const draft = open()
  expect(draft.found).toBe(false)
  draft.content.text = '更换主板'
  draft.content.photos.push('phone:/pictures/a.jpg')

  expect(open('GD2').content.text).toBe('')
  as('2')
  expect(open().found).toBe(false)
  as('1')
  const again = open()
  expect(again).toMatchObject({
    found: true,
    content: { text: '更换主板', photos: ['phone:/pictures/a.jpg'] },
  })

  again.done()
  expect(open().found).toBe(false)
  expect(storage.keys()).toEqual([])
})

it('is sent under one id across restarts, and under another once it says something else', () => {
  const { requestId } = open()
  expect(requestId).toBeTruthy()
  expect(open()).toMatchObject({ requestId, found: false })

  const draft = open()
  draft.content.text = '改过'
  expect(draft.requestId).not.toBe(requestId)
  expect(open().requestId).toBe(draft.requestId)
  draft.content.text = ''
  expect(storage.keys()).toEqual([])
})

it('outlives a clock that was wrong when it was written, until many old ones have gathered', () => {
  moveClock(-3650 * 86_400_000)
  open('GD0').content.text = '更换主板'
  moveClock(0)
  clearOldDrafts()
  expect(open('GD0').content.text).toBe('更换主板')
  for (let order = 1; order <= 50; order++) open(`GD${order}`).content.text = '又一个'
  clearOldDrafts()
  expect(open('GD0').found).toBe(false)
  expect(open('GD1').found).toBe(true)
})
