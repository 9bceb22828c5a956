/*
 * Plays an administrator's work through the endpoints: deciding on applications, keeping
 * departments and jobs, and judging photos. The server is started once for all tests, so they
 * share its records and what one test changes stays changed for the next. Counts of waiting
 * entries are therefore compared with a value read at the start of the same test.
 */
import { beforeAll, expect, test } from 'vitest'
import {
  addOrgainTree,
  adjob,
  deleteJob,
  engineerCheck,
  getApproveNum,
  getEngineerDetail,
  getEngineerList,
  getJobList,
  getOption,
  getOrgainTree,
  getPersonRecentPhotos,
  getRecentApprovalDetail,
  getRole,
  getTree,
  personRecenPhotoApproval,
  updateOrgainTree,
} from '../../../src/api/people'
import type { Decision, DepartmentChoice, MemberApplication } from '../../../src/api/records/member'
import { as } from '../../call'
import { playServer } from '../../testing'
import { who } from '../../who'
import { recentPhotos } from './faces'
import { engineersOf } from './shapes'

beforeAll(() => playServer())

const admin = as('13900000000')
/**
 * The empty `personName` filters nobody out, and 50 entries a page keep the searched ones on the
 * first page.
 */
const asked = { current: 1, pageSize: 50, supplierId: '', personName: '', roleCode: '' }
const applications = async () =>
  (await admin(getEngineerList, { ...asked, flag: 2 })).list as MemberApplication[]

test('somebody is taken in with what his provider can give, once, and can be let go', async () => {
  const all = await applications()
  // The test needs two waiting applications: the first is approved and later ended, the second is
  // given back.
  const [first, second] = all.filter(({ auditingStatus }) => auditingStatus === 40)
  const { id } = first!
  const before = await admin(getApproveNum, { roleCode: '' })
  // Relies on the order in which `getRole` offers roles: the administrator first, the engineer
  // second.
  const [leads, works] = await admin(getRole, {})
  const { id: deptId } = (await admin(getTree, {})).children[0]!
  const [job] = await admin(getOption, {})
  const given: Decision = {
    id,
    engineerApplyAction: 40,
    roleId: works!.id,
    deptId,
    jobIdList: [job!.key],
  }
  // Each call spoils one field of a decision that is otherwise valid, so the expected text shows
  // which check refused it.
  const decide = (more: object) => expect(admin(engineerCheck, { ...given, ...more })).rejects
  await decide({ roleId: 'PSOT-000860' }).toThrow('维途角色')
  await decide({ roleId: leads!.id }).toThrow('授权书')
  await decide({ deptId: 'x' }).toThrow('所属组织')
  await decide({ jobIdList: [] }).toThrow('岗位')
  // Succeeds only because the four refused attempts above have left the application waiting.
  await admin(engineerCheck, given)
  // A second administrator of the same provider comes too late, and the refusal names the person
  // who decided first.
  const other = as('13900000012', '0')
  await expect(other(engineerCheck, given)).rejects.toThrow('已由沈慕白')
  expect(await admin(getApproveNum, { roleCode: '' })).toBe(before - 1)
  const { supplierId } = who('13900000000')!
  const canWork = () => engineersOf(supplierId).some((one) => one.id === id)
  expect(canWork()).toBe(true)

  // A reason of blanks is trimmed to nothing, so it counts as missing.
  await expect(admin(engineerCheck, { id, engineerApplyAction: 60, reason: ' ' })).rejects.toThrow('原因')
  await admin(engineerCheck, { id, engineerApplyAction: 60, reason: '合同到期' })
  expect(canWork()).toBe(false)
  // Somebody dismissed stays in the member list because a reason was recorded for him; 20 marks
  // him as gone.
  expect((await admin(getEngineerList, { ...asked, flag: 1, personName: first!.name })).list).toMatchObject([
    { personStatus: 20 },
  ])

  // The action is a string here and a number above; the endpoint converts both to strings before
  // comparing.
  await admin(engineerCheck, { id: second!.id, engineerApplyAction: '50', reason: '照片反光' })
  expect((await applications()).find((one) => one.id === second!.id)!.auditingStatus).toBe(10)
})

