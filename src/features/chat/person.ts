import type { Staff } from '@/api/records/contact'

/** What kind of person the other is, behind his name; each edition tells of the other side's people. */
export function tagOf({ userType, dept = '' }: Partial<Staff> = {}, appName: string): string {
  if (appName === '澜图维途') return userType === '澜图' ? '澜图' : ''
  if (appName !== '维途内测' || userType !== '服务商') return ''
  return dept.length > 6 ? `${dept.slice(0, 6)}...` : dept
}

/** How somebody's work stands, with the colour of its dot; nothing where that isn't told. */
export function workStateOf({ stateName, stateType, stateNameType }: Partial<Staff> = {}):
  | { name: string; colour: string }
  | undefined {
  if (!stateName || stateName === '无') return undefined
  return { name: stateName, colour: colourOf(String(stateType), String(stateNameType)) }
}

function colourOf(type: string, name: string): string {
  if (type === '2') return 'var(--primary)'
  if (type !== '1') return ''
  if (name === '1' || name === '2') return 'var(--danger)'
  return name === '3' || name === '4' ? 'var(--warning)' : ''
}
