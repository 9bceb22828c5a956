/*
 * Runs finishDay against a played server and checks that a visit ends with one log and one
 * sign-out, even if requests fail on the way. Before each test the data is reset, and the engineer
 * logs in and signs in at a work order. A test then opens the log, fills it in and finishes the
 * day, often with a fault queued for one request, and compares the server's records with the
 * draft. Opening the log again stands for a restart of the app, because the draft in the phone's
 * storage carries over.
 */
import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { subTaskList } from '@/api/workorders'
import type { FormAnswer } from '@/api/records/form'
import { subOrderSignIn, tOrderCodeWorkLogDetail } from '@/api/attendance'
import { networkSignIn } from '@/api/projects'
import { codeLogin } from '@/api/accounts'
import { missingOf } from '@/features/task-forms'
import { DAY, HOUR, moveClock, now } from '@/lib/time'
import { showModal } from '@/platform/feedback'
import { getLocation } from '@/platform/location'
import { open, type QueryOf } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { logIn, session } from '@/session'
import { moveClock as moveServerClock } from '../../../dev-server/clock'
import { faults, type Fault } from '../../../dev-server/faults'
import { entries } from '../../../dev-server/log'
import { workLogs } from '../../../dev-server/modules/attendance/logs'
import { visits } from '../../../dev-server/modules/attendance/records'
import { orders } from '../../../dev-server/modules/orders/model'
import { allSteps, reset } from '../../../dev-server/scenarios'
import { playServer } from '../../../dev-server/testing'
import { finishDay, type FinishQuestions } from './endDay'
import { useDayLog } from './useDayLog'

vi.mock('@/platform/feedback', () => ({
  showOnlyText: vi.fn(),
  hideLoading: vi.fn(),
  showModal: vi.fn(async () => ({ confirm: false, cancel: false })),
  withLoading: (_words: string, work: () => unknown) => work(),
}))
// Without a factory the module's functions become mocks: no page opens, and the tests read the
// calls of `open`.
vi.mock('@/platform/pages')
// The rest of the module stays real, since finishDay also needs its words for a place.
vi.mock('@/platform/location', async (real) => ({ ...(await real<object>()), getLocation: vi.fn() }))
/**
 * City, district and name of the place make up the short address that the first test expects in
 * the log. With `fix` false, the sign-out carries no coordinates.
 */
const here = {
  latitude: 31.27428,
  longitude: 120.73859,
  fix: true,
  address: {
    province: '江苏省',
    city: '苏州市',
    district: '吴中区',
    street: '星湖街',
    streetNum: '218号',
    poiName: '云栖里',
  },
}

type Query = QueryOf<'pages/page/suborder/list/addlog'>
let query: Query
const ask = {
  sopCheck: vi.fn<FinishQuestions['sopCheck']>(),
  leave: vi.fn<FinishQuestions['leave']>(),
  exempt: vi.fn<FinishQuestions['exempt']>(),
}

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
})

async function signIn() {
  const { orderCode, workOrderCode = '' } = query
  await subOrderSignIn({
    orderCode,
    workOrderCode,
    userId: session.user.id,
    policyCreate: { engineerIds: [], workOrderCode, orderCode, engineers: [] },
    longitudeIn: here.longitude,
    latitudeIn: here.latitude,
    addressIdIn: '',
    addressIn: '',
    detailAddressIn: '',
    isOverage: 0,
    dataVersion: 1,
    ascentState: 0,
    safetyPicture: '',
  })
}

/** Signs in for the day's installation. */
beforeEach(async () => {
  // Drafts live in the phone's storage, so without emptying it a test would continue the log of
  // the one before.
  await reset()
  for (const key of storage.keys()) storage.remove(key)
  logIn((await codeLogin({ phone: '13900000001', verificationCode: '246810' })).data, 'code')
  const { list } = (await subTaskList({ current: 1, pageSize: 1, sorter: 'desc' })).data
  const { id, orderCode, workOrderCode } = list[0]!
  query = { id, orderCode, workOrderCode, operatorId: session.user.id }
  await signIn()
  // This clears the recorded calls but keeps the implementations, so the usual answers are set
  // again below.
  vi.clearAllMocks()
  ask.sopCheck.mockResolvedValue(true)
  ask.leave.mockImplementation(async (place) => place)
  vi.mocked(getLocation).mockResolvedValue(here as never)
  // Both lists are emptied in place and last: the requests of the preparation don't count, and no
  // unused fault reaches the next test.
  entries().length = faults().length = 0
})

