/*
 * Runs the end of an order against the play server; only feedback, pages, position and the dialogs
 * are replaced. Before each test the server is reset, and an order is signed in on and given its
 * photos. The tests answer the dialogs through `ask`, call `finishBefore`, and read the outcome
 * from opened pages, logged requests and records. Where one `way` is used twice, the test is about
 * what the process keeps between two taps.
 */
import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { getSopList, saveSopResult } from '@/api/sop'
import { subTaskList, subOrderDetail } from '@/api/workorders'
import type { NewPolicies } from '@/api/records/attendance'
import { subOrderSignIn } from '@/api/attendance'
import { codeLogin } from '@/api/accounts'
import { getLocation } from '@/platform/location'
import { open } from '@/platform/pages'
import { logIn, session } from '@/session'
import { faults } from '../../../dev-server/faults'
import { entries } from '../../../dev-server/log'
import { reset } from '../../../dev-server/scenarios'
import { playServer } from '../../../dev-server/testing'
import { who } from '../../../dev-server/who'
import { storeFile } from '../../../dev-server/modules/files'
import { orders } from '../../../dev-server/modules/orders/model'
import { dispatch } from '../../../dev-server/modules/workorders/life'
import { workOrders } from '../../../dev-server/modules/workorders/model'
import { partsAnswered } from '@/features/order'
import { endOrder, type EndingOrder, type EndingQuestions } from './endOrder'

vi.mock('@/platform/feedback', () => ({
  showOnlyText: vi.fn(),
  hideLoading: vi.fn(),
  showModal: vi.fn(async () => ({ confirm: false })),
  // Passes the result of the work through, since the process decides by it how to go on.
  withLoading: (_words: string, work: () => unknown) => work(),
}))
vi.mock('@/platform/pages')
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
    poiName: '',
  },
}
// The rest of the module stays real; only the position is set by the tests.
vi.mock('@/platform/location', async (real) => ({ ...(await real<object>()), getLocation: vi.fn() }))

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
})

let order: EndingOrder
/**
 * `leave` confirms at once with the place it was given. `replacement` and `together` have no
 * default answer: they give undefined, as if the user had closed the dialog, so a test that
 * reaches them must set one.
 */
const ask = {
  replacement: vi.fn<EndingQuestions['replacement']>(),
  together: vi.fn<EndingQuestions['together']>(),
  leave: vi.fn<EndingQuestions['leave']>(async (place, submit) => submit(place)),
  exempt: vi.fn<EndingQuestions['exempt']>(async () => {}),
}

