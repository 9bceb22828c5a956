import { pages } from '@/app/pages'
import { getDealWithLaterList } from '@/api/im'
import { imInfo } from '@/features/im'
import { listen } from '@/platform/events'
import { back, open } from '@/platform/pages'

// The app as it is, with one page of 50 cells more, and a way to open pages without a finger and to hear events.
pages['pages/common/explain'] = () => import('./Cells.vue')
// Not awaited here: the app may have pieces in common with this file, which would then wait for each other.
void import('@/main').then(() => Object.assign(window, { openPage: open, closePage: back, listen, aside }))

/** What the user put aside to be dealt with later. */
async function aside() {
  const { data } = await getDealWithLaterList({ accountId: imInfo.account })
  return data.todos
}
