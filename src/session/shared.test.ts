/*
 * Plays phones and colleagues on one shared form, to check what the merge keeps, what it asks
 * about and what survives a restart. `stored` stands for the server: a phone loads a copy of it
 * through `renew`, `save` writes back to it, and a test changes it directly where a colleague has
 * saved. Ending one phone and opening another is a restart, since both use the same drafts in
 * `storage`.
 */
import { effectScope, reactive, type EffectScope } from 'vue'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { User } from '@/api/records/account'
import { deepClone } from '@/lib/clone'
import { confirmBox } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { session } from '@/session'
import { LOOK_FIRST, useShared, type SharedRules } from './shared'

vi.mock('@/platform/feedback', () => ({ confirmBox: vi.fn(), hideLoading: vi.fn(), showOnlyText: vi.fn() }))
vi.mock('@/platform/pages')
vi.mock('@/platform/files', () => ({ files: { remove: vi.fn() } }))

interface Form {
  use: string
  room: string
  photos: { attachCode: string; path?: string }[]
  floors: { id: string; use: string }[]
}
const blank = (): Form => ({ use: '', room: '', photos: [], floors: [] })

/** What the server has, and how it loses a request or its answer. */
let stored: Form
/**
 * Each sending takes the first entry; without one it goes through.
 */
let line: ('request' | 'answer' | undefined)[]
const scopes: EffectScope[] = []

beforeEach(() => {
  vi.clearAllMocks()
  for (const key of storage.keys()) storage.remove(key)
  session.user = { ...session.user, id: '1' } as User
  stored = blank()
  line = []
})
afterEach(() => scopes.splice(0).forEach((scope) => scope.stop()))

/** A phone that has the form open. */
function phone(rules?: SharedRules<Form>, whileSending = () => {}) {
  // Reactive, so that `renew` sets off the watcher in `useShared`, which merges at once: the
  // content is up to date when `renew` returns.
  const load = reactive({ data: undefined as Form | undefined })
  const scope = effectScope()
  scopes.push(scope)
  const form = scope.run(() => useShared('form', 'GD1', () => load.data, rules))!
  const renew = () => void (load.data = deepClone(stored))
  renew()
  const save = async () => {
    renew()
    return form
      .send((content) => {
        const lost = line.shift()
        if (lost === 'request') return Promise.reject(new Error('no network'))
        // From here on the server has the content, even when the phone then hears of a failure.
        stored = deepClone(content)
        whileSending()
        return lost ? Promise.reject(new Error('no answer')) : Promise.resolve({ ok: true, data: null })
      })
      .catch(() => ({ ok: false, code: 'lost' }))
  }
  return { form, renew, save, end: () => scope.stop() }
}

it('lays what one has changed over what others have saved, also after a restart', async () => {
  const first = phone()
  first.form.content.use = '收银'
  first.end()
  // The draft started from an empty room, so only `use` counts as this phone's change and the
  // colleague's room is taken over.
  stored.room = '12 平'
  const again = phone()
  expect(again.form.content).toMatchObject({ use: '收银', room: '12 平' })
  expect(await again.save()).toMatchObject({ ok: true })
  expect(stored).toMatchObject({ use: '收银', room: '12 平' })
  expect([again.form.isChanged, storage.keys()]).toEqual([false, []])
})

it('keeps the last letters in a long form that is left at once', () => {
  // From 5,000 characters of JSON on, the form is looked at every 300 ms instead of watched, so
  // the change below is kept only by the last look when the scope ends.
  stored.room = '长'.repeat(6000)
  const mine = phone()
  mine.form.content.use = '收银'
  mine.end()
  expect(phone().form.content.use).toBe('收银')
})

it('keeps what is typed while a form goes out, and the photo that is still on its way', async () => {
  const photo = reactive({ attachCode: '', path: 'phone:/new' })
  const mine = phone({}, () => {
    mine.form.content.use += '台'
    mine.form.content.photos.push(photo)
  })
  mine.form.content.use = '收银'
  expect(await mine.save()).toMatchObject({ ok: true })
  mine.renew()
  // The upload ends after the merge. Its code shows in the content only if the merge has left this
  // very object there, not a copy.
  photo.attachCode = '1'
  expect([stored.use, mine.form.content]).toMatchObject([
    '收银',
    { use: '收银台', photos: [{ attachCode: '1' }] },
  ])
  expect(mine.form.isChanged).toBe(true)
})

