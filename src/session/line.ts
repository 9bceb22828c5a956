import { SERVER_URL } from '@/api/env'
import { underLogin } from '@/api/renewal'
import { getToken } from '@/api/token'
import { painted } from '@/platform/pages'
import { session } from './user'

const load = () => import('@/platform/socket')

/** The line to the server belongs to the login. It can wait until the first page is there. */
export async function openLine(): Promise<void> {
  const { userAccount } = session.user
  if (!userAccount) return
  await painted(1000)
  const { line } = await load()
  if (session.user.userAccount !== userAccount) return
  line.open(SERVER_URL + '/line', (send) =>
    underLogin({ token: getToken(), send, statusOf: ({ status }) => status }),
  )
}

export async function closeLine(): Promise<void> {
  const { line } = await load()
  if (!session.loggedIn) line.close()
}
