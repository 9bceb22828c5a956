/*
 * Plays the whole change of person against the simulated server, with only the feedback and the
 * pages mocked.
 */
import { beforeAll, expect, it, vi } from 'vitest'
import { codeLogin } from '@/api/accounts'
import { logIn, session } from '@/session'
import { logIn as logInElsewhere, playServer } from '../../../dev-server/testing'
import { logInAs } from './logInAs'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn() }))
vi.mock('@/platform/pages')

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
})

it('changes to another person, even if the last login was ended by another phone', async () => {
  logIn((await codeLogin({ phone: '13900000001', verificationCode: '246810' })).data, 'code')
  // Ends the first session from outside, so the logout request in `logInAs` gets no answer and the
  // watch on `session.loggedIn` has to end the wait.
  await logInElsewhere('01')
  await logInAs('13900000003', '246810')
  expect(session.user.phone).toBe('13900000003')
})