/** The logs that the server has for the work order. */
const logsThere = () => workLogs.filter(({ workOrderCode }) => workOrderCode === query.workOrderCode)
const visitsThere = () => visits.filter(({ workOrderCode }) => workOrderCode === query.workOrderCode)
const sent = (name: string) => entries().filter(({ names }) => names.includes(name))
/**
 * The fault strikes once, so the same request gets through when the next attempt repeats it.
 */
const fail = (key: string, as: Fault['as']) => faults().push({ key, as, times: 1 })

/** Opens the log as a start of the app does, with the draft on the phone. */
async function openLog(more: Partial<Query> = {}) {
  // The composable runs in a scope of its own because there is no component around it.
  const day = effectScope().run(() => useDayLog({ ...query, ...more }))!
  await vi.waitFor(() => expect(day.load.loading).toBe(false))
  return day
}
async function write({ log }: Awaited<ReturnType<typeof openLog>>, state: number) {
  const answer = (title: string, feedback: FormAnswer) =>
    Object.assign(
      log.items.find((item) => item.title === title)!,
      { feedback },
    )
  answer('施工状态', state)
  answer('今日施工内容', '完成顶层配电箱的安装')
  expect(missingOf(log.items)).toEqual([])
  // The draft is saved with a delay. Without this wait, a log that is opened next could miss the
  // last answers.
  await vi.waitFor(() => expect(log.reached).toHaveProperty('items', JSON.stringify(log.items)))
}
const WORKING = 1
const DONE = 2

it('the server holds the log with its answers, and the sign-out with the log', async () => {
  const day = await openLog()
  await write(day, WORKING)
  expect(await finishDay(day.log, ask)).toBe(true)
  // The flags for finished steps are missing from the query and the work goes on, so there is
  // nothing to ask.
  expect(ask.sopCheck).not.toHaveBeenCalled()
  expect(ask.leave).toHaveBeenCalledWith(here)

  const [log] = logsThere()
  const { data } = await tOrderCodeWorkLogDetail({ id: log!.id })
  expect(JSON.parse(data.feedbackInfoNew)).toMatchObject({ field1: WORKING, field2: '完成顶层配电箱的安装' })
  expect(log).toMatchObject({ workLogStatus: '0', simplifyAddress: '苏州市吴中区云栖里' })
  expect(visitsThere()).toMatchObject([{ logId: log!.id, out: { latitude: here.latitude } }])

  // Once the draft is done with, the next log starts empty instead of showing the old answers.
  day.done()
  expect((await openLog()).log.items[1]!.feedback).toBe('')
})

// Each row breaks another step. A lost log, for example, is sent again but stands once on the
// server; if only the last check failed, `signedOut` is already true and the second attempt goes
// straight to that check.
it.each<[string, string, Fault['as']]>([
  ["the log's answer got lost", 'addCustomWorkLog', 'lost'],
  ['the log was refused', 'addCustomWorkLog', 'refuse'],
  ["the sign-out's answer got lost", 'signOut', 'lost'],
  ['the sign-out met no network', 'signOut', 'none'],
  ['the last check met no network', 'leaveVideoCheck', 'none'],
])('%s: after a restart only what is missing happens', async (_what, key, as) => {
  const day = await openLog()
  await write(day, WORKING)
  fail(key, as)
  // A refusal makes finishDay answer false, while other faults may reject; both count as a day
  // that hasn't ended.
  expect(await finishDay(day.log, ask).catch(() => false)).toBe(false)

  const again = await openLog()
  expect(again.log.items[1]!.feedback).toBe('完成顶层配电箱的安装')
  expect(await finishDay(again.log, ask)).toBe(true)
  const [log, ...more] = logsThere()
  expect(more).toEqual([])
  expect(visitsThere()).toMatchObject([{ logId: log!.id, out: { latitude: here.latitude } }])
})

