/*
 * Plays an engineer's working day against the development server, through the API functions that
 * the app itself uses. Callers made by `as` act for one account each, and the state is reset
 * before each test, so that tests can change orders freely. A test of a single order usually takes
 * it from `morning`, signs in with `arrival`, and then reads and proves its steps. Refusals come
 * back as rejected promises, whose message is compared in part. Some tests also reach into the
 * server's own records, which works because it runs in the same process.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { exitQualityInspection, leaveVideoCheck } from '../../../src/api/exitchecks'
import { appointmentFail, orderOperateFlag } from '../../../src/api/orders'
import {
  getOrderTaskList,
  getSopList,
  notApplicableSopItem,
  readInitial,
  saveSopResult,
  trainingRecordInfo,
  trainingRecordSave,
} from '../../../src/api/sop'
import {
  queryEvaluationByOrderCode,
  subTaskList,
  workordercomplete,
  subOrderDetail,
  supplieraddAttend,
} from '../../../src/api/workorders'
import type { SignIn } from '../../../src/api/records/attendance'
import type { WorkOrderDetail, WorkOrderItem } from '../../../src/api/records/workOrder'
import {
  subOrderSignIn,
  addCustomWorkLog,
  orderCodeWorkLogList,
  signOut,
  signOutCheck,
  tOrderCodeWorkLogDetail,
} from '../../../src/api/attendance'
import { bindOrUnBindDevice, getAppBindDeviceList } from '../../../src/api/devices'
import { sayTime } from '../../../src/lib/day'
import { queryTodo } from '../../../src/api/workbench'
import { as } from '../../call'
import { moveClock } from '../../clock'
import { reset } from '../../scenarios'
import { playServer, turn } from '../../testing'
import { setVerdict } from '../../verdicts'
import { openSession, who } from '../../who'
import { details } from '../people/record'
import { storeFile } from '../files'
import { orders } from '../orders/model'

const engineer = as('13900000001')
/**
 * A function rather than a constant, because neither playServer nor reset has run when the module
 * loads. Looking the account up at each use gets the id that is valid in the current test.
 */
const me = () => who('13900000001')!.id

beforeAll(() => playServer())
beforeEach(() => reset())

/** The first orders of the day: one that can be finished, one far away, one with insurance, and one with a device. */
async function morning(): Promise<WorkOrderDetail[]> {
  // The page size of 4 ends the list right after today's visits, whose order is checked by a test
  // further down. The tests pick orders by position, so another sequence would give them the wrong
  // kind of order.
  const { list } = await engineer(subTaskList, { current: 1, pageSize: 4, sorter: 'desc' })
  return Promise.all(list.map(({ id, orderCode }) => engineer(subOrderDetail, { id, orderCode })))
}

/**
 * Each call yields a new attachCode, even though the bytes are the same. `prove` depends on that
 * when it is called for several steps, since a photo that belongs to one step is refused for
 * another.
 */
const picture = () => storeFile({ name: 'a.jpg', bytes: new Uint8Array([1]), owner: me() }).attachCode

/**
 * The defaults make a sign-in that the first order accepts; the same position is too far away for
 * the second. `more` is spread last, so a test can spoil or complete a single field and leave the
 * others valid.
 */
const arrival = (order: WorkOrderDetail, more: Partial<SignIn> = {}): SignIn => ({
  orderCode: order.orderCode,
  workOrderCode: order.workOrderCode,
  userId: me(),
  longitudeIn: 120.73859,
  latitudeIn: 31.27428,
  addressIdIn: '',
  addressIn: '江苏省苏州市吴中区',
  detailAddressIn: '江苏省苏州市吴中区星湖街',
  policyCreate: { engineerIds: [], workOrderCode: '', orderCode: '', engineers: [] },
  ascentState: 1,
  safetyPicture: 'a'.repeat(32),
  isOverage: -1,
  dataVersion: 1,
  ...more,
})

/**
 * Flattens the tasks into one list of steps. It asks the server on each call, so tests call it
 * again after a photo or a mark instead of looking at the steps they already hold.
 */
const steps = async ({ orderCode }: { orderCode: string }) =>
  (await engineer(getSopList, { taskNo: orderCode })).flatMap((task) => task.itemList)
/**
 * The default is evaluated per call, so leaving out attachCode stores a new picture each time.
 */
const prove = (itemId: string, attachCode = picture()) =>
  engineer(saveSopResult, { itemId, attachCode, aiQualityState: true })
const tasks = ({ orderCode, workOrderCode }: WorkOrderDetail) =>
  engineer(getOrderTaskList, { orderCode, workOrderCode, type: 1 })

