/*
 * Checks where the cards and tools of an order lead, by reading the last address and query given
 * to the mocked `open`. The cases build their orders with one factory and change only the fields
 * that matter to them. They cover clicks on cards by engineers and providers, the way on after a
 * sign-in, jumps from other pages, a reload without a record, and the choice of tools. The mocks'
 * calls are cleared before each test, so counts start at zero.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { readSopTask } from '@/api/sop'
import type { TaskCard } from '@/api/records/sop'
import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { emit } from '@/platform/pages/__mocks__'
import { addHooks, session } from '@/session'
import type { OpenOrder } from './workOrder'
import { jumpTask, jumpToWorkDesk, onSignSuccess, taskDetailedClickEvent } from './openTask'
import { formatTools } from './tools'

// Without a factory, vitest takes the `__mocks__` file beside the module, from which `emit` is
// imported above. So the test sees what is sent through the channel of an opened page.
vi.mock('@/platform/pages')
// Only `readSopTask` is replaced; the other exports of the module stay real.
vi.mock('@/api/sop', async (real) => ({ ...(await real<object>()), readSopTask: vi.fn(async () => {}) }))
vi.mock('@/platform/feedback', () => ({
  showOnlyText: vi.fn(),
  withLoading: (_text: string, work: () => unknown) => work(),
}))
// Clears the recorded calls but keeps the implementations given above, so `withLoading` still runs
// its work.
beforeEach(() => vi.clearAllMocks())

// Without the eager option, `import.meta.glob` gives loaders instead of modules. Each hook's
// `tasks` is therefore a function that imports one feature's `tasks.ts` when it is called.
addHooks(Object.values(import.meta.glob<object>('../*/tasks.ts')).map((tasks) => ({ tasks })))

/**
 * An editable, signed-in work order of a project. `record` changes single fields of the record,
 * while `more` is spread last and can replace whole fields, even `dataModel` with null.
 */
const order = (more: object = {}, record: object = {}, cards: Partial<TaskCard>[] = []) =>
  ({
    orderCode: 'FW1',
    id: '7',
    operatorId: '1',
    businessCategoryCode: '20',
    step: 2,
    of: 'work',
    workOrderCode: 'GD1',
    stateName: '执行中',
    canEdit: true,
    isSigned: true,
    aiQualityState: true,
    menuList: {},
    init: async () => {},
    taskDetailedArray: cards,
    dataModel: {
      orderCode: 'FW1',
      workOrderCode: 'GD1',
      taskType: '2200',
      workOrderStateName: '执行中',
      workOrderState: 20,
      mustSupplierQuote: '1',
      collectionId: 'c',
      ...record,
    },
    ...more,
  }) as unknown as OpenOrder

/**
 * Shortens the address: 'pages/page/suborder/list/repair' becomes 'list/repair'. If nothing was
 * opened, both parts are undefined, which the provider's cases use to expect no page.
 */
const last = () => {
  const [address, query] = vi.mocked(open).mock.lastCall ?? []
  return [address?.replace(/^pages\/page\/(suborder\/)?/, ''), query] as const
}

// The queries list only what matters to a case, as they are compared with `objectContaining`. The
// two cards of type '4' show that `pointTaskType` 1 leads to the list of points instead of the
// steps.
it.each<[card: Partial<TaskCard>, address: string, query?: object]>([
  [{ taskType: '0' }, 'serviceManagement/productList', { source: 'order', canEdit: true }],
  [{ taskType: '1' }, 'list/serviceWorkfeedback1', { orderCode: 'FW1', workOrderCode: 'GD1' }],
  [{ taskType: '2' }, 'projectQuotation/projectQuotation', { canOperate: true }],
  [
    { taskType: '2', mustSupplierQuoteVersion: '2' },
    'projectQuotation/projectQuotationNew',
    { canOperate: true },
  ],
  [{ taskType: '3' }, 'sop2.0/sopWorkingReady', { pageType: '3', fromPage: 'work', canEdit: true }],
  [{ taskType: '4' }, 'sop2.0/sopWorkingReady', { pageType: '4' }],
  [
    { taskType: '4', pointTaskType: 1, pointName: '一层' },
    'sop2.0/pointList',
    { pointName: '一层', orderStatus: false },
  ],
  [{ taskType: '5' }, 'list/acceptanceData', { workOrderCode: 'GD1' }],
  [{ taskType: '6' }, 'serviceManagement/rectification/recitifyDataNew', { step: 2, disabled: false }],
  [{ taskType: '7' }, 'debugToolsPage/debugToolsPage', { orderCode: 'FW1' }],
  [{ taskType: '9' }, 'materialManage/useDetails', { dataId: 'c' }],
])('the task %o opens %s', async (card, address, query = {}) => {
  await taskDetailedClickEvent(order(), card as TaskCard)
  expect(last()).toEqual([address, expect.objectContaining(query)])
})