it('a log whose answer got lost stands once, whatever was corrected since, and the writer sees what stands', async () => {
  const day = await openLog()
  await write(day, WORKING)
  fail('addCustomWorkLog', 'lost')
  await finishDay(day.log, ask).catch(() => {})

  const again = await openLog()
  // The server already has the first text but the phone doesn't know it, so this correction comes
  // too late.
  again.log.items[1]!.feedback = '完成顶层和东侧的配电箱'
  await vi.waitFor(() => expect(again.log.reached).toHaveProperty('items', JSON.stringify(again.log.items)))
  expect(await finishDay(again.log, ask)).toBe(true)
  const [log, ...more] = logsThere()
  expect([JSON.parse(log!.feedbackInfoNew).field2, more]).toEqual(['完成顶层配电箱的安装', []])
  // The form goes back to the stored text, and one dialog tells the writer about it.
  expect(again.log.items[1]!.feedback).toBe('完成顶层配电箱的安装')
  expect(showModal).toHaveBeenCalledOnce()
})

it('a question that is left and a place that is not told end the way with nothing sent', async () => {
  const day = await openLog()
  await write(day, WORKING)
  ask.leave.mockResolvedValueOnce(undefined)
  expect(await finishDay(day.log, ask)).toBe(false)
  vi.mocked(getLocation).mockRejectedValueOnce({ errMsg: '未获得定位权限' })
  expect(await finishDay(day.log, ask)).toBe(false)
  // Position and confirmation come before the log is sent, so stopping at either leaves the server
  // untouched.
  expect(sent('addCustomWorkLog')).toEqual([])

  // A position without a fix doesn't stop the day; the sign-out just leaves out the coordinates.
  vi.mocked(getLocation).mockResolvedValueOnce({ ...here, fix: false } as never)
  expect(await finishDay(day.log, ask)).toBe(true)
  expect(sent('signOut')[0]!.data).not.toHaveProperty('latitudeOut')
})

/**
 * These are the texts of a page query, where only "true" sets a flag.
 */
const finished = { prepareFinish: 'true', implementFinish: 'true', ishowExitFlag: 'true' }
it.each<[string, Partial<Query>, number, boolean | undefined]>([
  ['is offered when all is finished', finished, DONE, true],
  ['is offered only with the steps done', { ...finished, prepareFinish: 'false' }, DONE, undefined],
  ['is offered once', { ...finished, qualityInspection: 'true' }, DONE, undefined],
  ['waits for the end of the work', finished, WORKING, undefined],
])('the completion check %s', async (_when, more, state, asked) => {
  const day = await openLog(more)
  await write(day, state)
  expect(await finishDay(day.log, ask)).toBe(true)
  expect(ask.sopCheck).toHaveBeenCalledTimes(asked ? 1 : 0)
  expect(sent('addCustomWorkLog')[0]!.data).toMatchObject({
    isTriggerOnlineQuality: !!asked,
    workLogStatus: state === DONE ? '10' : '0',
  })
  // The answer to the question decides the last step: a log that requests the completion check
  // leads to the exit check, any other to the question whether a video call is due.
  expect([sent('exitQualityInspection').length, sent('leaveVideoCheck').length]).toEqual(
    asked ? [1, 0] : [0, 1],
  )
})