test('an order goes from the first look to its end, and every screen follows', async () => {
  const [order] = await morning()
  expect(order).toMatchObject({ workOrderStateName: '待执行', isSign: 0, isTeamMember: 1, workStatus: 20 })
  // The photo itself is valid here. What is missing is the sign-in, which has to come before any
  // proof.
  await expect(prove((await steps(order!))[0]!.id)).rejects.toThrow('请先签到')

  await engineer(subOrderSignIn, arrival(order!))
  expect(await engineer(subOrderDetail, { id: order!.id })).toMatchObject({
    workOrderStateName: '执行中',
    isSign: 1,
    isSignOut: false,
  })
  expect(await engineer(signOutCheck, { workOrderCode: order!.workOrderCode })).toBe(true)
  expect(await tasks(order!)).toMatchObject({ speed: 0, haveSign: true })

  // Optional steps don't count towards the progress: proving the required ones alone brings speed
  // to 1 below. Holding back the last of them shows the state just before, where nine of ten give
  // 9 / 10 = 0.9.
  const required = (await steps(order!)).filter((step) => step.feedbackRequiredFlag === '1')
  for (const step of required.slice(0, -1)) await prove(step.id)
  expect((await tasks(order!)).speed).toBeCloseTo(0.9)
  const codes = { orderCode: order!.orderCode, workOrderCode: order!.workOrderCode }
  // Tried with one required step open, so the refusal comes from the missing photo and not from
  // the user, who leads this work order.
  await expect(engineer(workordercomplete, codes)).rejects.toThrow('必做任务')
  await prove(required.at(-1)!.id)
  expect(await tasks(order!)).toMatchObject({ speed: 1 })

  // signOutCheck answered true right after the arrival. By now the required steps are proven and 3
  // * 3,600,000 ms, or three hours, have passed, and it has to answer false.
  moveClock(3 * 3_600_000)
  expect(await engineer(signOutCheck, { workOrderCode: order!.workOrderCode })).toBe(false)
  const logId = await engineer(addCustomWorkLog, {
    workOrderCode: order!.workOrderCode,
    feedbackInfo: '[]',
    feedbackInfoNew: '{}',
    detailAddress: '星湖街218号',
    simplifyAddress: '星湖街',
    workLogStatus: '10',
    isTriggerOnlineQuality: false,
  })
  // The log must be written first, because signing out passes its id along.
  await engineer(signOut, {
    ...codes,
    logId,
    addressIdOut: '',
    addressOut: '',
    detailAddressOut: '',
    simplifyAddress: '',
  })
  expect((await tasks(order!)).haveSign).toBe(false)
  const logs = await engineer(orderCodeWorkLogList, { ...codes, pageNum: 1, pageSize: 3, demandNo: '' })
  // workProgress is a percentage while speed is a fraction, so 100 here agrees with the speed of 1
  // above.
  expect(logs.list).toMatchObject([{ id: logId, createUserName: '陆远航', workProgress: 100 }])

  expect(await engineer(exitQualityInspection, codes)).toEqual({ triggerLeave: 0 })
  expect(await engineer(leaveVideoCheck, { taskNo: order!.orderCode, projectNo: '' })).toEqual({
    success: false,
  })
  await engineer(workordercomplete, codes)
  const { list } = await engineer(subTaskList, { current: 1, pageSize: 50, disposeStateList: [1] })
  expect(list[0]).toMatchObject({ workOrderCode: order!.workOrderCode, workOrderStateName: '已完成' })
  // The answer is 1 as long as a finished work order of this order has no rating, so it has to
  // follow the completion.
  expect(await engineer(queryEvaluationByOrderCode, { orderCode: order!.orderCode })).toBe(1)
})