/**
 * The service order itself, which can't be edited and has no work order code. The card '8' below
 * still expects `canEdit: true`, so that page must get its own value rather than the order's.
 */
const rights = { of: 'service', workOrderCode: '', canEdit: false }
it.each<[card: Partial<TaskCard>, record: object, address?: string, query?: object]>([
  [{ taskType: '0' }, {}, 'serviceManagement/productList', { source: 'serviceOrder', canEdit: false }],
  [{ taskType: '1' }, {}, 'serviceManagement/serviceWorkfeedback', { orderCode: 'FW1' }],
  [
    { taskType: '2', mustSupplierQuoteVersion: '2' },
    { orderStatus: 80 },
    'projectQuotation/projectQuotationNew',
    { canOperate: false },
  ],
  [{ taskType: '2' }, { orderStatus: 100 }, 'projectQuotation/projectQuotation', { canOperate: false }],
  [{ taskType: '4' }, {}, 'sop2.0/sopWorkingReady', { pageType: '4', fromPage: 'service' }],
  [{ taskType: '8' }, { orderStatus: 40 }, 'sop2.0/sopWorkingReady', { pageType: '8', canEdit: true }],
  [{ taskType: '5' }, {}, 'serviceManagement/acceptance', { taskType: '2200' }],
  [{ taskType: '6' }, {}, 'serviceManagement/rectification/recitifyDataNew', { fromPage: 'service' }],
  [{ taskType: '9' }, {}],
])("a provider's task %o opens its own page", async (card, record, address, query = {}) => {
  session.roleKind = '0'
  await taskDetailedClickEvent(order(rights, record), card as TaskCard)
  expect(last()).toEqual(address ? [address, expect.objectContaining(query)] : [undefined, undefined])
  expect(readSopTask).not.toHaveBeenCalled()
})

// Three clicks make one report to the server, for the unfinished card, and open two pages.
it('a first look is told to the server, a finished task is not', async () => {
  await taskDetailedClickEvent(order(), { taskType: '3' } as TaskCard)
  expect(readSopTask).toHaveBeenCalledWith({ taskNo: 'FW1', feedbackType: '1' }, expect.anything())
  await taskDetailedClickEvent(order(), { taskType: '3', isFinishFlag: true } as TaskCard)
  await taskDetailedClickEvent(order(), { taskType: '8', isFinishFlag: true } as TaskCard)
  expect(readSopTask).toHaveBeenCalledOnce()
  expect(open).toHaveBeenCalledTimes(2)
})

// A card with `pointTaskType` 1 normally leads to the points, but `qualityInspection` in the
// record sends the user to the steps. The record's `taskType` '2400' leads to the rectification
// even without any cards.
it.each<[says: string, order: OpenOrder, address: string]>([
  ['steps', order({}, {}, [{ taskType: '4' }]), 'sop2.0/sopWorkingReady'],
  ['points', order({}, {}, [{ taskType: '4', pointTaskType: 1 }]), 'sop2.0/pointList'],
  [
    'points whose check was asked for',
    order({}, { qualityInspection: true }, [{ taskType: '4', pointTaskType: 1 }]),
    'sop2.0/sopWorkingReady',
  ],
  ['a rectification', order({}, { taskType: '2400' }), 'serviceManagement/rectification/recitifyDataNew'],
])('after a sign-in, %s are next', async (_says, opened, address) => {
  await onSignSuccess(opened)
  expect(last()[0]).toBe(address)
  expect(opened.isSigned).toBe(true)
})

