import { openIMChat } from './open'

let lastTap = -Infinity

/**
 * Opens the chat with whom the user tapped, by any of his accounts; the first time he is asked for his consent
 * before. At most once a second: whoever taps twice wants one chat.
 */
export async function talkTo(account: string | null | undefined, orderCode = ''): Promise<void> {
  if (!account || performance.now() - lastTap < 1000) return
  lastTap = performance.now()
  await openIMChat(account, orderCode)
}
