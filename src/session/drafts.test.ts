/*
 * Checks `useDraft` by way of storage: opening a form again under the same kind and order stands
 * for a later visit, so whatever it shows must have been saved. The dialogs are mocked, and their
 * answers decide whether a text goes out as another record. `server` remembers the idempotency
 * keys that it has taken, so that the tests can compare the texts it stored with what the form
 * shows.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import type { User } from '@/api/records/account'
import { moveClock } from '@/lib/time'
import { confirmBox, showModal } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { session, useDraft } from '@/session'
import { clearOldDrafts } from './oldDrafts'

vi.mock('@/platform/feedback', () => ({
  showOnlyText: vi.fn(),
  hideLoading: vi.fn(),
  confirmBox: vi.fn(),
  showModal: vi.fn(),
}))
const asked = vi.mocked(showModal)
vi.mock('@/platform/pages')

const as = (id: string) => void (session.user = { ...session.user, id } as User)
const open = (of = 'GD1') => useDraft('log', of, { text: '', photos: [] as string[] })

beforeEach(() => {
  vi.clearAllMocks()
  // For `wantsAnother` and `wantsOnceMore` the cancel button sends again, so this default lets the
  // first attempt stand. In `wantsToday` it is the confirm button that sends again.
  asked.mockResolvedValue({ confirm: true, cancel: false })
  vi.mocked(confirmBox).mockResolvedValue({ confirm: true, cancel: false })
  for (const key of storage.keys()) storage.remove(key)
  as('1')
})

it('brings back what was entered, to its user and order only, until the server has taken it', () => {
  const draft = open()
  expect(draft.found).toBe(false)
  draft.content.text = '更换主板'
  // A push into the nested array is saved too, since the watcher on the reactive content is deep.
  // It is also synchronous, so nothing has to be awaited before the form is opened again.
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

it('keeps what its user has entered; everything else comes from the order', () => {
  const order = ref({ end: '1月6日', place: '湖东', note: '' })
  const form = () => useDraft('dispatch', 'GD1', () => ({ ...order.value }))
  const draft = form()
  draft.content.place = '湖西'
  order.value = { end: '1月12日', place: '东门', note: '' }
  // Only `place` differs from the order's former values, so it alone is laid over the new ones:
  // `end` follows to 1月12日, while 湖西 stays.
  expect(draft.content).toEqual({ end: '1月12日', place: '湖西', note: '' })
  order.value = { end: '1月20日', place: '东门', note: '' }
  expect(form()).toMatchObject({ found: true, content: { end: '1月20日', place: '湖西', note: '' } })
  draft.done()
  order.value = { end: '1月20日', place: '湖西', note: '' }
  expect([draft.content.place, form().found]).toEqual(['湖西', false])
})

describe('what is sent', () => {
  const lost = () => Promise.reject(new Error('no answer'))
  /** A server that does a thing once and loses the first answers. */
  function server(...answers: ('lost' | 'never there')[]) {
    const taken: Record<string, string> = {}
    const texts: string[] = []
    const hear = (text: string) => (options: { requestId: string }) => {
      const answer = answers.shift()
      // Fails before anything is stored, whereas `lost` stores the text and then fails. The form
      // sees the same rejection.
      if (answer === 'never there') return lost()
      // Request ids look like `id.0` and `id.1`: the key, then the index of the content. The
      // server goes by the key alone, so once `id.0` has arrived, `id.1` stores nothing and gets
      // `id.0` back as `repeats`.
      const [id] = options.requestId.split('.') as [string]
      const repeats = taken[id]
      if (!repeats) texts.push(text)
      taken[id] ??= options.requestId
      return answer === 'lost' ? lost() : Promise.resolve({ ok: true, data: texts.length, repeats })
    }
    return { texts, send: (draft: ReturnType<typeof open>) => draft.send(hear(draft.content.text)) }
  }

  it.each([
    ['the answer got lost', ['lost'], ['更换主板'], '更换主板', true],
    ['the first try never arrived', ['never there'], ['更换主板和电源'], '更换主板和电源', false],
    ['only the second arrived', ['never there', 'lost'], ['更换主板和电源'], '更换主板和电源', false],
  ] as const)('and corrected stands there once: %s', async (_, answers, stored, shown, told) => {
    const { texts, send } = server(...answers)
    const draft = open()
    draft.content.text = '更换主板'
    await expect(send(draft)).rejects.toThrow()
    const again = open()
    again.content.text = '更换主板和电源'
    if (answers.length > 1) await expect(send(again)).rejects.toThrow()
    expect(await send(open())).toMatchObject({ ok: true })
    expect([texts, open().content.text]).toEqual([stored, shown])
    // Counts `showModal` only, which `wantsAnother` uses. In the third case `id.1` repeats itself,
    // so `wantsOnceMore` asks through `confirmBox` instead.
    expect(asked).toHaveBeenCalledTimes(told ? 1 : 0)
    // What comes next is another one.
    expect(await send(open())).toMatchObject({ data: 2 })
  })

  it.each([
    ['goes as another one, if the user wants that', undefined, true, ['更换主板', '更换电源']],
    ['is let go, if he does not', undefined, false, ['更换主板']],
    ['is let go where there can be one only', 'first', true, ['更换主板']],
    ['takes the place of the first where the last one counts', 'last', false, ['更换主板', '更换电源']],
  ] as const)('after a try that had arrived %s', async (_, stands, another, stored) => {
    // Cancel is the button that submits another one. Where `stands` is given, this dialog doesn't
    // come up and the answer has no effect.
    asked.mockResolvedValue({ confirm: !another, cancel: another })
    const { texts, send } = server('lost')
    const draft = useDraft('log', 'GD1', { text: '更换主板', photos: [] as string[] }, { stands })
    await expect(send(draft)).rejects.toThrow()
    draft.content.text = '更换电源'
    expect(await send(draft)).toMatchObject({ ok: true })
    expect([texts, draft.content.text]).toEqual([stored, stored.at(-1)])
    expect(asked).toHaveBeenCalledTimes(stands ? 0 : 1)
    expect(confirmBox).toHaveBeenCalledTimes(stands === 'first' ? 1 : 0)
  })

  it('is another one once its record has come anew: somebody may have sent back what came of the first', async () => {
    const { texts, send } = server('lost')
    let record = {}
    const draft = () =>
      useDraft(
        'log',
        'GD1',
        { text: '验收', photos: [] as string[] },
        { stands: 'first', known: () => record },
      )
    const first = draft()
    await expect(send(first)).rejects.toThrow()
    // The same record keeps the key: the server sees `id.0` again, stores nothing and answers with
    // its count of 1.
    expect(await send(first)).toMatchObject({ data: 1 })
    record = {}
    expect(await send(first)).toMatchObject({ data: 2, repeats: undefined })
    expect(texts).toEqual(['验收', '验收'])
  })

  it.each([
    ['the user is asked, since somebody may have sent it back', {}, true, 2],
    ['it stands, if he says so', {}, false, 1],
    ['also where there can be one only', { stands: 'first' }, true, 2],
    ['it goes again where the last one counts', { stands: 'last' }, false, 2],
    ['it stands where nobody can undo it', { stands: 'first', lasts: true }, true, 1],
  ] as const)('had arrived before the form was opened again: %s', async (_, rules, more, stored) => {
    vi.mocked(confirmBox).mockResolvedValue({ confirm: !more, cancel: more })
    const { texts, send } = server('lost')
    const visit = () => useDraft('log', 'GD1', { text: '请假', photos: [] as string[] }, rules)
    // The content equals the blank form, yet the draft is kept because it holds an unanswered
    // attempt. The next visit finds that attempt's id, which makes `mayBeUndone` true unless
    // `lasts` is set.
    await expect(send(visit())).rejects.toThrow()
    const again = visit()
    expect(await send(again)).toMatchObject({ ok: true, data: stored })
    expect(texts).toHaveLength(stored)
    again.done()
    expect(storage.keys()).toEqual([])
  })

  it.each([
    ['other words are another one', '又换了电源', false, ['更换主板', '又换了电源']],
    ['the same words had arrived', '更换主板', false, ['更换主板']],
    ['the same words are to be sent once more', '更换主板', true, ['更换主板', '更换主板']],
  ])('on the next day, where each day has its own: %s', async (_, text, confirm, stored) => {
    vi.mocked(confirmBox).mockResolvedValue({ confirm, cancel: !confirm })
    const { texts, send } = server('lost')
    const daily = () => useDraft('log', 'GD1', { text: '更换主板', photos: [] as string[] }, { daily: true })
    await expect(send(daily())).rejects.toThrow()
    // `daily` also sets `lasts`, so only the day matters: a text that isn't among those sent gets
    // a new key, while 更换主板 goes under the old one, turns out to have arrived and makes
    // `wantsToday` ask.
    moveClock(86_400_000)
    const next = daily()
    next.content.text = text
    await send(next)
    // Comes before the check, so that a failed one doesn't leave the clock moved for later tests.
    moveClock(0)
    expect(texts).toEqual(stored)
  })
})

it('outlives a clock that was wrong when it was written, until many old ones have gathered', () => {
  moveClock(-3650 * 86_400_000)
  open('GD0').content.text = '更换主板'
  moveClock(0)
  clearOldDrafts()
  expect(open('GD0').content.text).toBe('更换主板')
  // With GD0 that makes 51 drafts. The one stamped ten years back has to go, while GD1 stays.
  for (let order = 1; order <= 50; order++) open(`GD${order}`).content.text = '又一个'
  clearOldDrafts()
  expect(open('GD0').found).toBe(false)
  expect(open('GD1').found).toBe(true)
})
