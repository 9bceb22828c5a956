/*
 * Opens the details page for a tapped notice; a tap without a `noticeId` does nothing.
 */
import { listen } from '@/platform/events'
import { open } from '@/platform/pages'
import type { Boot } from '@/session'

export default {
  start() {
    listen('noticeTapped', ({ extras: { noticeId } }) => {
      if (noticeId) open('pages/page/notice/details', { id: String(noticeId) })
    })
  },
} satisfies Boot
