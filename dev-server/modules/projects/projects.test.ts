/*
 * Plays the projects against the server of `playServer`, through the functions that the app itself
 * calls, with the maker's side taken by the steps of the scenarios. The data are reset before each
 * test, so the tests don't depend on each other's order. The first two use a store that exists
 * after the reset: they sign in with insurance and let its team grow. The next two create a
 * project, and lead it through its states or let two people work on one task. The last one finds
 * the records of another existing store by its order.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { orderCodeWorkLogList } from '../../../src/api/attendance'
import { getServiceTaskList, quoteItemList, serviceTaskEdit } from '../../../src/api/goods'
import { getfilePark } from '../../../src/api/orders'
import { addTempAttend } from '../../../src/api/people'
import {
  acceptFpm,
  childProjectFpmOffer,
  childProjectSignFor,
  getNetworkDetail,
  getPicResultList,
  getTaskByNetwork,
  getTaskOrderDetail,
  networkSignIn,
  networkSignOut,
  operateOrderPark,
  policySelectPark,
  addCustomWorkLogChainPark,
} from '../../../src/api/projects'
import { FORM } from '../../../src/api/records/form'
import { FLOW, TASK_STATE, type TaskDetail } from '../../../src/api/records/project'
import { getEngineerTeamPage, supplieraddAttend } from '../../../src/api/workorders'
import { as } from '../../call'
import { now } from '../../clock'
import { allSteps, reset } from '../../scenarios'
import { playServer } from '../../testing'
import { who } from '../../who'
import { messages } from '../notices/messages'
import { visitsOf } from '../attendance/records'
import { policies } from '../insurance/policies'
import { join } from './life'
import { childProjects, type Group } from './model'

const engineer = as('13900000001')

beforeAll(() => playServer())
beforeEach(() => reset())

const store = () => childProjects.get('WD7300')!
const team = async (keyword = '') =>
  engineer(policySelectPark, { orderCode: store().taskNo, supplierId: '', keyword })

function signIn(by: typeof engineer, ...accounts: string[]) {
  const { networkNo, taskNo } = store()
  // `setHours` answers the time in milliseconds. Cover lasts from midnight until 86,399 seconds
  // later, 23:59:59 on the same day.
  const midnight = new Date(now()).setHours(0, 0, 0, 0)
  const engineers = accounts.map((account) => ({
    engineerId: who(account)!.id,
    policyType: 1,
    policyStartTime: midnight,
    policyEndTime: midnight + 86_399_000,
  }))
  const engineerIds = engineers.map(({ engineerId }) => engineerId)
  return by(networkSignIn, {
    networkNo,
    userId: '',
    signInTime: '',
    addressIdIn: '',
    addressIn: '',
    detailAddressIn: '观前街',
    policyCreate: { workOrderCode: networkNo, orderCode: taskNo, engineerIds, engineers },
  })
}

test('whoever signs in at a store insures those of the team who are not in cover, once', async () => {
  const before = policies.size
  // Three calls are refused: without insured people, with somebody outside the team, and by a
  // person who may not see the store. None of them may leave a policy, since the count below
  // allows for one only.
  await expect(signIn(engineer)).rejects.toThrow('请选择被保人')
  await expect(signIn(engineer, '13900000001', '200105')).rejects.toThrow('团队成员')
  await expect(signIn(as('13900000005'), '13900000005')).rejects.toThrow('没有查看')
  await signIn(engineer, '13900000001', '13900000011')
  // The second sign-in of the same person is accepted, but adds neither a policy nor a visit.
  await signIn(engineer, '13900000001')
  expect(policies.size).toBe(before + 1)
  expect(visitsOf(store().networkNo)).toHaveLength(1)
  expect((await team('陆远航'))[0]).toMatchObject({ isSign: 1, policyStatus: '1' })
})

test('who is named or entered for a store joins its team, and nobody leaves it so', async () => {
  const orderCode = store().taskNo
  const before = (await team()).length
  await engineer(supplieraddAttend, {
    workOrder: orderCode,
    chainParkFlag: '1',
    attendList: [{ attendId: who('200105')!.id, attendName: '' }],
  })
  const given = { name: '顾南星', phone: '13900002301', idCard: '11010519491231002X' }
  await engineer(addTempAttend, { ...given, orderCode, addType: '2' } as never)
  expect(await team()).toHaveLength(before + 2)
  expect(await team('顾南星')).toMatchObject([{ isTempStr: '1' }])

  // The phone sends the whole team, which may contain members of another provider who have joined by an invitation.
  join(store(), who('13900000005')!.id)
  // The list is read with 500 rows to a page, so that it contains the whole team, and is sent back
  // unchanged. The count rises only by the one who has joined: nobody is entered twice, and nobody
  // is dropped.
  const codes = { orderCode, workOrderCode: store().networkNo }
  const { list: attendList } = await engineer(getEngineerTeamPage, { pageNum: 1, pageSize: 500, ...codes })
  await engineer(supplieraddAttend, { workOrder: orderCode, chainParkFlag: '1', attendList })
  expect(await team()).toHaveLength(before + 3)
})

// ---- From the maker's offer to his acceptance ----

const admin = as('13900000000')
const helper = as('13900000011')
/**
 * Runs a step of the scenarios by its name; the tests use it for what the maker does, such as
 * offering, interviewing and accepting.
 */
