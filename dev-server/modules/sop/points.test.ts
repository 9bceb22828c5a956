/*
 * Plays requests of the phone against the seeded dev server and checks the answers. One test takes
 * a team's own points from creation through renaming to deletion, the other takes a refused
 * vehicle form to acceptance and a device report. Both find their order by the name of a seeded
 * point, so they depend on the names and states in the seed. The data is reset before each test,
 * since the tests change shared collections.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import {
  getAllPointList,
  getDstQualityState,
  getItemOfPoint,
  getOrderTaskList,
  getPointList,
  pointCreate,
  pointDelete,
  pointUpdate,
  toFeedback,
} from '../../../src/api/sop'
import { as } from '../../call'
import { reset } from '../../scenarios'
import { playServer, turn } from '../../testing'
import { orders } from '../orders/model'
import { workOrdersOf } from '../workorders/model'
import { vehicleForm } from './forms'
import { points } from './points'

beforeAll(() => playServer())
beforeEach(() => reset())

const engineer = as('13900000001')
/**
 * Compares the name of the order's first point only, so the word must be the first name the seed
 * gave that order.
 */
const orderOfWord = (pointName: string) =>
  orders.find(({ orderCode }) => points.find((one) => one.orderCode === orderCode)?.pointName === pointName)!
/**
 * A function, so that the lookup runs inside a test, after the data has been reset.
 */
const cameras = () => orderOfWord('东门岗亭').orderCode
const list = async (taskNo: string) => (await engineer(getPointList, { taskNo })).list

test('a team adds points with the steps of the others, and changes only what it added', async () => {
  const taskNo = cameras()
  const before = await list(taskNo)
  // The blank name is dropped and the trailing space trimmed, so three names make two points.
  await engineer(pointCreate, { taskNo, pointNameList: ['后门', ' ', '机房 '] })
  const known = new Set(before.map(({ pointId }) => pointId))
  const added = (await list(taskNo)).filter(({ pointId }) => !known.has(pointId))
  expect(added.map(({ pointName, pointType }) => [pointName, pointType])).toEqual([
    ['后门', '1'],
    ['机房', '1'],
  ])
  const steps = async (pointId: string) =>
    (await engineer(getItemOfPoint, { pointId })).map(({ itemName }) => itemName)
  expect(await steps(added[0]!.pointId)).toEqual(await steps(before[0]!.pointId))
  // The work desk gets the steps of one point only.
  const { itemList } = await engineer(getOrderTaskList, { orderCode: taskNo, type: 0 })
  expect(itemList.find((card) => card.pointTaskType === 1)!.implementList).toHaveLength(1)

  // The seed lays 22 points of the maker before its 2 added ones, so the first of the list is one
  // that the team can't change.
  const [own, makers] = [added[0]!.pointId, before[0]!.pointId]
  await engineer(pointUpdate, { pointId: own, pointName: '后门东侧' })
  await expect(engineer(pointUpdate, { pointId: makers, pointName: '正门' })).rejects.toThrow('澜图添加')
  await expect(engineer(pointDelete, { taskNo, pointId: makers })).rejects.toThrow('澜图添加')
  // The empty name is dropped without complaint. The refusal comes from the second, which has 11
  // characters where 10 are allowed.
  await expect(
    engineer(pointCreate, { taskNo, pointNameList: ['', '十一个字的点位名称太长'] }),
  ).rejects.toThrow('10个字符')
  // The right to the order is checked before the point itself, so another engineer is refused for
  // that reason even though the point could be changed.
  await expect(as('13900000005')(pointUpdate, { pointId: own, pointName: '别人的' })).rejects.toThrow('权限')
  await engineer(pointDelete, { taskNo, pointId: own })
  await expect(engineer(pointDelete, { taskNo, pointId: own })).rejects.toThrow('已被删除')
  // The search matches parts of names and would still find the renamed point, so an empty list
  // proves that it is gone.
  const found = await engineer(getAllPointList, { taskNo, pointName: '后门', current: 1, pageSize: 20 })
  expect(found.list).toEqual([])

  // Set directly on the record to stand for a submitted inspection, which closes the points of an
  // installation order to changes.
  workOrdersOf(taskNo)[0]!.qualityInspection = true
  await expect(engineer(pointCreate, { taskNo, pointNameList: ['迟到'] })).rejects.toThrow('完工质检')
})

test('a vehicle is accepted by its frame number, and then its device reports', async () => {
  const taskNo = orderOfWord('苏E·7K218').orderCode
  // Finished points come last.
  const vehicles = await list(taskNo)
  const refused = vehicles.find(({ interfaceErrorResult }) => interfaceErrorResult)
  const done = vehicles.at(-1)
  expect(refused).toMatchObject({
    interfaceStatue: '0',
    interfaceErrorResult: expect.stringContaining('17位'),
  })
  // A refused form doesn't reject the request: the complaint is stored with the point, so the row
  // is read again to see it.
  const handIn = async (frame: string) => {
    const pointId = refused!.pointId
    const templateInfo = JSON.stringify(vehicleForm(frame))
    await engineer(toFeedback, { taskNo, pointId, feedbackInfo: '{}', templateInfo, saveFlag: 1 })
    return (await engineer(getPointList, { taskNo, pointId })).list[0]!
  }
  // Has the right 17 characters but already belongs to the finished vehicle, so the complaint must
  // name that vehicle.
  const known = 'LZGJR4V69NX012345'
  expect((await handIn(known)).interfaceErrorResult).toContain(done!.pointName)
  const frame = 'LZGJR4V69NX099999'
  expect(await handIn(frame)).toMatchObject({ interfaceStatue: '1', recordCount: 0 })
  // The form is accepted, yet there is no device state until the first report.
  expect(await engineer(getDstQualityState, { carVin: frame })).toBeNull()
  // A faulty report sets gnssWorkState to 1 and autoQualityState to 2, which the list gives as a
  // text.
  await turn('step', { step: 'deviceReports', record: refused!.pointId, sound: false })
  expect(await engineer(getDstQualityState, { carVin: frame })).toMatchObject({ gnssWorkState: 1 })
  const now = (await list(taskNo)).find(({ pointId }) => pointId === refused!.pointId)
  expect(now).toMatchObject({ recordCount: 1, autoQualityState: '2' })
})
