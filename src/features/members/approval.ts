import type { DepartmentChoice, RoleChoice } from '@/api/records/member'
import type { Option } from '@/ui/options'

const LEADER = '服务委托方管理员'
/** Whom the maker himself puts in his place. */
const ELSEWHERE = ['3', '4']

/** What the form has; roles stay open until somebody chose them. */
export interface Given {
  roles?: string[]
  deptId: string
  jobs: string[]
  letter: { attachCode: string }[]
}

/** Unless he says otherwise, somebody new gets the second role. */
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

/** Why somebody can't be taken in yet. */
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

/** A department with all above it, the top first. */
export function wayTo(id: string, all: DepartmentOption[]): DepartmentOption[] {
  for (const one of all) {
    if (one.value === id) return [one]
    const below = wayTo(id, one.children ?? [])
    if (below.length) return [one, ...below]
  }
  return []
}
