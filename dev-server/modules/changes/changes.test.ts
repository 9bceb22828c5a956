/*
 * Plays two changes of an order's price from start to end against the dev server, one asked for by
 * an engineer and one made by the maker. API calls run as one of three accounts, while the maker's
 * decisions run as scenario steps. Prices and messages are read straight from the server's store
 * and compared with what was there before, as both tests work on the same seeded data.
 */
import { expect, test } from 'vitest'
import {
  procjectChangeApply,
  procjectChangeCheck,
  procjectChangeDetail,
  procjectChangeNum,
  procjectChangeQuery,
  procjectChangeUpload,
  supplierConfirm,
} from '../../../src/api/changes'
import { APPROVAL, type ChangeCheck } from '../../../src/api/records/change'
import { SCENE } from '../../../src/api/records/notice'
import { TASK } from '../../../src/api/records/order'
import { ORDER } from '../../../src/api/records/states'
import { as } from '../../call'
import { playServer, turn } from '../../testing'
import { who } from '../../who'
import { storeFile } from '../files'
import { messages } from '../notices/messages'
import { orders } from '../orders/model'
import { workOrders } from '../workorders/model'

await playServer()
const [admin, engineer, regional] = ['13900000000', '13900000001', '13900000002'].map((phone) => as(phone))
/**
 * The maker has no account here: his decisions go in as named steps with the record they concern,
 * and `more` holds what he chose.
 */
const decide = (step: string, record: string, more: object) => turn('step', { step, record, ...more })

test('an application goes by the provider to the maker, comes back, and changes the price once it is agreed', async () => {
  // This is the stored order itself, so later changes of its `dispatchCost` show here without
  // another lookup.
  const order = orders.get(
    workOrders.find(
      (work) =>
        work.operatorId === who('13900000001')!.id &&
        orders.get(work.orderCode)!.orderStatus === ORDER.working &&
        orders.get(work.orderCode)!.taskType !== TASK.project,
    )!.orderCode,
  )!
  const cost = order.dispatchCost
  const wanted = { attachCodes: '', changeContent: '加 6 米线管', changeRemark: '实施方案', costMoney: '80' }
  const changeNo = (await engineer!(procjectChangeApply, {
    ...wanted,
    applyType: 0,
    changeOrderNo: order.orderCode,
    changeIncomeNo: '',
  })) as string
  const told = (phone: string) =>
    messages.filter(({ userId, extCode }) => extCode === changeNo && userId === who(phone)!.id)
  // A matching array must have the same length, so this also proves that the administrator got one
  // message and no second.
  expect(told('13900000000')).toMatchObject([{ scene: SCENE.changeToCheck }])
  const check = (more: Partial<ChangeCheck>) => ({
    ...wanted,
    changeNo,
    changeIncomeNo: changeNo,
    changeOrderNo: order.orderCode,
    state: 1 as const,
    ...more,
  })
  // The step doesn't reject here but answers with a message: the provider hasn't checked the
  // application yet.
  expect(await decide('decideAmount', changeNo, { way: 'accept' })).toMatchObject({
    message: expect.stringContaining('不适用'),
  })
  await expect(engineer!(procjectChangeCheck, check({}))).rejects.toThrow('管理员')
  await expect(admin!(procjectChangeCheck, check({ costMoney: '-' }))).rejects.toThrow('金额')
  const { pending } = await admin!(procjectChangeNum)
  await admin!(procjectChangeCheck, check({ costMoney: '60' }))
  expect((await admin!(procjectChangeNum)).pending).toBe(pending - 1)
  // The third account may check as well, as it does below; it is refused here because the
  // application is already with the maker.
  await expect(regional!(procjectChangeCheck, check({}))).rejects.toThrow('审核中')

  await decide('decideAmount', changeNo, { way: 'return', words: '按米计价', confirmed: 50 })
  expect(await engineer!(procjectChangeDetail, { changeNo })).toMatchObject({
    changeStateName: '待审核',
    returnReason: '按米计价',
    confirmedAmount: 50,
  })
  expect(order.dispatchCost).toBe(cost)
  await regional!(procjectChangeCheck, check({ costMoney: '50' }))
  await decide('decideAmount', changeNo, { way: 'accept' })
  // The 50 of the last check counts, not the 80 asked for or the 60 of the first check.
  expect(order.dispatchCost).toBe(cost + 50)
  expect(
    told('13900000001')
      .map(({ content }) => content)
      .at(-1),
  ).toContain('已通过')
})

test("the maker's change counts once the provider has agreed, a large one once it is proved", async () => {
  const order = orders.find(
    (one) => one.supplierId === who('13900000000')!.supplierId && one.orderStatus === ORDER.working,
  )!
  const cost = order.dispatchCost
  const changeNo = (await decide('giveChange', order.orderCode, { by: 6000 })) as unknown as string
  // Loads the list anew on each call, because opening the detail in between changes `readState`.
  const rows = async () =>
    (
      await admin!(procjectChangeQuery, {
        queryType: 0,
        searchType: 0,
        columnName: 'changeState',
        pageNum: 1,
        pageSize: 50,
      })
    ).list
  expect((await rows()).find((one) => one.changeIncomeNo === changeNo)).toMatchObject({ readState: 0 })
  await expect(regional!(procjectChangeDetail, { changeNo })).rejects.toThrow('无权')
  await admin!(procjectChangeDetail, { changeNo })
  expect((await rows()).find((one) => one.changeIncomeNo === changeNo)).toMatchObject({ readState: 1 })

  // 6000 is large enough to need proof, so this consent only moves the change on. The second call
  // is refused because the change is no longer open.
  await admin!(supplierConfirm, { changeNo, supplierApproval: '1', reason: '' })
  await expect(admin!(supplierConfirm, { changeNo, supplierApproval: '1', reason: '' })).rejects.toThrow(
    '已确认',
  )
  expect(order.dispatchCost).toBe(cost)
  const given = { name: '现场.png', bytes: new Uint8Array([1]) }
  // Same picture, different owners: a file is accepted as proof if the user who sends it has
  // stored it.
  const strange = storeFile({ ...given, owner: who('13900000001')!.id }).attachCode
  const own = storeFile({ ...given, owner: who('13900000000')!.id }).attachCode
  const send = (fileIdList: string[]) =>
    admin!(procjectChangeUpload, { changeNo, facilitatorName: '', fileIdList })
  await expect(send([strange])).rejects.toThrow('图片不存在')
  await send([own])
  expect(await admin!(procjectChangeDetail, { changeNo })).toMatchObject({
    supplierApproval: APPROVAL.proved,
  })
  await decide('judgeChange', changeNo, { way: 'approve' })
  expect(order.dispatchCost).toBe(cost + 6000)
})
