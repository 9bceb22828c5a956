import { reactive } from 'vue'
import type { LoginAnswer, RoleEntry, User } from '@/api/records/account'
import { dropAnswers } from '@/api/renewal'
import { setToken } from '@/api/token'
import { emit } from '@/platform/events'
import { secrets, storage } from '@/platform/storage'
import { runHooks } from './hooks'
import { roleAtLogin, roleAtStart, roleCodeOf, roleNumberOf } from './roles'
import { isForPc, UserRole } from '@/lib/roles'
import { onlineTracking } from './tracking'

declare module '@/platform/storage' {
  interface StoredValues {
    zruserinfo: User
    userAccount: string
    reflushToken: string
    roleName: string
    /** The kind of the active role. */
    roleDistribute: string
    /** The number of the active role. */
    baseId: string
    /** "iswork" for users who work on orders themselves. */
    iswork: string
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** The user has changed his role. */
    changeRole: true
  }
}

const nobody: User = {
  id: '',
  userId: '',
  userAccount: '',
  domainAccount: '',
  name: '',
  shortName: '',
  phone: '',
  supplierId: '',
  supplierName: '',
  isTemporary: '',
  isThird: '',
  roleList: [],
}

/** The present user and his active role. Read-only for other rooms: the functions of this one change it. */
export const session = reactive({
  /** All fields are empty while nobody is logged in. */
  user: { ...nobody },
  /** "0" to "10": see `UserRole`. */
  roleKind: '',
  /** The server's id of the role. */
  roleCode: '',
  roleName: '',
  /** Decides tabs and start page. */
  roleNumber: '',
  get loggedIn(): boolean {
    return !!this.user.userAccount
  },
  /** The text that `ScreenWatermark` writes over a screen. */
  get screenMark(): string {
    return `${this.user.name ?? ''} ${this.user.domainAccount ?? ''}`
  },
})

/** Sets the role number, which decides tabs and start page; without one, that of a visitor. */
export function setRole(number = ''): void {
  session.roleNumber = number
  if (number) storage.set('baseId', number)
  else storage.remove('baseId')
}

/** Stores what the server says about the user. */
export function setUser(user: Partial<User>): void {
  session.user = { ...session.user, ...user }
  storage.set('zruserinfo', session.user)
  storage.set('userAccount', session.user.userAccount)
}

/** Activates a role, without changing the tabs. */
export function chooseRole(role: RoleEntry): void {
  session.roleName = role.roleName
  session.roleKind = role.roleDistribute
  session.roleCode = roleCodeOf(role)
  storage.set('roleName', session.roleName)
  storage.set('roleDistribute', session.roleKind)
  storage.set('roleCode', session.roleCode)
  if (session.roleKind === UserRole.SERVICE_ENGINEER) storage.set('iswork', 'iswork')
}

/**
 * Stores a login and activates the user's first role. Answers false, with nothing stored, when the account has no
 * role that the app supports. The password login lets administrators of unknown kinds in all the same.
 */
export function logIn(answer: LoginAnswer, by: 'code' | 'password'): boolean {
  const { token, reflushToken, user } = answer
  const roles = user.roleList ?? []
  const role = roleAtLogin(roles)
  if (!role && (by === 'code' || roles.every(({ roleName }) => isForPc(roleName)))) return false

  // Another user may have been logged in before.
  if (session.loggedIn) dropAnswers()
  storage.remove('endedBecause')
  setToken(token)
  secrets.set('reflushToken', reflushToken)
  session.user = { ...nobody }
  setUser({ ...user, userId: user.id })
  if (role) chooseRole(role)
  if (by === 'password' && role?.roleDistribute === UserRole.PENDING_SERVICE_ENGINEER)
    storage.set('iswork', 'iswork')
  setRole(roleNumberOf(role?.roleDistribute ?? ''))
  onlineTracking('online')
  runHooks('login')
  return true
}

/** Changes to another of the user's roles. Answers false for the one that works on a computer only. */
export function switchRole(role: RoleEntry): boolean {
  if (isForPc(role.roleName)) return false
  const number = roleNumberOf(role.roleDistribute)
  if (number === '3') storage.remove('iswork')
  setRole(number)
  chooseRole(role)
  emit('changeRole', true)
  runHooks('roleChange')
  return true
}

/** Restores user and role from the storage at the start. Invalid values there never stop the app. */
export function restore(): void {
  session.roleName = storage.get('roleName') ?? ''
  session.roleKind = storage.get('roleDistribute') ?? ''
  session.roleCode = storage.get('roleCode') ?? ''
  try {
    const user = storage.get('zruserinfo')
    if (user) session.user = { ...nobody, ...user }
    const roles = Array.isArray(user?.roleList) ? user.roleList : []
    const role = roleAtStart(roles, session.roleName, session.roleCode)
    if (role) {
      chooseRole(role)
      return setRole(roleNumberOf(role.roleDistribute))
    }
  } catch (error) {
    console.error('获取用户全局信息出错', error)
  }
  setRole(storage.get('baseId') || (storage.get('iswork') === 'iswork' ? '1' : '3'))
}

/** The prefix of cached answers in the storage: see `session/cache`. */
export const SEEN = 'seen '

/** Deletes the user and all that belongs to his login. */
export function forgetUser(): void {
  setToken('')
  for (const key of ['reflushToken', 'imInfo']) secrets.remove(key)
  for (const key of [
    'zruserinfo',
    'userInfo',
    'userAccount',
    'roleName',
    'roleDistribute',
    'roleCode',
    'baseId',
    'iswork',
    'lastWaterMark',
    // Data of the order that was open.
    'sop_water_info',
    'orderAddress',
  ])
    storage.remove(key)
  for (const key of storage.keys()) if (key.startsWith(SEEN)) storage.remove(key)
  Object.assign(session, { user: { ...nobody }, roleKind: '', roleCode: '', roleName: '', roleNumber: '' })
}