test('signing in is refused with the reason, and goes on once that is mended', async () => {
  const [near, far, insured, watched] = await morning()
  const come = (order: WorkOrderDetail | undefined, more?: Partial<SignIn>) =>
    engineer(subOrderSignIn, arrival(order!, more))

  // The insured period starts a second ago and lasts 86,400,000 ms, one day, from now, so it
  // surely contains the moment of the sign-in.
  const day = { policyStartTime: Date.now() - 1000, policyEndTime: Date.now() + 86_400_000 }
  const insure = (...engineers: SignIn['policyCreate']['engineers']) => ({
    engineerIds: [],
    workOrderCode: '',
    orderCode: '',
    engineers,
  })
  // A refused sign-in must leave no visit behind. The same order is therefore used for several
  // refusals in a row, each with a single thing wrong.
  await expect(come(near, { longitudeIn: undefined, latitudeIn: undefined })).rejects.toThrow('位置')
  await expect(come(near, { safetyPicture: '' })).rejects.toThrow('请上传集体照！')
  await expect(come(far)).rejects.toThrow('签到地址需在服务地址1公里范围内')
  // This is the server's own record, not a reply, so setting a field takes effect at once without
  // a call.
  const locked = orders.get(near!.orderCode)!
  locked.locked = true
  await expect(come(near)).rejects.toThrow('暂不具备进场条件')
  // Without unlocking it, the last refusal of this order at the end of the test would give the
  // lock as its reason instead of the customer's cancellation.
  locked.locked = false

  await expect(come(insured)).rejects.toThrow('请选择被保人员')
  // Both entries have the same type and period and differ in the engineer alone. So the next
  // refusal can only be due to the person from outside the provider.
  const [mine, strangers] = [me(), who('13900000005')!.id].map((engineerId) => ({
    engineerId,
    policyType: 1,
    ...day,
  }))
  // One unsuitable person makes the whole sign-in fail, even though the engineer himself is on the
  // list. The next call sends him alone and passes.
  await expect(come(insured, { policyCreate: insure(mine!, strangers!) })).rejects.toThrow('本单位')
  await come(insured, { policyCreate: insure(mine!) })
  expect((await engineer(subOrderDetail, { id: insured!.id })).policyList).toMatchObject([
    { id: me(), policyStatus: '1' },
  ])

  await expect(come(watched)).rejects.toThrow('请先绑定观澄设备')
  const [, device] = await engineer(getAppBindDeviceList, { supplierName: '', keyword: '' })
  // The device is bound to the order through taskNo, which takes the orderCode here. The sign-in
  // that failed before then passes with unchanged data.
  await engineer(bindOrUnBindDevice, { ...device!, taskNo: watched!.orderCode, bindState: true })
  await come(watched)

  await engineer(appointmentFail, {
    orderCode: near!.orderCode,
    problemType: '用户取消',
    problemDetails: '',
    nextAppointmentTime: null,
  })
  // The feedback closes the order for further operations, and the sign-in after it is refused
  // although position and picture are valid.
  expect(await engineer(orderOperateFlag, { orderCode: near!.orderCode })).toBe(false)
  await expect(come(near)).rejects.toThrow('已反馈用户取消')
})

test('a photo is bound to one step once, however often it is sent', async () => {
  const [order] = await morning()
  await engineer(subOrderSignIn, arrival(order!))
  const [first, second] = await steps(order!)
  const attachCode = picture()
  const { token } = openSession(who('13900000001')!)
  // A plain fetch lets the test choose the request-id and read the raw status, where 0 is success
  // and 1 a refusal.
  const send = (itemId: string, requestId: string) =>
    fetch(saveSopResult.address, {
      method: 'POST',
      headers: { token, 'request-id': requestId, 'content-type': 'application/json' },
      body: JSON.stringify({ itemId, attachCode, aiQualityState: true }),
    }).then((reply) => reply.json() as Promise<{ status: number; data: { id: string } }>)

  const answer = await send(first!.id, 'photo-1')
  expect(answer.status).toBe(0)
  // The same request-id gets the first answer again, marked with `repeats`.
  expect(await send(first!.id, 'photo-1')).toEqual({ ...answer, repeats: 'photo-1' })
  // With a new request-id the server can't recognise the request, but the same step and photo
  // still lead to the existing record and its id.
  expect((await send(first!.id, 'photo-1 after a reinstall')).data.id).toBe(answer.data.id)
  expect((await send(second!.id, 'photo-2')).status).toBe(1)
  // Four requests have left one photo on the first of eleven steps and none on the other ten.
  expect((await steps(order!)).map((step) => step.fileList.length)).toEqual([1, ...Array(10).fill(0)])
  await expect(prove(first!.id, 'b'.repeat(32))).rejects.toThrow('照片文件不存在')
})

test('a checked photo says what is wrong with it until it is taken again', async () => {
  const [order] = await morning()
  await engineer(subOrderSignIn, arrival(order!))
  const [step] = await steps(order!)
  // The verdict is set before the photo is sent, so that the check of this photo will use it.
  setVerdict('photo', 'retake')
  const { id } = await prove(step!.id)
  expect((await steps(order!))[0]!.fileList).toMatchObject([
    { initialResult: 0, retakeNum: 0, questionType: '' },
  ])
  // The result isn't there at once: initialResult is 0 right after sending and becomes 2 when the
  // clock has moved on by 5000 ms.
  moveClock(5000)
  expect((await steps(order!))[0]!.fileList).toMatchObject([
    { initialResult: 2, retakeNum: 1, questionType: '画面不清晰' },
  ])
  expect(await tasks(order!)).toMatchObject({ retakeNum: 1, retakeList: [id] })
  await engineer(readInitial, { idList: [id] })
  // Reading the notice takes it out of the count for the order, from 1 to 0. The photo keeps its
  // own retakeNum of 1, so the step still shows that it must be taken again.
  expect((await tasks(order!)).retakeNum).toBe(0)
  expect((await steps(order!))[0]!.fileList[0]!.retakeNum).toBe(1)
})

