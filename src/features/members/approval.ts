import type { DepartmentChoice, RoleChoice } from '@/api/records/member'
import type { Option } from '@/ui/options'

const LEADER = '服务委托方管理员'
/** The roles that only the maker assigns. */
const ELSEWHERE = ['3', '4']

/** The input of the form. `roles` is undefined until the user has chosen some. */
export interface Given {
  roles?: string[]
  deptId: string
  jobs: string[]
  letter: { attachCode: string }[]
}

/** The chosen roles. The second one is preselected for a new person. */
export const rolesOf = ({ roles }: Given, offered: RoleChoice[]): RoleChoice[] => {
  const ids = roles ?? (offered.length > 1 ? [offered[1]!.id] : [])
  return offered.filter(({ id }) => ids.includes(id))
}

export const refusalOfRoles = (chosen: RoleChoice[]): string | undefined =>
  chosen.some(({ roleDistribute }) => ELSEWHERE.includes(String(roleDistribute)))
    ? '请重新选择其他工程师'
    : undefined

export const needsLetter = (chosen: RoleChoice[]): boolean =>
  chosen.some(({ roleCnName }) => roleCnName.includes(LEADER))

/** Why the person can't be approved yet; undefined if he can. */
export function refusalOf(given: Given, chosen: RoleChoice[]): string | undefined {
  if (!chosen.length || !given.deptId || !given.jobs.length) return '请选择配置信息'
  if (needsLetter(chosen) && !given.letter.some(({ attachCode }) => attachCode)) return '请上传授权书'
  return refusalOfRoles(chosen)
}

export interface DepartmentOption extends Option<DepartmentOption> {
  value: string
}
export const optionOf = ({ id: value, name: label, children }: DepartmentChoice): DepartmentOption => ({
  value,
  label,
  children: children?.map(optionOf) ?? [],
})

/** A department with all departments above it, beginning at the top. */
export function wayTo(id: string, all: DepartmentOption[]): DepartmentOption[] {
  for (const one of all) {
    if (one.value === id) return [one]
    const below = wayTo(id, one.children ?? [])
    if (below.length) return [one, ...below]
  }
  return []
}
