import type { Staff } from '@/api/records/contact'

/** The label after a person's name. Each edition of the app labels only the people of the other side. */
export function tagOf({ userType, dept = '' }: Partial<Staff> = {}, appName: string): string {
  if (appName === '澜图维途') return userType === '澜图' ? '澜图' : ''
  if (appName !== '维途内测' || userType !== '服务商') return ''
  return dept.length > 6 ? `${dept.slice(0, 6)}...` : dept
}

/** A person's work state with the colour of its dot; undefined if he has none. */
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