test('a step that a site does not have needs no photo', async () => {
  const [order] = await morning()
  await engineer(subOrderSignIn, arrival(order!))
  const all = await steps(order!)
  // Takes the first step with each flag, '1' for required and '0' for optional, in the order of
  // the destructuring.
  const [needed, optional] = ['1', '0'].map((flag) => all.find((step) => step.feedbackRequiredFlag === flag)!)
  const mark = (itemId: string, notApplicableReason: string, notApplicableRemark = '') =>
    engineer(notApplicableSopItem, {
      itemId,
      notApplicableFlag: '1',
      notApplicableReason,
      notApplicableRemark,
    })

  // The optional step gets a photo first, so that the empty fileList further down proves that
  // marking removes it.
  await prove(optional!.id)
  await expect(mark(needed!.id, '其他', '没有')).rejects.toThrow('必做')
  // The reason 其他 needs a remark, and a single blank doesn't count as one. The fixed reason in the
  // next call passes without any.
  await expect(mark(optional!.id, '其他', ' ')).rejects.toThrow('补充说明')
  await mark(optional!.id, '现场不涉及该作业内容')
  const marked = (await steps(order!)).find((step) => step.id === optional!.id)!
  expect(marked).toMatchObject({ notApplicableFlag: '1', notApplicableUserName: '陆远航', fileList: [] })
  await expect(prove(optional!.id)).rejects.toThrow('无此项内容')
  // Flag '0' withdraws the mark, after which the step accepts photos again.
  await engineer(notApplicableSopItem, { itemId: optional!.id, notApplicableFlag: '0' })
  await prove(optional!.id)
})

test('who does not belong to an order neither sees nor changes it', async () => {
  const [order] = await morning()
  await engineer(subOrderSignIn, arrival(order!))
  const [step] = await steps(order!)
  const stranger = as('13900000005')
  const codes = { orderCode: order!.orderCode, workOrderCode: order!.workOrderCode }
  // Filtering by somebody else's id narrows the stranger's own list and doesn't open that
  // person's, so the total is 0.
  expect((await stranger(subTaskList, { current: 1, pageSize: 50, operatorId: me() })).total).toBe(0)
  await expect(stranger(subOrderDetail, { id: order!.id })).rejects.toThrow()
  await expect(stranger(getSopList, { taskNo: order!.orderCode })).rejects.toThrow()
  await expect(
    stranger(saveSopResult, { itemId: step!.id, attachCode: picture(), aiQualityState: true }),
  ).rejects.toThrow()
  // Without an invitation nobody can join the team.
  const body = new URLSearchParams({ name: '甲', phone: '13900000005', idCard: '320500199201010006' })
  // Sends the form without a token, as a visitor of the page would. `body` is shared, so the phone
  // number set later applies to the joins after it.
  const join = (url: string) => fetch(url, { method: 'POST', body })
  // The work order's code is no substitute for the invitation, although it is a real code.
  expect((await join(`/wx/join?invite=${order!.workOrderCode}`)).status).toBe(404)
  expect((await join('/wx/join')).status).toBe(404)
  await expect(stranger(subOrderDetail, { id: order!.id })).rejects.toThrow()
  expect((await join(order!.inviteUrl)).status).toBe(200)
  expect(await stranger(subOrderDetail, { id: order!.id })).toMatchObject({ isTeamMember: 1 })
  // The team consists of the people whom the page offers; a member who has joined by an invitation stays.
  const team = (...ids: string[]) =>
    engineer(supplieraddAttend, {
      workOrder: order!.workOrderCode,
      attendList: ids.map((attendId) => ({ attendId })),
    } as never)
  const [joined, other] = [who('13900000005')!.id, who('13900000003')!.id]
  // Of these two, the one who has joined by invitation may stay, so the refusal is due to the
  // other. The next call replaces him by a colleague and passes.
  await expect(team(joined, other)).rejects.toThrow('本单位')
  await team(joined, who('13900000011')!.id)
  // Whoever has the invitation can type any data, so those of a known person don't change.
  body.set('phone', '13900000003')
  // After somebody has left the team, the invitation that he knows is no longer valid.
  expect((await join(order!.inviteUrl)).status).toBe(404)
  // `order` still holds the link from the morning. A fresh detail carries the new invitation.
  const { inviteUrl } = await engineer(subOrderDetail, { id: order!.id })
  expect((await join(inviteUrl)).status).toBe(200)
  expect(details.get(other)?.idCard).toBe('')
  // An assistant always writes his own log, whatever the request contains.
  const log = (account: string, more: object = {}) =>
    as(account)(addCustomWorkLog, {
      workOrderCode: order!.workOrderCode,
      feedbackInfo: JSON.stringify([{ title: account }]),
      feedbackInfoNew: '{}',
      detailAddress: '',
      simplifyAddress: '',
      workLogStatus: '0',
      isTriggerOnlineQuality: false,
      ...more,
    })
  const id = await log('13900000001')
  // The assistant passes the id of the leading engineer's log and must get a different one back;
  // the next check shows that the original text is untouched.
  expect(await log('13900000011', { id })).not.toBe(id)
  expect(await engineer(tOrderCodeWorkLogDetail, { id })).toMatchObject({
    feedbackInfo: '[{"title":"13900000001"}]',
  })
  // Neither assistants nor administrators can end the leading engineer's work order.
  await expect(as('13900000011')(workordercomplete, codes)).rejects.toThrow('只有执行人')
  // An administrator may open the detail without belonging to the team, hence 0 and no refusal.
  expect(await as('13900000000')(subOrderDetail, { id: order!.id })).toMatchObject({ isTeamMember: 0 })
})

