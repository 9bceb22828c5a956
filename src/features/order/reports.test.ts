/*
 * Drives the report queue through handing in, reconnecting, coming to the front and changing the
 * user, with `send` standing for the server. The listeners that reports.ts registers while it
 * loads are collected in `reconnect` and `show`, and the tests call them by hand in place of the
 * platform. The queue lives in the imported module and outlasts a test, so it is emptied before
 * the next one. Where nothing must be sent, the tests wait a few milliseconds before they check.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import type { Reply } from '@/api/endpoint'
import { CallFailure } from '@/api/failure'
import type { User } from '@/api/records/account'
import { confirmBox, showOnlyText } from '@/platform/feedback'
import { onFront, open } from '@/platform/pages'
import { addHooks, session } from '@/session'
import { removeReport, takeBack, unsentReports, useHandIn, type ReportKind } from './reports'

/**
 * `vi.mock` factories run before the imports, so the array has to be hoisted with them; reports.ts
 * already registers its listener while it is imported.
 */
const { reconnect } = vi.hoisted(() => ({ reconnect: [] as (() => void)[] }))
vi.mock('@/platform/http', async (real) => ({
  ...(await real<object>()),
  onReconnect: (listener: () => void) => void reconnect.push(listener),
}))
// The mocked `bringForward` answers undefined, so `correct` goes on to `open`, which the tests can
// check.
vi.mock('@/platform/pages')
vi.mock('@/platform/feedback', () => ({
  showOnlyText: vi.fn(),
  confirmBox: vi.fn(async () => ({ confirm: true, cancel: false })),
}))
/** Hears whether the app is in front. */
const show = vi.mocked(onFront).mock.calls.map(([listener]) => listener)
const page = { address: 'pages/page/suborder/list/repair', query: { orderCode: 'FW1' } }

const send = vi.fn<(report: object, options: { requestId?: string }) => Promise<Reply>>()
// Without a registered module for the kind, `isDue` is false and nothing would go out on
// reconnect.
addHooks([{ reportKinds: { repair: async () => ({ default: { send } }) } }])

const given = { kind: 'repair', orderCode: 'FW1', title: '返修', text: '录像机', request: {} }
/**
 * The tests share this object, and a refusal writes into `content`: the third test leaves `a` at 2
 * for those after it.
 */
const draft = { content: { a: 1 }, done: vi.fn() }
/** Opens the form and hands it in; `leaves`: its user goes back before there is an answer. */
async function handIn(from: typeof draft, what: typeof given, leaves = false) {
  const form = effectScope()
  // The scope gives `onScopeDispose` something to attach to; stopping it makes `isOpen` false
  // before the answer is looked at.
  const answer = form.run(() => useHandIn<ReportKind>(from, page))!(what)
  if (leaves) form.stop()
  return answer
}
const lost = () => Promise.reject(new CallFailure('访问失败'))
const says = (ok: boolean, message = '') => Promise.resolve({ ok, message, data: undefined })
const as = (id: string) => void (session.user = { ...session.user, id } as User)
/**
 * `waitFor` also counts earlier calls of `send`, so clear the mock first where a new call matters.
 * The timeout then lets the handling of the answer finish.
 */
const back = async () => {
  for (const listener of reconnect) listener()
  await vi.waitFor(() => expect(send).toHaveBeenCalled())
  await new Promise((done) => setTimeout(done))
}

beforeEach(() => {
  // The user comes first, since `unsentReports` lists what belongs to the current one.
  as('1')
  for (const report of unsentReports('repair')) removeReport(report)
  // This clears the calls but keeps the implementations, so `confirmBox` still confirms. It also
  // wipes the calls of `onFront`, which is why `show` is read while the file loads.
  vi.clearAllMocks()
})

it('a report without an answer goes out again under the same key, and only for its user', async () => {
  send.mockImplementation(lost)
  expect(await handIn(draft, given)).toBe('waits')
  const [[, first]] = send.mock.calls as [[object, { requestId: string }]]
  send.mockClear()

  as('2')
  expect(unsentReports('repair')).toEqual([])
  for (const listener of reconnect) listener()
  await new Promise((done) => setTimeout(done, 20))
  expect(send).not.toHaveBeenCalled()

  send.mockImplementation(() => says(true))
  as('1')
  await back()
  expect(send).toHaveBeenCalledOnce()
  expect(send.mock.calls[0]![1].requestId).toBe(first.requestId)
  expect(unsentReports('repair')).toEqual([])
})

it('each report goes out once, though the network and the app come back together', async () => {
  send.mockImplementation(lost)
  await handIn(draft, given)
  await handIn(draft, { ...given, orderCode: 'FW2' })
  send.mockClear()
  // The first run sends FW1 (20 ms); the second finds it under way and sends FW2 (5 ms). When the
  // first run gets to FW2, that has left the queue, and the `includes` check in `sendAll` skips
  // it.
  const after = [20, 5]
  send.mockImplementation(async () => {
    await new Promise((done) => setTimeout(done, after.shift()))
    return { ok: true, data: undefined }
  })
  for (const listener of [...reconnect, ...reconnect]) listener()
  await vi.waitFor(() => expect(unsentReports('repair')).toEqual([]))
  await new Promise((done) => setTimeout(done, 20))
  expect(send).toHaveBeenCalledTimes(2)
})

