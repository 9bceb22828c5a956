import { filesKept } from '@/platform/ahead'
import { listen } from '@/platform/events'
import { onPageShown, painted, topAddress } from '@/platform/pages'
import { hearShares } from '@/platform/share/received'
import { openSocket, session, type FeatureHooks } from '@/session'

/** The code of the chat's client, once it is loaded. */
let client: Promise<typeof import('./client')> | undefined

const inChat = (address: string) => address.startsWith('pages/page/im/')
let open: () => void
const opened = new Promise<void>((resolve) => (open = resolve))

let begun = 0
/** Logs in to the chat automatically if the user has an account. */
async function begin(): Promise<void> {
  if (!session.loggedIn) return
  const mine = ++begun
  await painted(1000)
  void openSocket()
  // Its database is the largest of the app's files: on a bad line it would hold up whatever the user does.
  await Promise.race([filesKept, opened])
  // Meanwhile he may have left, and somebody else may have logged in.
  if (mine !== begun || !session.loggedIn) return
  client ??= import('./client')
  client.catch(() => (client = undefined))
  const { checkIMAccountStatus, openGlobalListening } = await client
  openGlobalListening()
  await checkIMAccountStatus()
}

export default {
  start() {
    // The chat starts after the first page and its requests, unless the first page is a chat.
    setTimeout(begin, inChat(topAddress()) ? 0 : 1500)
    onPageShown(({ address }) => inChat(address) && open())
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