const step = (name: string, id: string, more: object = {}) =>
  allSteps()
    .get(name)!
    .run(id, more as never)
type New = { networkNo: string; taskNo: string }
const newProject = (more: object = {}) => step('newProject', 'XM260041', more) as New

type Answer = (item: Group['rightTaskItem'][number]) => unknown
const photo = { attachCode: 'c'.repeat(32), url: '', name: 'a.jpg' }
/**
 * Answers each kind of question so that it passes: a check is qualified, a picture question gets
 * one photo, and the rest get the text 1.
 */
const good: Answer = ({ type }) =>
  type === FORM.checkup ? { qualified: 1 } : type === FORM.pictures ? [photo] : '1'

/**
 * Turns a task as it was read into the form that the app sends back: each question keeps its
 * fields and gets an answer. `formVersion` is passed on unchanged, since the server needs it to
 * notice that somebody else has saved in the meantime.
 */
function filled({ templateInfo, formVersion, orderCode, networkNo }: TaskDetail, answer: Answer = good) {
  const groups = (JSON.parse(templateInfo) as Group[]).map((group) => ({
    ...group,
    rightTaskItem: group.rightTaskItem.map((item) => ({ ...item, feedback: answer(item) })),
  }))
  const form = { templateInfo: JSON.stringify(groups), feedbackInfo: '{}', formVersion }
  return { ...form, orderCode, operateOrderPark: networkNo }
}
const END = { realityHours: '3', realityEndTime: '2027-01-01 10:00:00', remark: '' }

test('a project goes from the offer over manager, tasks and a failed check to its acceptance', async () => {
  const { networkNo, taskNo } = newProject()
  const flow = async (by = admin) => (await by(getNetworkDetail, { networkNo })).flowOrderState
  step('giveProject', networkNo, { supplierId: who('13900000000')!.supplierId })
  await expect(engineer(childProjectSignFor, { orderCode: taskNo, description: '' })).rejects.toThrow()
  await admin(childProjectSignFor, { orderCode: taskNo, description: '' })
  await expect(admin(childProjectFpmOffer, { taskNo, engineerId: who('13900000000')!.id })).rejects.toThrow(
    '只能任命本单位的工程师',
  )
  await admin(childProjectFpmOffer, { taskNo, engineerId: who('13900000011')!.id })
  expect(await flow()).toBe(FLOW.toInterview)
  step('interview', networkNo, { passed: false })
  expect(await flow()).toBe(FLOW.toAppoint)
  await admin(childProjectFpmOffer, { taskNo, engineerId: who('13900000001')!.id })
  step('interview', networkNo, { passed: true })
  // The candidate who failed has no access, although he belongs to the provider.
  await expect(flow(helper)).rejects.toThrow('没有查看')
  expect(await flow(engineer)).toBe(FLOW.working)

  const orderCode = step('raiseTask', networkNo, { taskTypeId: '4' }) as string
  const read = (code = orderCode) => engineer(getTaskOrderDetail, { orderCode: code })
  await engineer(operateOrderPark, { operateType: 'sign', orderCode })
  const failing: Answer = ({ title }) =>
    title.includes('接地') ? { qualified: 0, feedback: '没有接地', fileList: [photo] } : { qualified: 1 }
  const check = async () =>
    engineer(operateOrderPark, { operateType: 'submit', ...filled(await read(), failing), ...END })
  await check()
  // If the inspection is submitted again, failures that are being corrected already don't create another task.
  step('acceptTask', orderCode, { passed: false })
  await check()
  step('acceptTask', orderCode)

  const tasks = async () =>
    (await admin(getTaskByNetwork, { networkNo, keyword: '', tabType: 'fpm', pageNum: 1, pageSize: 20 })).list
  const mends = (await tasks()).filter(({ taskTypeName }) => taskTypeName === '问题处理')
  expect(mends).toHaveLength(1)
  const mend = mends[0]!
  expect(mend.taskContent).toContain('机柜接地')
  const files = { fileList: [photo.attachCode], acceptList: [photo.attachCode], networkNo, taskNo }
  // The correcting task is still open, so the project can't be handed over, although the
  // inspection itself is accepted.
  await expect(engineer(acceptFpm, files)).rejects.toThrow('有未完成或未关闭的任务单')
  await engineer(operateOrderPark, { operateType: 'sign', orderCode: mend.orderCode })
  const mended = filled(await read(mend.orderCode))
  // The form of the correction has only one question in its first group, not the whole inspection.
  expect(JSON.parse(mended.templateInfo)[0].rightTaskItem).toHaveLength(1)
  expect((await read(mend.orderCode)).fileAttachCode).toContain(photo.attachCode)
  await engineer(operateOrderPark, { operateType: 'submit', ...mended, ...END })
  step('acceptTask', mend.orderCode)

  // Inspection and correction are both over, so progress is 100 and the handover is offered. After
  // it the project is no longer `working`, and neither handover nor signing in is offered.
  expect(await engineer(getNetworkDetail, { networkNo })).toMatchObject({ isAccept: true, progress: 100 })
  await engineer(acceptFpm, files)
  expect(await engineer(getNetworkDetail, { networkNo })).toMatchObject({ isAccept: false, isSign: false })
  // The refusal names the state, because `handOver` checks it before the tasks.
  await expect(engineer(acceptFpm, files)).rejects.toThrow('待验收')
  step('acceptProject', networkNo, { passed: false, reason: '缺签字' })
  // The return has set the project to `working` again, so the same call succeeds now.
  await engineer(acceptFpm, files)
  step('acceptProject', networkNo)
  expect(await flow()).toBe(FLOW.done)

  const told = (phone: string) =>
    new Set(messages.filter(({ userId }) => userId === who(phone)!.id).map(({ title }) => title))
  const deeds = ['任务已签收', '任务已提交']
  // Rows are the two deeds, columns the administrator and the engineer. The engineer signed and
  // submitted himself, so only the administrator hears of it.
  expect(deeds.map((title) => ['13900000000', '13900000001'].map((phone) => told(phone).has(title)))).toEqual(
    [
      [true, false],
      [true, false],
    ],
  )
  expect(told('13900000011')).toContain('项目经理面试未通过')
})

