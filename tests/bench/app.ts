import { pages } from '@/app/pages'
import { getDealWithLaterList } from '@/api/im'
import { createTextMessage } from '@/api/nim/create'
import { imInfo, recentChats } from '@/features/im'
import { deliver, ITEMS, parcelFor } from '@/features/contacts/forward'
import { listen } from '@/platform/events'
import { back, open } from '@/platform/pages'

// The app as it is, with one page of 50 cells more, and a way to open pages without a finger and to hear events.
pages['pages/common/explain'] = () => import('./Cells.vue')
// Not awaited here: the app may have pieces in common with this file, which would then wait for each other.
void import('@/main').then(() =>
  Object.assign(window, { openPage: open, closePage: back, listen, aside, forwardTo }),
)

/** What the user put aside to be dealt with later. */
async function aside() {
  const { data } = await getDealWithLaterList({ accountId: imInfo.account })
  return data.todos
}

/** Sends so many messages to so many chats; answers how long that took. */
async function forwardTo(chats: number, count: number) {
  const messages = Array.from({ length: count }, (_, index) => createTextMessage(`第 ${index + 1} 条`))
  const receivers = (await recentChats()).filter(({ type }) => Number(type) === 1).slice(0, chats)
  const started = performance.now()
  const left = await deliver(receivers.map((chat) => parcelFor(chat, messages, ITEMS)))
  if (left.length) throw new Error('Some messages were lost')
  return performance.now() - started
}
