/*
 * Checks that loadPerson takes over an applicant's name, and that he is logged out with status 4
 * but not with 3. The people API, storage and session are mocked, while the role check of the
 * joining feature runs for real.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { checkEngineerStatus, getzrPersonalInfo } from '@/api/people'
import { logOut, setUser } from '@/session'
import { loadPerson } from './person'

vi.mock('@/api/people', () => ({ checkEngineerStatus: vi.fn(), getzrPersonalInfo: vi.fn() }))
vi.mock('@/platform/storage', () => ({ storage: { set: () => {} } }))
vi.mock('@/session', async () => ({
  UserRole: (await import('@/lib/roles')).UserRole,
  // Makes loadPerson run the role check although `roleList` is empty.
  isApplicant: (kind: string) => kind === '4',
  session: { roleKind: '4', user: { userAccount: '13900000004', name: '用户0004' } },
  logOut: vi.fn(),
  setUser: vi.fn(),
}))
beforeEach(() => {
  vi.clearAllMocks()
  // There is no `supplierId`, so setUser is called just once, for the changed name.
  const data = { id: '100004', name: '丁一', domainAccount: 'wt04', roleList: [] }
  vi.mocked(getzrPersonalInfo).mockResolvedValue({ ok: true, data } as never)
})

it.each([
  ['3', false],
  ['4', true],
])('an applicant with status %s keeps his account; asked to log in anew: %s', async (key, asked) => {
  vi.mocked(checkEngineerStatus).mockResolvedValue({ ok: true, data: { key, text: '已通过' } } as never)
  await loadPerson()
  expect(vi.mocked(setUser).mock.calls).toEqual([[{ name: '丁一', shortName: '丁一' }]])
  expect(vi.mocked(logOut).mock.calls).toEqual(asked ? [['已通过，请重新登录！']] : [])
})
