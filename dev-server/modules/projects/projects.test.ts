import { beforeAll, beforeEach, expect, test } from 'vitest'
import { addTempAttend } from '../../../src/api/people'
import { networkSignIn, policySelectPark } from '../../../src/api/projects'
import { supplieraddAttend } from '../../../src/api/workorders'
import { as } from '../../call'
import { now } from '../../clock'
import { reset } from '../../scenarios'
import { playServer } from '../../testing'
import { who } from '../../who'
import { visitsOf } from '../attendance/records'
import { policies } from '../insurance/policies'
import { childProjects } from './model'

const engineer = as('13900000001')

beforeAll(() => playServer())
beforeEach(() => reset())

const store = () => childProjects.get('WD7300')!
const team = async (keyword = '') =>
  engineer(policySelectPark, { orderCode: store().taskNo, supplierId: '', keyword })

function signIn(by: typeof engineer, ...accounts: string[]) {
  const { networkNo, taskNo } = store()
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
  await expect(signIn(engineer)).rejects.toThrow('请选择被保人')
  await expect(signIn(engineer, '13900000001', '200105')).rejects.toThrow('团队成员')
  await expect(signIn(as('13900000005'), '13900000005')).rejects.toThrow('没有查看')
  await signIn(engineer, '13900000001', '13900000011')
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
})
