import { SERVER_URL } from '@/api/env'
import { underLogin } from '@/api/renewal'
import { getToken } from '@/api/token'
import { newsCame } from '@/lib/news'
import { painted } from '@/platform/pages'
import { session } from './user'

const load = () => import('@/platform/socket')

/** Whose line is open, or opening. */
let owner = ''

/** The line to the server belongs to the login. At the start it waits until the first page has all it asks for. */
export async function openLine(): Promise<void> {
  const { userAccount } = session.user
  if (!userAccount || owner === userAccount) return
  owner = userAccount
  await painted(1000)
  const socket = await load().catch(() => undefined)
  if (owner !== userAccount) return
  // Without a network its code isn't to be had; the next time the app comes to the front it tries again.
  if (!socket) return void (owner = '')
  const { line } = socket
  line.on('changed', newsCame)
  let stood = false
  line.open(SERVER_URL + '/line', async (send) => {
    const answer = await underLogin({ token: getToken(), send, statusOf: ({ status }) => status })
    // Nobody knows what was told while it was broken.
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