it('what the server refuses stays in the form, or later in the list with its reason', async () => {
  send.mockImplementation((report) => {
    // Stands for a `send` that looks something up and notes it in the form; `handIn` copies it
    // back into the draft.
    Object.assign((report as { form: object }).form, { a: 2 })
    return says(false, '工单已结束')
  })
  expect(await handIn(draft, given)).toBeUndefined()
  expect(showOnlyText).toHaveBeenLastCalledWith('工单已结束')
  expect(draft.content.a).toBe(2)
  expect(unsentReports('repair')).toEqual([])

  send.mockImplementation(lost)
  await handIn(draft, given)
  send.mockClear()
  send.mockImplementation(() => says(false, '工单已结束'))
  await back()
  expect(unsentReports('repair', 'FW1')).toMatchObject([{ refusal: '工单已结束', form: { a: 2 } }])
  send.mockClear()
  for (const listener of reconnect) listener()
  await new Promise((done) => setTimeout(done, 20))
  expect(send).not.toHaveBeenCalled()
})

it('a refusal waits until its user looks at the phone, and leads him to the form', async () => {
  send.mockImplementation(lost)
  await handIn(draft, given)
  for (const listener of show) listener(false)
  send.mockImplementation(() => says(false, '订单待验收，不能再反馈'))
  await back()
  expect(confirmBox).not.toHaveBeenCalled()
  // The listener that sets `isInFront` was registered before the one that calls `sendAll`, so the
  // refusal is told in this same round.
  for (const listener of show) listener(true)
  await vi.waitFor(() => expect(open).toHaveBeenCalledWith(page.address, page.query))
  expect(confirmBox).toHaveBeenCalledWith(
    expect.objectContaining({ content: expect.stringContaining('订单待验收，不能再反馈') }),
  )
  // He has read it, and finds it in the list.
  for (const listener of show) listener(true)
  await new Promise((done) => setTimeout(done, 20))
  expect(confirmBox).toHaveBeenCalledOnce()
  expect(unsentReports('repair')).toHaveLength(1)
})

it('of two refusals, its user reads the second when he has handed in the first anew', async () => {
  send.mockImplementation(lost)
  await handIn(draft, given)
  await handIn(draft, { ...given, title: '第二份' })
  send.mockImplementation(() => says(false, '请写明型号'))
  await back()
  // Confirming ends the loop in `tellEach`, so the second refusal stays untold until a later call.
  expect(confirmBox).toHaveBeenCalledOnce()
  takeBack(unsentReports('repair')[0]!)
  send.mockImplementation(() => says(true))
  await handIn(draft, given)
  const second = expect.objectContaining({ content: expect.stringContaining('第二份') })
  await vi.waitFor(() => expect(confirmBox).toHaveBeenLastCalledWith(second))
})

it('who has left the form finds what the server refused in the list', async () => {
  send.mockImplementation(() => says(false, '工单已结束'))
  expect(await handIn(draft, given, true)).toBeUndefined()
  expect(unsentReports('repair')).toMatchObject([{ refusal: '工单已结束', form: draft.content }])
})

it('a report that waits can be corrected, and stands on the server once though its first try had arrived', async () => {
  const arrived: string[] = []
  send.mockImplementation((_, { requestId }) => {
    arrived.push(requestId!)
    return lost()
  })
  await handIn(draft, given)
  // Without a refusal the report is only marked `taken`: hidden and not sent, but kept so that its
  // key can be used again.
  const form = takeBack(unsentReports('repair')[0]!)
  expect(form).toEqual(draft.content)
  expect(unsentReports('repair')).toEqual([])
  for (const listener of reconnect) listener()
  await new Promise((done) => setTimeout(done, 20))
  expect(arrived).toHaveLength(1)

  // The server answers as it did to the first try.
  send.mockImplementation((_, { requestId }) => {
    arrived.push(requestId!)
    return Promise.resolve({ ok: true, data: undefined, repeats: arrived[0] })
  })
  // The content differs from what was taken back, so `keyFor` answers the old id with ".1" behind
  // it. `repeats` names the id without it, which shows that the earlier content arrived.
  const corrected = { ...draft, content: { a: 5 } }
  expect(await handIn(corrected, given)).toBeUndefined()
  expect(showOnlyText).toHaveBeenLastCalledWith(expect.stringContaining('修改没有提交'))
  expect(corrected.content).toEqual({ a: 5 })
  expect(arrived[1]!.split('.')[0]).toBe(arrived[0])

  // What he hands in then is another one.
  send.mockImplementation((_, { requestId }) => {
    arrived.push(requestId!)
    return says(true)
  })
  // The refused correction was removed from the queue, so `keyFor` finds nothing taken and makes a
  // new id.
  expect(await handIn(corrected, given)).toBe('sent')
  expect(arrived[2]!.split('.')[0]).not.toBe(arrived[0])
})
