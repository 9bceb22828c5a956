import { SERVER_URL } from '@/api/env'
import { withFreshToken } from '@/api/renewal'
import { getToken } from '@/api/token'
import { newsCame } from '@/lib/news'
import { painted } from '@/platform/pages'
import { session } from './user'

const load = () => import('@/platform/socket')

/** The user whose connection is open, or being opened. */
let owner = ''

/** Opens the web socket for the user who is logged in, after the first paint. */
export async function openSocket(): Promise<void> {
  const { userAccount } = session.user
  if (!userAccount || owner === userAccount) return
  owner = userAccount
  await painted(1000)
  const loaded = await load().catch(() => undefined)
  if (owner !== userAccount) return
  // Without a network the socket's code can't be loaded; this is retried when the app next comes to the foreground.
  if (!loaded) return void (owner = '')
  const { socket } = loaded
  socket.on('changed', newsCame)
  let stood = false
  socket.open(SERVER_URL + '/line', async (send) => {
    const answer = await withFreshToken({ token: getToken(), send, statusOf: ({ status }) => status })
    // After a reconnect nobody knows which changes were missed, so everything counts as changed.
    if (stood) newsCame()
    stood = !answer.status
    return answer
  })
}

export async function closeSocket(): Promise<void> {
  if (!owner) return
  owner = ''
  const { socket } = await load()
  if (!owner) socket.close()
}