it('leads to what was left out before the work, once that is done', async () => {
  const after = (isFinish: boolean) => {
    // Deliberately not awaited: `last()` is read right after the call, so the page must open
    // before `onSignSuccess` waits for anything.
    onSignSuccess(
      order({}, {}, [
        { taskType: '3', isFinishFlag: false },
        { taskType: '4', isFinish },
      ]),
    )
    return last()[1]
  }
  // While the card '4' is unfinished it comes first, although '3' is open too. Once '4' has
  // `isFinish`, the user is led back to '3'.
  expect(after(false)).toMatchObject({ pageType: '4' })
  expect(after(true)).toMatchObject({ pageType: '3' })
})

it('other pages choose a task by its kind or entry, and a point of the work desk', async () => {
  const opened = order({}, {}, [{ taskType: '5' }])
  await jumpTask(opened, '5')
  await jumpTask(opened, { taskType: '5' })
  // The order has no card of type '1', so this jump opens nothing and the count stays at 2.
  await jumpTask(opened, '1')
  expect(open).toHaveBeenCalledTimes(2)
  const chosen = { from: 'sorWorkingReady', itemType: '4', pointId: 'p1' }
  await jumpToWorkDesk(opened, chosen)
  expect(last()).toEqual(['sop2.0/workDesk', expect.objectContaining({ st: 2, source: 'order' })])
  expect(emit).toHaveBeenCalledWith('acceptDataFromServiceDetailPage', {
    data: opened.taskDetailedArray,
    extra: chosen,
    aiQualityState: opened.aiQualityState,
  })
})

it('after a reload the order is asked for first', async () => {
  const cards = [{ taskType: '5' }] as TaskCard[]
  const { dataModel } = order()
  // `init` may refer to `below` inside its own initializer because it runs only later, when
  // `jumpTask` finds no record. It fills in the record as a real load would, and the jump then
  // goes on.
  const below = order(
    { dataModel: null, init: async () => void Object.assign(below, { dataModel }) },
    {},
    cards,
  )
  await jumpTask(below, '5')
  expect(open).toHaveBeenCalledOnce()
  // Here `init` ends without a record. The jump must stop with a message, and the count stays at 1
  // from the jump before.
  const unknown = order({ dataModel: null, init: async () => {} }, {}, cards)
  await jumpToWorkDesk(unknown, { from: 'sorWorkingReady', itemType: '4', pointId: 'p1' })
  expect(open).toHaveBeenCalledOnce()
  expect(showOnlyText).toHaveBeenCalledWith('任务没能打开，请检查网络后再试')
})

/**
 * In the order in which the tools are shown, since the lists are compared with `toEqual`. '产品登记'
 * is missing because only a service order offers it, and these are work orders.
 */
const all = ['项目附件', '服务问题反馈', '设备返修', '技术咨询', '调试工具下载', '保险报案']
// '调试工具下载' needs a card of type '7'. A project order offers '项目附件' only with `MENU_ORDER_ATTACH`,
// so the last case, which is limited to files and lacks that right, ends with no tools at all.
it.each<[says: string, order: OpenOrder, tools: string[]]>([
  ['a product order', order({ businessCategoryCode: '10' }), all.filter((name) => name !== '调试工具下载')],
  [
    'a project order without leave for files',
    order(),
    all.slice(1).filter((name) => name !== '调试工具下载'),
  ],
  [
    'one with devices to debug',
    order({ menuList: { MENU_ORDER_ATTACH: true } }, {}, [{ taskType: '7' }]),
    all,
  ],
  ['a support order', order({ businessCategoryCode: '10' }, {}, [{ taskName: '支持' }]), ['项目附件']],
  ['the mending of one', order({}, { parentOrderType: '2500' }), []],
])('%s offers its tools', (_says, opened, tools) =>
  expect(formatTools(opened).map(({ name }) => name)).toEqual(tools),
)
