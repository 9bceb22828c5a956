import { openIMChat } from './open'

let lastTap = -Infinity

/**
 * Opens the chat with a person, by any of his accounts. It asks for the user's consent the first time. A second tap
 * within a second is ignored.
 */
export async function talkTo(account: string | null | undefined, orderCode = ''): Promise<void> {
  if (!account || performance.now() - lastTap < 1000) return
  lastTap = performance.now()
  await openIMChat(account, orderCode)
}