test('who works beside somebody else overwrites nothing; a locked project refuses work', async () => {
  const { networkNo } = newProject({ manager: '13900000001' })
  const handlers = ['13900000001', '13900000011'].map((name) => who(name)!.id)
  const orderCode = step('raiseTask', networkNo, { taskTypeId: '3', handlers }) as string
  await helper(operateOrderPark, { operateType: 'sign', orderCode })
  // Both people work from this one reading and so send the same version. The first save makes it
  // outdated, and the second is refused instead of overwriting the answers.
  const task = await engineer(getTaskOrderDetail, { orderCode })
  await helper(operateOrderPark, { operateType: 'feedback', ...filled(task) })
  const late = engineer(operateOrderPark, { operateType: 'feedback', ...filled(task) })
  await expect(late).rejects.toThrow('已被其他处理人更新')
  expect(await admin(getPicResultList, { networkNo, type: '1', pageNum: 1, pageSize: 20 })).toMatchObject({
    total: 1,
    list: [{ imageList: [photo.attachCode] }],
  })

  step('lockProject', networkNo, { locked: true })
  // The form is read again after the lock, so the refusal comes from the lock and not from an old
  // version. Reading stays possible.
  const newest = filled(await engineer(getTaskOrderDetail, { orderCode }))
  await expect(engineer(operateOrderPark, { operateType: 'feedback', ...newest })).rejects.toThrow(
    '请等待通知',
  )
  await expect(as('13900000005')(getTaskOrderDetail, { orderCode })).rejects.toThrow('没有查看')
  expect((await engineer(getTaskOrderDetail, { orderCode })).orderStatus).toBe(TASK_STATE.working)
})

test('logs, files and quantities of a project are found like those of any order', async () => {
  const { networkNo, taskNo } = childProjects.get('WD7305')!
  const log = {
    orderCode: taskNo,
    feedbackInfo: '[]',
    feedbackInfoNew: '{}',
    detailAddress: '',
    simplifyAddress: '',
  }
  const id = await engineer(addCustomWorkLogChainPark, log)
  expect((await admin(orderCodeWorkLogList, { orderCode: taskNo } as never)).list).toMatchObject([{ id }])
  expect(await engineer(getfilePark, { networkNo })).toHaveLength(2)
  expect((await engineer(quoteItemList, { networkNo } as never))!.quoteSolutionItems).not.toHaveLength(0)

  const files = { fileList: ['a'], acceptList: ['b'], networkNo, taskNo }
  // The tasks of this store are over, so the refusal comes from the quantities alone, which must
  // be sent first.
  await expect(engineer(acceptFpm, files)).rejects.toThrow('工量反馈未完成')
  const { orderServiceTaskList } = await engineer(getServiceTaskList, { orderCode: taskNo } as never)
  await engineer(
    serviceTaskEdit,
    orderServiceTaskList!.map((row) => ({ ...row, actualAmount: '1' })) as never,
  )
  await engineer(acceptFpm, files)
  // `handOver` has signed out whoever was still at the site. Signing out after it must still be
  // accepted.
  await engineer(networkSignOut, { networkNo, detailAddressOut: '' } as never)
})
