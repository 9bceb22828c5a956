/*
 * Checks the classic steps from the endpoints' side, on orders that the seed has created. The
 * first test takes one engineer through reading, work and self-check on an untouched order, and
 * compares progress, saved content and feedback on the way. Its parts build on each other, so
 * their order matters. The second test uses the finished order to check the refusals.
 */
import { expect, it } from 'vitest'
import {
  getConfigTask,
  getProgress,
  taskRead,
  taskSave,
  getOrderConfig,
  getOrderFeedback,
  getOrderTaskList,
} from '../../../../src/api/sop'
import { KIND } from '../../../../src/api/records/sop'
import { encodeStep } from '../../../../src/lib/stepCodec'
import { as } from '../../../call'
import { playServer } from '../../../testing'
import { orders, siteOf } from '../../orders/model'
import { workOrdersOf } from '../../workorders/model'
import { photo } from '../samples'

await playServer()
const engineer = as('13900000001')

/** The codes of the seeded order at a site. */
function codesAt(name: string) {
  // The names must match those in the seed, which gives each of its sites one order with classic
  // steps.
  const { orderCode } = orders.find((order) => siteOf(order).networkName === name)!
  return { orderCode, workOrderCode: workOrdersOf(orderCode)[0]!.workOrderCode }
}

it('keeps what is saved of a step, tells how far the work is, and shows what was handed in', async () => {
  const codes = codesAt('石湖水务泵站')
  const { templateTasks } = await engineer(getOrderConfig, codes)
  const [reading, work, check] = templateTasks
  const of = (task = work!) => ({ ...codes, taskId: task.id })
  // Type 1 submits the step, type 0 only keeps the entries. The codes travel inside the encoded
  // text, where the server looks for them.
  const save = (task: typeof work, feedbackOperateType: 0 | 1, more: object) =>
    engineer(taskSave, {
      encryptJson: encodeStep({ ...codes, templateTaskId: task!.id, feedbackOperateType, ...more }),
    })
  const speed = () => engineer(getProgress, codes)
  expect(await speed()).toBe(0)

  const read = (item: { readTypeId: string }) =>
    engineer(taskRead, { ...codes, templateTaskId: reading!.id, readTypeId: item.readTypeId })
  await read(reading!.readType![0]!)
  // One of three texts is read, so submitting has to fail. The loop below reads that first text
  // again, which must do no harm.
  await expect(save(reading, 1, { readTime: 10 })).rejects.toThrow('请全部阅读完后继续')
  for (const item of reading!.readType!) await read(item)
  await save(reading, 1, { readTime: 10 })
  // The plan counts 17 parts: 4 for reading, 5 for work, 5 for the check and 3 for improvements.
  // The finished reading gives 4 of 17, or 23 per cent.
  const before = await speed()
  expect(before).toBeGreaterThan(0)

  const { implementType } = await engineer(getConfigTask, of())
  const [words, photos] = implementType![0]!.implementTypeDetailDTOList
  const code = photo('', '旧设备', '泵站')
  // Quotes, an ampersand and an emoji must survive the encoding and decoding unchanged.
  Object.assign(words!, { value: '网口松动 & "重插"，已恢复😀' })
  Object.assign(photos!, { fileList: [{ uid: code, url: '' }] })
  await save(work, 0, { implementTypeFeedbackDetailDTOList: implementType })
  // Two filled fields of the work step make it 6 of 17 parts, or 35 per cent, though nothing of
  // that step is submitted.
  expect(await speed()).toBeGreaterThan(before)
  const kept = (await engineer(getConfigTask, of())).implementType![0]!.implementTypeDetailDTOList
  // For a photo field the value is made from the file codes; with a single photo it is just that
  // code.
  expect(kept.map(({ value }) => value)).toEqual(['网口松动 & "重插"，已恢复😀', code])
  expect(kept[1]!.fileList![0]!.url).toContain(code)

  // The step is saved, but not submitted.
  expect((await engineer(getOrderFeedback, codes))[0]!.implementTypeFeedbackDTOList).toEqual([])
  await save(work, 1, { implementTypeFeedbackDetailDTOList: implementType })
  await save(check, 1, {
    checkTypeFeedbackDetailDTOList: check!.checkType!.checkTypeDetailDTOList.map((row, index) => ({
      optionExplain: row.optionExplain,
      optionStatus: index === 0,
    })),
  })
  const [told] = await engineer(getOrderFeedback, codes)
  // Feedback lists the three texts one by one, not the reading step as a single entry.
  expect(told!.readTypeFeedbackDTOList).toHaveLength(3)
  expect(told!.implementTypeFeedbackDTOList![0]!.implementTypeFeedbackDetailDTOList).toHaveLength(2)
  const rows = told!.checkTypeFeedbackDTOList![0]!.checkTypeFeedbackDetailDTOList!
  expect(rows.map(({ optionStatus }) => optionStatus)).toEqual([true, false, false, false])
  const tasks = await engineer(getOrderTaskList, codes)
  const card = tasks.itemList.find(({ taskType }) => taskType === KIND.template)!
  expect(card.classicSteps!.map(({ finish }) => finish)).toEqual([true, true, true, false])
  // It is the order's only required task.
  expect(tasks.speed).toBeCloseTo((await speed()) / 100)
})

it('refuses strangers, what cannot be read, and changes after the end', async () => {
  // The seed has filled in all four steps here and ended the work order.
  const codes = codesAt('胥江文化馆')
  const stranger = as('13900000005')
  await expect(stranger(getOrderFeedback, codes)).rejects.toThrow('没有查看')
  await expect(engineer(taskSave, { encryptJson: '!' })).rejects.toThrow('无法读取')
  const [task] = (await engineer(getOrderConfig, codes)).templateTasks
  const reading = { ...codes, templateTaskId: task!.id, readTypeId: 'r1' }
  // "r1" is a text of this step, so only the state of the work order can be the reason for the
  // refusal.
  await expect(engineer(taskRead, reading)).rejects.toThrow('工单已完成')
})
