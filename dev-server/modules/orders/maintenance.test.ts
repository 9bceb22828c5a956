/*
 * Runs the form for a new maintenance order as a provider's administrator would: he finds his
 * projects, asks the maintenance check for a `configId`, and sends that id back with the order.
 * Refused attempts come first and must leave the number of orders unchanged. Then one valid order
 * is written and read back through its detail page.
 */
import { beforeAll, expect, it } from 'vitest'
import {
  facilitatorOrder,
  orderProjectDetail,
  creatMaintenance,
  getMaintenanceCheck,
} from '../../../src/api/orders'
import type { NewMaintenance } from '../../../src/api/records/serviceOrder'
import { as } from '../../call'
import { playServer } from '../../testing'
import { who } from '../../who'
import { orders } from './model'

beforeAll(() => playServer())

const admin = as('13900000000')
const provider = { facilitatorName: '', facilitatorId: '' }

it('a provider writes maintenance orders where his project is set up for them', async () => {
  const projects = await admin(facilitatorOrder, { facilitatorName: '' })
  const hall = projects.find((one) => one.projectName.includes('鹿城'))!
  await expect(admin(getMaintenanceCheck, { ...provider, projectNo: hall.projectNo })).rejects.toMatchObject({
    code: '013',
  })
  const shops = projects.find((one) => one.projectName.includes('锦澜'))!
  const { id: configId } = await admin(getMaintenanceCheck, { ...provider, projectNo: shops.projectNo })
  const operatorId = who('13900000001')!.id
  const given = {
    projectNo: shops.projectNo,
    networkNo: shops.networkList![0]!.networkNo,
    configId,
    taskDescription: '更换硬盘',
    arriveTimeRequire: '2027-06-05 09:00:00',
    finishTimeRequire: '2027-06-06 09:00:00',
    ascentState: 1,
    safeFactor: '安全帽;反光背心',
    workOrder: { operatorId, attendList: [] },
  } as unknown as NewMaintenance

  // Taken before the three refused calls, so that an order stored in spite of an error is noticed.
  const before = orders.size
  // The site and the `configId` still belong to the other project, so the mixture must fail.
  await expect(admin(creatMaintenance, { ...given, projectNo: hall.projectNo })).rejects.toThrow()
  await expect(admin(creatMaintenance, { ...given, configId: '' })).rejects.toThrow('尚未配置')
  await expect(as('13900000001')(creatMaintenance, given)).rejects.toThrow('管理员')
  expect(orders.size).toBe(before)

  await admin(creatMaintenance, given)
  // The detail page needs the code, which is read from the newest record.
  const { orderCode } = orders.all().at(-1)!
  expect(await admin(orderProjectDetail, { orderCode })).toMatchObject({
    orderStatusName: '待上门',
    orderSource: '120',
    createdBy: who('13900000000')!.name,
    safeFactor: '安全帽;反光背心',
    workOrderList: [{ operatorId, workDes: '更换硬盘' }],
  })
})
