import { SERVER_URL } from '@/api/env'
import { underLogin } from '@/api/renewal'
import { getToken } from '@/api/token'
import { newsCame } from '@/lib/news'
import { painted } from '@/platform/pages'
import { session } from './user'

const load = () => import('@/platform/socket')

/** The user whose connection is open, or being opened. */
let owner = ''

/** Opens the web socket for the user who is logged in, after the first paint. */
export async function openLine(): Promise<void> {
  const { userAccount } = session.user
  if (!userAccount || owner === userAccount) return
  owner = userAccount
  await painted(1000)
  const socket = await load().catch(() => undefined)
  if (owner !== userAccount) return
  // Without a network the socket's code can't be loaded; this is retried when the app next comes to the foreground.
  if (!socket) return void (owner = '')
  const { line } = socket
  line.on('changed', newsCame)
  let stood = false
  line.open(SERVER_URL + '/line', async (send) => {
    const answer = await underLogin({ token: getToken(), send, statusOf: ({ status }) => status })
    // After a reconnect nobody knows which changes were missed, so everything counts as changed.
    if (stood) newsCame()
    stood = !answer.status
    return answer
  })
}

export async function closeLine(): Promise<void> {
  if (!owner) return
  owner = ''
  const { line } = await load()
  if (!owner) line.close()
}
