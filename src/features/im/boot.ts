import { listen } from '@/platform/events'
import { painted, topAddress } from '@/platform/pages'
import { hearShares } from '@/platform/share/received'
import { openSocket, session, type FeatureHooks } from '@/session'

/** The code of the chat's client, once it is loaded. */
let client: Promise<typeof import('./client')> | undefined

/** Logs in to the chat automatically if the user has an account. */
async function begin(): Promise<void> {
  if (!session.loggedIn) return
  await painted(1000)
  void openSocket()
  client ??= import('./client')
  client.catch(() => (client = undefined))
  const { checkIMAccountStatus, openGlobalListening } = await client
  openGlobalListening()
  await checkIMAccountStatus()
}

export default {
  start() {
    // The chat starts after the first page and its requests, unless the first page is a chat.
    setTimeout(begin, topAddress().startsWith('pages/page/im/') ? 0 : 1500)
    hearShares()
    listen('pictureShared', async (path) => (await import('./open')).forwardImageToIM(path, 'home'))
  },
  login: begin,
  // Another role has another tab bar, which needs the number of unread messages.
  roleChange: () =>
    client && import('./store').then(({ imInfo, updateUnreadNum }) => updateUnreadNum(imInfo.unReadNum)),
  show: () =>
    client?.then(({ qx_checkIMConnectStatus, renew }) => Promise.all([renew(), qx_checkIMConnectStatus()])),
  exit: () => client?.then(({ close }) => close()),
  logout: () => client?.then(({ imLogout }) => imLogout()),
} satisfies FeatureHooks
