import { painted } from '@/platform/pages'
import { session, type Boot } from '@/session'

/** The chat's client, once it is there. */
let client: Promise<typeof import('./client')> | undefined

/** Whoever has a chat account is in without doing anything. The first page comes first. */
async function begin(): Promise<void> {
  if (!session.loggedIn) return
  await painted(1000)
  client ??= import('./client')
  client.catch(() => (client = undefined))
  const { checkIMAccountStatus, openGlobalListening } = await client
  openGlobalListening()
  await checkIMAccountStatus()
}

export default {
  start: begin,
  login: begin,
  show: () => client?.then(({ qx_checkIMConnectStatus }) => qx_checkIMConnectStatus()),
  logout: () => client?.then(({ imLogout }) => imLogout()),
} satisfies Boot
