/** The departments and jobs of a provider. */
import {
  addOrgainTree,
  adjob,
  deleteJob,
  getJobList,
  getOption,
  getOrgainTree,
  getTree,
  updateJob,
  updateOrgainTree,
} from '../../../src/api/people'
import type { Department, DepartmentChoice } from '../../../src/api/records/member'
import { concerned } from '../../news'
import { on, refuse } from '../../on'
import { seed } from '../../scenarios'
import { collection } from '../../store'
import { leadsProvider, users, type Role, type User } from '../../who'
import { PROVIDERS } from '../accounts/seed'
import { administratorsOf, details, providers } from './record'

/**
 * The tree is stored flat. A department at the top has the provider's id as its parent, which is
 * where the walks upwards end.
 */
interface Held {
  id: string
  supplierId: string
  /** The department above it, or the provider. */
  parentId: string
  name: string
  /**
   * False keeps the department and everything below it in the administrators' tree, but hides this
   * branch from the choices.
   */
  valid: boolean
}
const departments = collection<Held>('departments')

interface Job {
  id: string
  /** Empty for jobs that every provider has. */
  supplierId: string
  name: string
}
const jobs = collection<Job>('jobs')

// A key can belong to a department or a job. Any other key concerns nobody here.
concerned.push((key) => {
  const one = departments.get(key) ?? jobs.get(key)
  return one ? administratorsOf(one.supplierId).map(({ id }) => id) : []
})

const DEEPEST = 4

/** Only administrators can change departments and jobs. Answers their provider. */
export function leader(user: User, role: Role): string {
  // The answer limits what a handler may read or change, so an id from another provider must be
  // compared with it.
  if (!user.supplierId || !leadsProvider(user, role)) refuse('仅服务商管理员可以管理人员')
  return user.supplierId
}

const below = (supplierId: string, parentId: string) =>
  departments.filter((one) => one.supplierId === supplierId && one.parentId === parentId)

/**
 * Counts upwards until an id is no department, which is the provider with level 0. In the seeds,
 * 工程交付部 is at level 1, 苏州区域 at 2, 吴中项目组 at 3 and 云栖里驻场小组 at 4.
 */
const levelOf = (id: string): number => {
  const one = departments.get(id)
  return one ? levelOf(one.parentId) + 1 : 0
}

/**
 * Here the type is the depth in the tree: the provider has 0, its top departments 1, and each step
 * down adds one.
 */
const treeBelow = (supplierId: string, parentId: string, type = 1): Department[] =>
  below(supplierId, parentId).map(({ id, name, valid }) => ({
    id,
    name,
    type,
    parentId,
    isValid: valid ? '1' : '0',
    children: treeBelow(supplierId, id, type + 1),
  }))

on(getOrgainTree, ({ user, role }) => {
  const id = leader(user, role)
  return {
    smDeptTreeVO: {
      id,
      name: providers.get(id)!.supplierName,
      isValid: '1',
      type: 0,
      parentId: '',
      children: treeBelow(id, id),
    },
    commonPosition: [{ name: '管理层' }, { name: '财务' }],
  }
})

/** Departments that aren't used any more can't be chosen. */
const choicesBelow = (supplierId: string, parentId: string, level = 1): DepartmentChoice[] =>
  below(supplierId, parentId)
    .filter(({ valid }) => valid)
    .map(({ id, name }) => ({
      id,
      name,
      level,
      parentId,
      children: choicesBelow(supplierId, id, level + 1),
    }))

on(getTree, ({ user, role }) => {
  const id = leader(user, role)
  return { id, name: providers.get(id)!.supplierName, level: 0, parentId: '', children: choicesBelow(id, id) }
})

const LONGEST = 30

/**
 * Names must differ only among departments with the same parent, including those no longer in use.
 * An update passes its own id, so that keeping the name isn't a clash with itself.
 */
function checkName(supplierId: string, name: string, parentId: string, id = ''): string {
  const given = name.trim()
  if (!given) refuse('请输入组织名称')
  if (given.length > LONGEST) refuse(`组织名称最多${LONGEST}字`)
  if (below(supplierId, parentId).some((one) => one.name === given && one.id !== id))
    refuse(`同级已有“${given}”`)
  return given
}

on(addOrgainTree, ({ data, user, role }) => {
  const supplierId = leader(user, role)
  const { parentId, isValid } = data
  // The parent is the provider itself or one of its departments. A department of another provider
  // gets the same answer as one that doesn't exist.
  if (parentId !== supplierId && departments.get(parentId)?.supplierId !== supplierId)
    refuse('上一级组织不存在')
  // The check is on the parent: below level 3 a new department is possible, below level 4 it
  // isn't.
  if (levelOf(parentId) >= DEEPEST) refuse('四级组织不能新建下一级')
  const name = checkName(supplierId, data.name, parentId)
  departments.add({ supplierId, parentId, name, valid: isValid === '1' } as Held)
})

