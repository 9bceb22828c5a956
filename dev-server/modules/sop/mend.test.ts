/*
 * Checks which steps must be done again after a rejection, from the handlers down to the state of
 * the orders. atWork prepares an order with a signed-in engineer and a photo for each required
 * step; the tests then reject it in the two possible ways, with a separate order or within the
 * same one. They read the new steps through the app's own requests.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { getSopList, rectifyExplain, saveSopResult } from '../../../src/api/sop'
import { as } from '../../call'
import { reset } from '../../scenarios'
import { newCode } from '../../store'
import { playServer } from '../../testing'
import { who } from '../../who'
import { signIn } from '../attendance/sign'
import { madeFile } from '../files'
import { stateName, type Order } from '../orders/model'
import { complete, feedBack, returnAcceptance } from '../workorders/life'
import { orderOf } from '../workorders/model'
import { atShop, sendOut } from '../workorders/seed'
import { sendBack } from '.'
import { addResult, markNotApplicable, stepsOf, type Verdict } from './model'

beforeAll(() => playServer())
beforeEach(() => reset())

const engineer = () => who('13900000001')!
/**
 * Any result above 1 counts as refused when the steps to repeat are chosen.
 */
const bad: Verdict = { result: 2, questionType: '', questionDes: '照片模糊', handleInformation: '请重新拍摄' }
const good: Verdict = { ...bad, result: 1 }
/**
 * A new code each time, because a file can belong to only one step. The prefix `video_cover_`
 * makes it a film.
 */
const photo = (before = '') =>
  madeFile('photo.jpg', { svg: '' }, { attachCode: before + newCode() }).attachCode

/** An order in progress at a shop, with a photo for each step that requires one. */
function atWork(verdicts: Verdict[] = []) {
  // With checksPhotos, addResult asks for a verdict; otherwise it would store null and no photo
  // could fail.
  const work = sendOut(
    { ...atShop(engineer(), 0), checksPhotos: true, signInRange: null },
    engineer(),
    [],
    Date.now(),
  )
  // Must come before the photos, which are refused while the order still waits for its first
  // visit.
  signIn(work, engineer(), {} as never)
  const items = stepsOf(work.orderCode).flatMap((task) => task.items)
  const needed = items.filter((item) => item.required)
  // Verdicts go to the required steps in order and the rest pass: [good, bad] fails only the
  // second.
  needed.forEach((item, index) => addResult(item.id, photo(), engineer().id, () => verdicts[index] ?? good))
  return { work, order: orderOf(work), items, needed }
}

const asked = async ({ orderCode: taskNo }: Order, feedbackType: string) =>
  (await as('13900000001')(getSopList, { taskNo, feedbackType })).flatMap(({ itemList }) => itemList)

test('a failed check raises an order of what the photo check refused, for which the first one waits', async () => {
  // No wait for the check time is needed, since sendBack reads the stored verdict directly.
  const { work, order, needed } = atWork([good, bad])
  const { order: mending, work: second } = sendBack(order, '线缆外露', engineer().id)
  complete(work)
  expect(stateName(order)).toBe('整改中')

  // The good photos bring back nothing, so only the failed step is expected.
  const [step, ...more] = await asked(mending, '3')
  expect([step!.itemName, more]).toEqual([needed[1]!.name, []])
  const told = await as('13900000001')(rectifyExplain, { itemId: step!.id })
  expect(told.opinion).toBe('线缆外露\n照片模糊。请重新拍摄')
  expect(told.picList.map(({ isRectify }) => isRectify)).toEqual([true])
  expect((await asked(mending, '')).map(({ itemName }) => itemName)).toEqual([step!.itemName, '项目验收单'])

  // The second visit can't be completed until the rectification step has a new photo.
  signIn(second!, engineer(), {} as never)
  expect(() => complete(second!)).toThrow('整改项')
  await as('13900000001')(saveSopResult, { itemId: step!.id, attachCode: photo(), aiQualityState: true })
  complete(second!)
  expect([order, mending].map(stateName)).toEqual(['待反馈', '待反馈'])
})

test('a returned order brings back the newest photo, film and mark, and none of them twice', async () => {
  // All photos pass, so the newest photo, film and mark are chosen instead.
  const { work, order, items, needed } = atWork()
  const both = items.find(({ evidence }) => evidence === '3')!
  addResult(both.id, photo('video_cover_'), engineer().id, () => good)
  // Only a step that isn't required can be marked as not needed.
  const absent = items.find((item) => !item.required && item !== both)!
  markNotApplicable(absent.id, '现场不涉及该作业内容', '', '王磊')
  complete(work)
  const giveBack = async () => {
    feedBack(order)
    returnAcceptance(order, '请补拍')
    return (await asked(order, '3')).map(({ itemName }) => itemName)
  }
  // Photos taken in the same millisecond are ordered by id, so the last one added counts as the
  // newest.
  const first = [needed.at(-1)!.name, both.name, absent.name]
  expect(await giveBack()).toEqual(first)
  // The second return finds the film, the mark and the last photo already used, so it adds only
  // the photo before that. The earlier steps remain in the list.
  expect(await giveBack()).toEqual([...first, needed.at(-2)!.name])
})
