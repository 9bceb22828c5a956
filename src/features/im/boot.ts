import { listen } from '@/platform/events'
import { painted, topAddress } from '@/platform/pages'
import { hearShares } from '@/platform/share/received'
import { openLine, session, type Boot } from '@/session'

/** The chat's client, once it is there. */
let client: Promise<typeof import('./client')> | undefined

/** Whoever has a chat account is in without doing anything. */
async function begin(): Promise<void> {
  if (!session.loggedIn) return
  await painted(1000)
  void openLine()
  client ??= import('./client')
  client.catch(() => (client = undefined))
  const { checkIMAccountStatus, openGlobalListening } = await client
  openGlobalListening()
  await checkIMAccountStatus()
}

export default {
  start() {
    // The first page comes first, with all that it asks for, unless it is a chat itself.
    setTimeout(begin, topAddress().startsWith('pages/page/im/') ? 0 : 1500)
    hearShares()
    listen('pictureShared', async (path) => (await import('./open')).forwardImageToIM(path, 'home'))
  },
  login: begin,
  // Its tabs are other ones, which know no count yet.
  roleChange: () =>
    client && import('./store').then(({ imInfo, updateUnreadNum }) => updateUnreadNum(imInfo.unReadNum)),
  show: () =>
    client?.then(({ qx_checkIMConnectStatus, renew }) => Promise.all([renew(), qx_checkIMConnectStatus()])),
  exit: () => client?.then(({ close }) => close()),
  logout: () => client?.then(({ imLogout }) => imLogout()),
} satisfies Boot