test('departments and jobs are what an approval offers', async () => {
  const top = (await admin(getOrgainTree, {})).smDeptTreeVO
  await admin(addOrgainTree, { parentId: top.id, name: '试点项目部', isValid: '1' })
  await expect(admin(addOrgainTree, { parentId: top.id, name: '试点项目部', isValid: '1' })).rejects.toThrow(
    '同级',
  )
  const names = async () => (await admin(getTree, {})).children.map(({ name }) => name)
  expect(await names()).toContain('试点项目部')
  // Takes the department just added to be the last child of the top one.
  const { id } = (await admin(getOrgainTree, {})).smDeptTreeVO.children.at(-1)!
  // Switching a department off removes it from the choices of an approval.
  await admin(updateOrgainTree, { id, name: '试点项目部', isValid: '0' })
  expect(await names()).not.toContain('试点项目部')
  // Follows the first entry that has children, level by level, and returns the first entry of the
  // level where none has any. That one has to be on the fourth level for the refusal below.
  const deepest = (all: DepartmentChoice[]): DepartmentChoice =>
    all.find(({ children }) => children.length)
      ? deepest(all.find(({ children }) => children.length)!.children)
      : all[0]!
  const { id: parentId } = deepest((await admin(getTree, {})).children)
  await expect(admin(addOrgainTree, { parentId, name: '第五级', isValid: '1' })).rejects.toThrow('四级')

  await admin(adjob, { name: '无人机飞手', type: 20 })
  const own = async () => (await admin(getJobList, {})).selfList
  const job = (await own()).find(({ name }) => name === '无人机飞手')!
  await admin(deleteJob, { id: job.id })
  expect(await own()).not.toContainEqual(job)
})

test('a new photo is judged once, and only who leads the provider sees any of this', async () => {
  const photos = () => admin(getPersonRecentPhotos, asked)
  const before = await admin(getApproveNum, { roleCode: '' })
  // Waiting photos are listed first, so the first entry can still be judged.
  const { id } = (await photos()).list[0]!
  const { userAccount } = await admin(getRecentApprovalDetail, { id })
  await admin(personRecenPhotoApproval, { funType: '2', status: 1, userAccount })
  // With no open photo left, the endpoint falls back to the judged one, and `judgePhoto` refuses
  // it.
  await expect(admin(personRecenPhotoApproval, { funType: '2', status: 0, userAccount })).rejects.toThrow(
    '已审核',
  )
  expect(await admin(getApproveNum, { roleCode: '' })).toBe(before - 1)
  expect((await photos()).total).toBe(3)
  // Put directly into the collection, without an upload, as an open photo of the second
  // administrator.
  const own = { id: 'own', userId: '100012', attachCode: 'x', time: Date.now(), facialState: 40 as const }
  recentPhotos.add(own)
  const pass = { funType: '2', status: 1, userAccount: '13900000012' } as const
  await expect(as('13900000012', '0')(personRecenPhotoApproval, pass)).rejects.toThrow('本人')
  // The refused attempt on his own photo has left it open, so the other administrator can still
  // accept it.
  await admin(personRecenPhotoApproval, pass)
  const [one] = await applications()
  // These accounts must be refused at each of the four endpoints; the text of the refusal doesn't
  // matter here.
  for (const stranger of [as('13900000001'), as('13900000002'), as('13900000005')]) {
    await expect(stranger(getEngineerList, { ...asked, flag: 1 })).rejects.toThrow()
    await expect(stranger(getEngineerDetail, { userAccount: one!.userAccount })).rejects.toThrow()
    await expect(
      stranger(engineerCheck, { id: one!.id, engineerApplyAction: 60, reason: '1' }),
    ).rejects.toThrow()
    await expect(stranger(getOrgainTree, {})).rejects.toThrow()
  }
})