it('a check that is due before leaving takes over, and the log is not sent again below it', async () => {
  orders.get(query.orderCode)!.exitCheck = true
  const day = await openLog(finished)
  await write(day, DONE)
  expect(await finishDay(day.log, ask)).toBe(false)
  expect(open).toHaveBeenCalledExactlyOnceWith(
    'pages/page/suborder/list/exitQuality',
    expect.objectContaining({ exitDic: expect.objectContaining({ leaveCheckType: '1' }) }),
  )
  // The engineer isn't exempt yet, so the check's page has opened instead of the message.
  expect(ask.exempt).not.toHaveBeenCalled()

  // The exemption is read from the loaded work order at each attempt, so changing it here affects
  // the next one.
  day.load.data!.dataModel!.engineerIsNoCheck = true
  expect(await finishDay(day.log, ask)).toBe(true)
  expect(ask.exempt).toHaveBeenCalledOnce()
  expect(open).toHaveBeenCalledOnce()
  // The second attempt found `signedOut` set and skipped log and sign-out, so each was sent once
  // over both attempts.
  expect([sent('addCustomWorkLog').length, sent('signOut').length]).toEqual([1, 1])
})

it('a video call that is due takes over; who is exempt is told so', async () => {
  const day = await openLog(finished)
  await write(day, DONE)
  day.load.data!.dataModel!.engineerIsNoCheck = true
  // Declining the completion check is an answer, unlike closing the dialog: the day goes on, but
  // by way of the video check.
  ask.sopCheck.mockResolvedValue(false)
  orders.get(query.orderCode)!.leaveVideo = true
  expect(await finishDay(day.log, ask)).toBe(false)
  const { orderCode } = query
  expect(open).toHaveBeenCalledExactlyOnceWith(
    'pages/page/suborder/list/exitVideo',
    expect.objectContaining({ orderCode, userName: expect.any(String) }),
  )
  orders.get(orderCode)!.leaveVideo = false
  expect(await finishDay(day.log, ask)).toBe(true)
  // The first attempt returned when the video page opened, before it came to this message; only
  // the second one shows it.
  expect(ask.exempt).toHaveBeenCalledOnce()
})

it('who signs in again after a sign-out that he did not hear of writes another log', async () => {
  const day = await openLog()
  await write(day, WORKING)
  fail('signOut', 'lost')
  await finishDay(day.log, ask).catch(() => {})
  // The server has closed the first visit, though the phone never heard of it, so this begins a
  // second one.
  await signIn()

  const next = await openLog()
  expect([next.log.reached.loggedAt, next.log.items[1]!.feedback]).toEqual([0, ''])
  await write(next, WORKING)
  expect(await finishDay(next.log, ask)).toBe(true)
  // Compared in order: the first visit holds the id of the first log, and the second visit that of
  // the second.
  expect(visitsThere().map(({ logId }) => logId)).toEqual(logsThere().map(({ id }) => id))
  expect(visitsThere()).toHaveLength(2)
})

it('a sign-out that arrives while the log is opened again is no new sign-in', async () => {
  const day = await openLog()
  await write(day, WORKING)
  faults().push({ key: 'signOut', as: 'late', delay: 100, times: 1 })
  // The delay is longer than that of the sign-out, 300 against 100, so that the sign-out can
  // finish while the log is still being opened.
  faults().push({ key: 'newsignLog', as: 'late', delay: 300, times: 1 })
  const leaving = finishDay(day.log, ask)
  // From here on the log is stored and only the sign-out is under way, which is the moment to open
  // the log again.
  await vi.waitFor(() => expect(day.log.reached.loggedAt).not.toBe(0))
  const { log } = await openLog()
  expect(await leaving).toBe(true)
  expect([log.reached.signedOut, log.items[1]!.feedback]).toEqual([true, '完成顶层配电箱的安装'])
})