test('counts are those of the lists, and pages join without a gap', async () => {
  const { mobileEjectVO: counts } = await engineer(queryTodo, { roleCode: '', accountNo: '' })
  // Compares `total`, not the rows, so the page size doesn't limit the count.
  const total = async (state: number) =>
    (await engineer(subTaskList, { current: 1, pageSize: 10, firstBizIds: [20], disposeStateList: [state] }))
      .total
  expect([counts.waitAppointment, counts.waitExecuteCount, counts.executeCount]).toEqual([
    await total(4),
    await total(2),
    await total(3),
  ])
  const rows: WorkOrderItem[] = []
  // Starts at 1 so that the loop runs at least once; after that it holds the server's total. An
  // empty page sets it to 0, which ends the loop instead of asking for further pages forever.
  let all = 1
  for (let current = 1; rows.length < all; current++) {
    const { list, total } = await engineer(subTaskList, { current, pageSize: 10, sorter: 'asc' })
    rows.push(...list)
    all = list.length ? Number(total) : 0
  }
  // With ten rows a page, more than 40 rows need at least five pages, so the joins between pages
  // are really tested.
  expect(rows.length).toBeGreaterThan(40)
  // A row that appeared on two pages would make the set smaller than the total.
  expect(new Set(rows.map((row) => row.id)).size).toBe(all)
  const late = (prescription: 0 | 1) => engineer(subTaskList, { current: 1, pageSize: 50, prescription })
  expect((await late(0)).list.every((row) => row.overFlag && row.disposeState !== 1)).toBe(true)
  // The two values of prescription must split the late rows: none missing, none in both.
  expect((await late(0)).total + (await late(1)).total).toBe(rows.filter((row) => row.overFlag).length)
})

test("today's visits stand first, in the order of the day, whatever was sent out since", async () => {
  const first = async () =>
    (await engineer(subTaskList, { current: 1, pageSize: 10, sorter: 'desc' })).list.map(
      ({ confirmVisitTime }) => confirmVisitTime && sayTime(confirmVisitTime),
    )
  const today = ['今天 09:00', '今天 11:00', '今天 13:00', '今天 15:00']
  expect((await first()).slice(0, 4)).toEqual(today)
  // Adds an order without an agreed visit after the list was first read. It must not push any of
  // the four visits from their places.
  await turn('order', { site: '松涛图书馆新馆', appointed: false })
  expect((await first()).slice(0, 4)).toEqual(today)
})

test('who has watched the briefing to its end has watched it', async () => {
  const [order] = await morning()
  const about = { taskNo: order!.workOrderCode, engineerId: me() }
  expect(await engineer(trainingRecordInfo, about)).toBeNull()
  await engineer(trainingRecordSave, { ...about, playTime: 26.4, playFinish: '1' })
  // The second save is a replay from the start: playTime falls from 26.4 to 3, but an earlier '1'
  // in playFinish must survive the '0'.
  await engineer(trainingRecordSave, { ...about, playTime: 3, playFinish: '0' })
  expect(await engineer(trainingRecordInfo, about)).toEqual({ playTime: 3, playFinish: '1' })
})