/** Signs in on the order of the day, with all its photos taken. */
beforeEach(async () => {
  await reset()
  logIn((await codeLogin({ phone: '13900000001', verificationCode: '246810' })).data, 'code')
  const { list } = (await subTaskList({ current: 1, pageSize: 1, sorter: 'desc' })).data
  const { id, orderCode } = list[0]!
  // Puts a new object into `dataModel` each time, as a reload does, so a record held from before
  // goes stale. It may run only after `order` is assigned.
  const load = async () => void (order.dataModel = (await subOrderDetail({ id, orderCode })).data)
  order = {
    id,
    orderCode,
    businessCategoryCode: '20',
    operatorId: session.user.id,
    dataModel: null,
    init: load,
    getdetailRequest: load,
  }
  await load()
  const { workOrderCode } = order.dataModel!
  const policyCreate: NewPolicies = { engineerIds: [], workOrderCode, orderCode, engineers: [] }
  await subOrderSignIn({
    orderCode,
    workOrderCode,
    policyCreate,
    userId: session.user.id,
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
  for (const task of (await getSopList({ taskNo: orderCode })).data)
    for (const { id: itemId } of task.itemList) {
      const photo = { name: 'a.jpg', bytes: new Uint8Array([1]), owner: session.user.id }
      await saveSopResult({ itemId, attachCode: storeFile(photo).attachCode, aiQualityState: false })
    }
  // Loads again, since the record from before the sign-in knows neither of it nor of the photos.
  await load()
  // Forgets the calls but keeps the implementations, so `leave` still confirms by default.
  vi.clearAllMocks()
  vi.mocked(getLocation).mockResolvedValue(here as never)
  // Empties both lists in place, so that `sent` doesn't count the requests of the preparation.
  entries().length = faults().length = 0
})

const sent = (name: string) => entries().filter(({ names }) => names.includes(name))

it('an order with all its photos is signed out of, completed, and offered for rating', async () => {
  await endOrder(order, ask).finishBefore()
  expect(ask.leave).toHaveBeenCalledWith(here, expect.any(Function))
  const codes = { orderCode: order.orderCode, workOrderCode: order.dataModel!.workOrderCode }
  expect(open).toHaveBeenCalledExactlyOnceWith('pages/page/suborder/list/evaluationCode', codes)
  // With the rating next, the process opens its page without loading the order again, so the test
  // has to do it.
  await order.init()
  expect(order.dataModel).toMatchObject({ workStatus: 10, isSignOut: true, workOrderStateName: '已完成' })
})

it('whoever leaves the question stays signed in, and goes on with the next tap', async () => {
  ask.leave.mockResolvedValueOnce(undefined)
  const way = endOrder(order, ask)
  await way.finishBefore()
  expect(sent('signOut')).toHaveLength(0)
  expect(sent('workordercomplete')).toHaveLength(0)
  await way.finishBefore()
  expect(sent('workordercomplete')).toHaveLength(1)
})

it('who looks at another app while he is asked signs out once', async () => {
  // The reload replaces the record while the dialog is open. If the sign-out were marked on the
  // old one, the process would find the new one not signed out and ask a second time.
  ask.leave.mockImplementationOnce(async (place, submit) => {
    await order.init()
    return submit(place)
  })
  await endOrder(order, ask).finishBefore()
  expect(ask.leave).toHaveBeenCalledOnce()
  expect(sent('workordercomplete')).toHaveLength(1)
})

it('a sign-out whose answer got lost is sent again, and happens once', async () => {
  faults().push({ key: 'signOut', as: 'lost', times: 1 })
  const heard = vi.spyOn(globalThis, 'fetch')
  // Submits again if the first attempt fails, as a second tap in the open dialog would.
  ask.leave.mockImplementationOnce(async (place, submit) => submit(place).catch(() => submit(place)))
  await endOrder(order, ask).finishBefore()
  const tries = heard.mock.calls.filter(([address]) => String(address).includes('signOut'))
  const ids = tries.map(([, options]) => new Headers(options?.headers).get('Request-Id'))
  // Exactly two tries, and the second carries the same `Request-Id` as the first.
  expect(ids).toEqual([expect.any(String), ids[0]])
  expect(sent('workordercomplete')).toHaveLength(1)
})

it('who can not be found leaves without coordinates, who does not tell does not leave', async () => {
  // Without permission there is no place at all, so the process stops before the dialog. Below, a
  // place with `fix: false` does lead to it, but the sign-out goes without coordinates.
  vi.mocked(getLocation).mockRejectedValueOnce({ errMsg: '未获得定位权限' })
  const way = endOrder(order, ask)
  await way.finishBefore()
  expect(ask.leave).not.toHaveBeenCalled()

  vi.mocked(getLocation).mockResolvedValueOnce({ ...here, fix: false } as never)
  await way.finishBefore()
  expect(sent('signOut')[0]!.data).not.toHaveProperty('latitudeOut')
  expect(sent('workordercomplete')).toHaveLength(1)
})

it("a colleague's open order ends too, when the user says so, and the end knows of it", async () => {
  const colleague = dispatch(orders.get(order.orderCode)!, { operatorId: who('13900000011')!.id })
  ask.together.mockImplementationOnce(async (_others, submit) => ((await submit()) ? 'submitted' : undefined))
  // The first tap ends the colleague's order and stops at the sign-out. At the second tap no open
  // order is left to ask about, so `updateFlag: 1` can only come from the answer that `way` has
  // kept.
  ask.leave.mockResolvedValueOnce(undefined)
  const way = endOrder(order, ask)
  await way.finishBefore()
  await way.finishBefore()
  expect(ask.together.mock.lastCall![0]).toEqual([
    { workOrderCode: colleague.workOrderCode, operationName: who('13900000011')!.name },
  ])
  expect(workOrders.get(colleague.id)!.workStatus).toBe(10)
  expect(sent('workordercomplete')[0]!.data).toMatchObject({ updateFlag: 1 })
})

it('an exit check that is due takes over, unless the engineer is exempt', async () => {
  orders.get(order.orderCode)!.exitCheck = true
  await endOrder(order, ask).finishBefore()
  const { workOrderCode } = order.dataModel!
  expect(open).toHaveBeenCalledExactlyOnceWith(
    'pages/page/suborder/list/exitQuality',
    expect.objectContaining({
      singoutDic: expect.objectContaining({ workOrderCode, latitudeOut: here.latitude }),
      completDic: { workOrderCode, orderCode: order.orderCode, fileIdList: [] },
    }),
  )
  // Set by hand on the loaded record. The exempt engineer is only told so and the order loads
  // again; `open` still counts the one call from the first run.
  order.dataModel!.engineerIsNoCheck = true
  await endOrder(order, ask).finishBefore()
  expect(ask.exempt).toHaveBeenCalledOnce()
  expect(open).toHaveBeenCalledOnce()
  expect(sent('workordercomplete')).toHaveLength(0)
})

it("the partner's repair asks once whether parts were used, and does not end yet", async () => {
  Object.assign(order.dataModel!, { lumengProject: true, taskType: '2300', zkOrderType: '维修' })
  ask.replacement.mockResolvedValueOnce(true)
  await endOrder(order, ask).finishBefore()
  expect(open).toHaveBeenCalledWith(
    'pages/page/suborder/list/zkReplacement',
    expect.objectContaining({ taskNo: order.orderCode, pagesType: 'serviceDetails' }),
  )
  // The question about parts comes before the search for colleagues' orders, and the process
  // returns right after opening the page.
  expect(sent('findOtherOrder')).toHaveLength(0)
  // Stands for the answer given on the parts page. Without it the second run would ask again, get
  // undefined from `replacement`, and stop there.
  partsAnswered(order.orderCode)
  await endOrder(order, ask).finishBefore()
  expect(sent('workordercomplete')).toHaveLength(1)
})