describe('when a try got no answer', () => {
  it.each(['answer', 'request'] as const)(
    'what a colleague has saved since stays: the %s got lost',
    async (lost) => {
      const mine = phone()
      Object.assign(mine.form.content, { use: '收银', floors: [{ id: 'a', use: '' }] })
      line = [lost]
      expect(await mine.save()).toMatchObject({ code: 'lost' })
      mine.end()

      // He corrects what he finds, and fills in the new floor.
      if (lost === 'answer') Object.assign(stored, { use: '会员服务台', floors: [{ id: 'a', use: '仓库' }] })
      else stored.room = '12 平'
      const again = phone()
      again.form.content.photos.push({ attachCode: '1' })
      expect(await again.save()).toMatchObject({ ok: true })
      expect(confirmBox).not.toHaveBeenCalled()
      // If the answer got lost, the server already had 收银, so the merge starts from what was sent
      // and the colleague's correction isn't a conflict. If the request got lost, the form's
      // changes are still unsent and are laid over the new room.
      expect(stored).toEqual(
        lost === 'answer'
          ? { use: '会员服务台', room: '', photos: [{ attachCode: '1' }], floors: [{ id: 'a', use: '仓库' }] }
          : { use: '收银', room: '12 平', photos: [{ attachCode: '1' }], floors: [{ id: 'a', use: '' }] },
      )
    },
  )
})

it('has the user look first where a colleague has written something else, or in what he deletes', async () => {
  stored.floors = [{ id: 'a', use: '' }]
  const mine = phone({
    both: (_owner, field, theirs) => `${field}：同事填的是“${theirs as string}”`,
    kept: () => '同事填写了您删除的一层',
  })
  Object.assign(mine.form.content, { use: '收银', floors: [] })
  Object.assign(stored, { use: '会员服务台', floors: [{ id: 'a', use: '仓库' }] })
  // The question outlives the app.
  mine.renew()
  mine.end()
  const again = phone()
  expect(await again.save()).toEqual({ ok: false, code: LOOK_FIRST })
  expect(confirmBox).toHaveBeenCalledWith(
    expect.objectContaining({
      content: '请核对后再保存。use：同事填的是“会员服务台”；同事填写了您删除的一层',
    }),
  )
  expect(stored.use).toBe('会员服务台')
  // He has been shown the conflicts now, so the same content goes out: his own `use` wins, and the
  // floor he deleted stays, since somebody filled it in.
  expect(await again.save()).toMatchObject({ ok: true })
  expect(stored).toMatchObject({ use: '收银', floors: [{ id: 'a', use: '仓库' }] })

  // Who takes over what the other one wrote isn't asked.
  again.form.content.room = '12 平'
  stored.room = '14 平'
  again.renew()
  again.form.content.room = '14 平'
  expect(await again.save()).toMatchObject({ ok: true })
})

it.each([
  [
    'at the same moment is to be saved again',
    0,
    { use: '收银', photos: [{ attachCode: '1' }], room: '12 平' },
  ],
  ['and a colleague has undone later stays undone', 9000, { use: '', photos: [], room: '12 平' }],
])('what was saved %s', async (_, later, shown) => {
  const mine = phone()
  Object.assign(mine.form.content, { use: '收银', photos: [{ attachCode: '1' }] })
  await mine.save()
  const time = performance.now()
  // A colleague's save can undo this one for 8,000 ms. At 0 ms the changes start again from the
  // state before the save and count as unsent; at 9,000 ms the blank fields are taken as the
  // colleague's own change.
  vi.spyOn(performance, 'now').mockReturnValue(time + later)
  stored = { ...blank(), room: '12 平' }
  mine.renew()
  expect(mine.form.content).toMatchObject(shown)
  expect(mine.form.isChanged).toBe(!later)
  await mine.save()
  expect(stored).toMatchObject(shown)
  vi.restoreAllMocks()
})
