/*
 * Plays the exit check through the API as an engineer, and acts as the inspector by calling the
 * model's `start` and `finish` directly. `ready` finds a seeded order by its site, `ask` requests
 * to leave and `end` tries to complete the work. The cases cover a passed check, waiting too long,
 * a check that leaves the sheet open, a failed check and an exempt engineer. Waiting is simulated
 * with `moveClock`, and the data is reset before each test.
 */
import { MINUTE } from '../../../src/lib/time'
import { beforeAll, beforeEach, expect, test } from 'vitest'
import {
  exitQualityInspection,
  phoneCallLog,
  qualityResult,
  searchphoneCallLog,
} from '../../../src/api/exitchecks'
import { workordercomplete } from '../../../src/api/workorders'
import { as } from '../../call'
import { moveClock } from '../../clock'
import { reset } from '../../scenarios'
import { playServer } from '../../testing'
import { orders, sites, stateName } from '../orders/model'
import { orderOf, workOrders, workOrdersOf } from '../workorders/model'
import { exitChecks, finish, start } from './model'

const engineer = as('13900000001')

beforeAll(() => playServer())
beforeEach(() => reset())

/** A seeded order that only needs its exit check, by the name of its site. */
function ready(networkName: string) {
  const { networkNo } = sites.find((one) => one.networkName === networkName)!
  const { orderCode } = orders.find((one) => one.networkNo === networkNo)!
  // Assumes that the site's first order has a work order, and uses the first one.
  const work = workOrdersOf(orderCode)[0]!
  const codes = { orderCode, workOrderCode: work.workOrderCode }
  // `check` is a function because the check is created only when the engineer asks; it must be
  // called after `ask`.
  return { codes, orderCode, work, check: () => exitChecks.get(orderCode)! }
}
const ask = (orderCode: string) => engineer(exitQualityInspection, { orderCode })
const end = (codes: { orderCode: string; workOrderCode: string }) => engineer(workordercomplete, codes)

test('who asks again finds the same check; once it is passed the order has ended', async () => {
  const { codes, orderCode, work, check } = ready('阳澄湖服务区东区')
  // Ending is refused even before any check was asked for, so the check can't be skipped.
  await expect(end(codes)).rejects.toThrow('离场质检')
  expect(await ask(orderCode)).toMatchObject({ triggerLeave: 1, leaveQualityState: '3', isFree: true })
  const { leaveQualityTriggerTime } = await engineer(qualityResult, { orderCode })
  moveClock(5 * MINUTE)
  expect(await ask(orderCode)).toMatchObject({ triggerLeave: 1 })
  // Five minutes later the trigger time is unchanged, which shows that the second request made no
  // new check. The start time stays empty until the inspector begins.
  expect(await engineer(qualityResult, { orderCode })).toMatchObject({
    leaveQualityTriggerTime,
    leaveQualityStartTime: '',
  })

  start(check())
  // A check that has merely begun isn't enough; it has to be finished.
  await expect(end(codes)).rejects.toThrow('离场质检')
  finish(check(), true, '')
  // Passing the check has ended the work by itself, as no successful call of `end` came before.
  expect(work).toMatchObject({ workStatus: 10 })
  expect(stateName(orderOf(work))).toBe('待反馈')
  // Another user without access to the order can't read its result.
  await expect(as('13900000005')(qualityResult, { orderCode })).rejects.toThrow('权限')
})

test('after half an hour without an inspector the engineer ends the order himself; a colleague has as long', async () => {
  const { codes, orderCode } = ready('金鸡湖月光码头')
  expect(await ask(orderCode)).toMatchObject({ leaveCheckType: '0', leaveQualityState: '1' })
  const log = { orderCode, phoneType: 'android', version: '1' }
  moveClock(20 * MINUTE)
  // Logs a phone call only; the handler stays the same until `feedbackFlag` is sent.
  await engineer(phoneCallLog, { ...log, feedbackFlag: false, telFlag: true })
  expect((await engineer(searchphoneCallLog, { orderCode }))!.telTime).toBeTruthy()
  const before = (await engineer(qualityResult, { orderCode })).currentHandler
  const next = await engineer(phoneCallLog, { ...log, feedbackFlag: true, telFlag: false })
  expect(next!.currentUser).not.toBe(before)
  // Now 40 minutes after the first request but only 20 after the change of handler, and the check
  // is still required: the wait counts from the change.
  moveClock(20 * MINUTE)
  expect(await ask(orderCode)).toMatchObject({ triggerLeave: 1 })
  // At 31 minutes with the new handler the half hour is over and the engineer may leave.
  moveClock(11 * MINUTE)
  expect(await ask(orderCode)).toEqual({ triggerLeave: 0 })
  await end(codes)
})

test('a check that was asked for with the log leaves the order open for the signed sheet', async () => {
  const { codes, orderCode, work, check } = ready('阳澄湖服务区东区')
  // Set by hand on the stored work order, before asking, so that the check is created for this
  // case.
  work.qualityInspection = true
  await ask(orderCode)
  start(check())
  finish(check(), true, '')
  // In the first test the same passed check led to status 10; here the work stays at 20 and the
  // engineer must complete it himself.
  expect(work.workStatus).toBe(20)
  expect(await ask(orderCode)).toEqual({ triggerLeave: 0 })
  await end(codes)
})

test('what was found wrong comes as an order of its own, for which the first one waits', async () => {
  const { orderCode, work, check } = ready('阳澄湖服务区东区')
  await ask(orderCode)
  start(check())
  finish(check(), false, '线缆外露')
  // After a failed check the result names the new work order, not the one that was checked.
  const { workOrderCode } = await engineer(qualityResult, { orderCode })
  const mending = workOrders.find((one) => one.workOrderCode === workOrderCode)!
  // The repair goes to the same engineer and is already open for him.
  expect(mending).toMatchObject({ operatorId: work.operatorId, workStatus: 20 })
  expect(orderOf(mending)).toMatchObject({ taskType: '2400', parentOrderCode: orderCode })
  expect(stateName(orderOf(work))).toBe('整改中')
})

test('an exempt engineer is free to go', async () => {
  const { codes, orderCode } = ready('虎丘婚纱城A座')
  // Another engineer than the one used in the other tests.
  const exempt = as('13900000012')
  expect(await exempt(exitQualityInspection, { orderCode })).toEqual({ triggerLeave: 0 })
  // It is his first order in this project, so the maker must accept it online.
  await expect(exempt(workordercomplete, codes)).rejects.toThrow('在线验收')
  // Lifts the other condition directly in the store, so that the last call shows completion
  // without any exit check.
  orders.get(orderCode)!.acceptOnline = false
  await exempt(workordercomplete, codes)
})