on(updateOrgainTree, ({ data, user, role }) => {
  const one = departments.get(data.id)
  if (one?.supplierId !== leader(user, role)) refuse('组织不存在')
  const name = checkName(one.supplierId, data.name, one.parentId, one.id)
  // The parent can't be changed here, so the department keeps its level and the limit of depth
  // needs no new check.
  Object.assign(one, { name, valid: data.isValid === '1' })
})

/** Finds a department in which people can work: it and all departments above it are still in use. */
export function departmentFor(supplierId: string, id: unknown): string {
  // The provider itself is a valid place to work and also ends the recursion.
  if (id === supplierId) return supplierId
  const one = departments.get(String(id ?? ''))
  if (one?.supplierId !== supplierId || !one.valid) refuse('所属组织不存在或已失效')
  // The call refuses if a department further up is out of use. Otherwise it gives a non-empty id,
  // and the expression answers the department that was asked for, not its parent.
  return departmentFor(supplierId, one.parentId) && one.id
}

// ---- Jobs ----

const jobsOf = (supplierId: string) => jobs.filter((one) => !one.supplierId || one.supplierId === supplierId)

on(getOption, ({ user, role }) =>
  jobsOf(leader(user, role)).map(({ id: key, name: text }) => ({ key, text })),
)

on(getJobList, ({ user, role }) => {
  const all = jobsOf(leader(user, role))
  return {
    commonList: all.filter((one) => !one.supplierId).map(({ name }) => ({ name })),
    selfList: all.filter((one) => one.supplierId).map(({ id, name }) => ({ id, name })),
  }
})

function checkJob(supplierId: string, name: string, id = ''): string {
  const given = name.trim()
  if (!given) refuse('请输入岗位名称')
  if (given.length > 20) refuse('岗位名称最多20字')
  // The comparison includes the jobs that every provider has, so a provider can't add a second one
  // with such a name. The job's own id is excepted when it is renamed.
  if (jobsOf(supplierId).some((one) => one.name === given && one.id !== id)) refuse(`已有岗位“${given}”`)
  return given
}

const ownJob = (supplierId: string, id: unknown): Job => {
  const one = jobs.get(String(id))
  // Common jobs have no provider and therefore never match, which keeps one provider from renaming
  // or deleting them for all.
  return one?.supplierId === supplierId ? one : refuse('岗位不存在或已删除')
}

on(adjob, ({ data, user, role }) => {
  const supplierId = leader(user, role)
  jobs.add({ supplierId, name: checkJob(supplierId, data.name) } as Job)
})
on(updateJob, ({ data, user, role }) => {
  const one = ownJob(leader(user, role), data.id)
  one.name = checkJob(one.supplierId, data.name, one.id)
})
on(deleteJob, ({ tail, user, role }) => {
  const { id, name, supplierId } = ownJob(leader(user, role), tail)
  // Somebody who has left the provider or whose account is closed may still have the job in his
  // record, but doesn't prevent its deletion.
  const works = (userId: string) => {
    const person = users.get(userId)
    return person?.supplierId === supplierId && !person.closed
  }
  const held = details.filter((one) => !!one.jobs?.includes(id) && works(one.userId)).length
  if (held) refuse(`还有${held}人的岗位是“${name}”，不能删除`)
  jobs.remove(id)
})

/** The jobs with these keys. Unknown keys are refused. */
export function jobsFor(supplierId: string, keys: string[]): string[] {
  const known = jobsOf(supplierId).map(({ id }) => id)
  if (!keys.length) refuse('请选择岗位')
  // One unknown key refuses the whole choice instead of being dropped silently.
  if (keys.some((key) => !known.includes(key))) refuse('所选岗位已删除，请重新选择')
  return [...new Set(keys)]
}

// ---- Seeds ----

type Branch = [name: string, below?: Branch[], valid?: boolean]
const TREE: Branch[] = [
  [
    '工程交付部',
    [
      [
        '苏州区域',
        [
          ['吴中项目组', [['云栖里驻场小组'], ['夜间施工小组']]],
          ['姑苏项目组'],
          ['相城及太平金澄路沿线门店更新项目组'],
        ],
      ],
      ['无锡区域', [['梁溪项目组']]],
    ],
  ],
  ['售后维护部', [['热线与派单'], ['现场维护']]],
  ['物资管理部'],
  ['原弱电事业部', [], false],
]

seed('departments', ['providers', 'accounts'], () => {
  const { supplierId } = PROVIDERS.a
  // Each department is added before the call for its children, because they need its new id as
  // their parent. Branches without a third value are in use.
  const grow = (branches: Branch[], parentId: string) => {
    for (const [name, children = [], valid = true] of branches)
      grow(children, departments.add({ supplierId, parentId, name, valid } as Held).id)
  }
  grow(TREE, supplierId)
  // The first jobs belong to no provider and are offered to all; the two after them belong to this
  // provider only.
  for (const name of ['安装工程师', '维护工程师', '项目经理', '安全员', '仓库管理员'])
    jobs.add({ supplierId: '', name } as Job)
  for (const name of ['登高作业组长', '夜班值守']) jobs.add({ supplierId, name } as Job)
})