it('a night shift has one visit and one log, whenever its answers come', async () => {
  // Hour 48 runs over into the start of the day after tomorrow: from any time on 5 March it gives
  // 7 March, 0:00. The clocks therefore only move forward.
  const midnight = new Date(now()).setHours(48, 0, 0, 0)
  let ahead = 0
  function at(hours: number) {
    const by = midnight + hours * HOUR - now()
    // The server's clock is moved by the difference, the app's clock by the total so far. That is
    // why both `by` and `ahead` are needed.
    moveServerClock(by)
    moveClock((ahead += by))
  }
  // The shift began at 20:00. The first attempt to end it follows at 23:54, the second at 0:06.
  visitsThere()[0]!.in.time = midnight - 4 * HOUR
  at(-0.1)
  const day = await openLog()
  await write(day, WORKING)
  fail('signOut', 'none')
  await finishDay(day.log, ask).catch(() => {})

  at(0.1)
  const again = await openLog()
  expect(again.log.items[1]!.feedback).toBe('完成顶层配电箱的安装')
  // This time the server does sign him out, but the phone isn't told. At 6:00 the log that is
  // opened again must know it all the same.
  fail('signOut', 'lost')
  await finishDay(again.log, ask).catch(() => {})
  at(6)
  const morning = (await openLog()).log.reached
  at(9)
  const nextDay = (await openLog()).log.reached
  // The clocks go back before the expectations, so that a failing one doesn't leave the next tests
  // in the future.
  moveServerClock(-ahead)
  moveClock(0)
  expect(morning).toMatchObject({ loggedAt: expect.any(Number), signedOut: true })
  expect(nextDay.loggedAt).toBe(0)
  expect([visitsThere().length, logsThere().length]).toEqual([1, 1])
})

it('the next day begins with an empty log, whatever became of the last one', async () => {
  const day = await openLog()
  await write(day, WORKING)
  fail('signOut', 'none')
  await finishDay(day.log, ask).catch(() => {})
  expect((await openLog()).log.reached.loggedAt).toBeTruthy()
  // One day in milliseconds. Only the app's clock moves; the draft, which was still offered a
  // moment ago, is now too old.
  moveClock(86_400_000)
  const { log } = await openLog()
  moveClock(0)
  expect([log.reached.loggedAt, log.items[1]!.feedback]).toEqual([0, ''])
})

it('a chain store ends its log with its own sign-out, or with none, and each visit has its log', async () => {
  const store = allSteps()
    .get('newProject')!
    .run('XM260041', { manager: '13900000001' } as never)
  const { networkNo, taskNo } = store as { networkNo: string; taskNo: string }
  // The store's number stands in for the work order's code so that `logsThere` and `visitsThere`
  // find its records; `opened` takes it out of the page's query again.
  query = { isFrom: 'park', orderCode: taskNo, workOrderCode: networkNo, networkNo, projectCode: 'XM260041' }
  const insured = {
    engineerId: session.user.id,
    policyType: 1,
    policyStartTime: now(),
    policyEndTime: now() + DAY,
  }
  const enter = async () => {
    const policyCreate = {
      workOrderCode: networkNo,
      orderCode: taskNo,
      engineerIds: [],
      engineers: [insured],
    }
    const place = { addressIdIn: '', addressIn: '', detailAddressIn: '观前街' }
    const visit = { networkNo, userId: session.user.id, ...place, policyCreate }
    const signInTime = new Date(now()).toISOString()
    expect(await networkSignIn({ ...visit, signInTime } as never)).toMatchObject({ ok: true })
  }
  const opened = (isSignOut: string) => openLog({ workOrderCode: undefined, isSignOut })

  const beforehand = await opened('false')
  // The log is handed in as it was opened, since finishDay itself doesn't check for missing
  // answers.
  expect(await finishDay(beforehand.log, ask)).toBe(true)
  beforehand.done()
  // A log without a sign-out asks for no confirmation and belongs to no visit.
  expect([logsThere().length, visitsThere().length, ask.leave.mock.calls.length]).toEqual([1, 0, 0])

  await enter()
  fail('networkSignOut', 'lost')
  await finishDay((await opened('true')).log, ask).catch(() => {})
  // The answer to the sign-out got lost, and the engineer signs in again.
  await enter()
  const next = await opened('true')
  expect(next.log.reached.loggedAt).toBe(0)
  expect(await finishDay(next.log, ask)).toBe(true)
  expect(visitsThere().map(({ logId, out }) => [logId, !!out])).toEqual(
    logsThere()
      .slice(1)
      .map(({ id }) => [id, true]),
  )
})
