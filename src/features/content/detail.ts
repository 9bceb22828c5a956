import { computed, reactive, watchEffect } from 'vue'
import type { Reply } from '@/api/endpoint'
import { POSTED, type ContentDetail } from '@/api/records/content'
import { followFeed, joinCircle } from '@/features/social'
import type { Page } from '@/platform/pages'
import { useCached } from '@/session/cache'
import { shareContent, turnFavourite } from './deeds'
import { abnormalSistuation } from './join'

/** The server's code for a post that has been deleted or hidden. */
export const GONE = '410'

/**
 * Loads the page of an article, a question or a data package, and handles the title bar's buttons for sharing and
 * favourites. If the post belongs to a circle that the user isn't in, he is asked to join. Posts that were opened
 * before are cached for use without a network.
 */
export function useDetail(
  page: Pick<Page, 'setButton' | 'onButton' | 'on'>,
  informationNo: string,
  ask: () => Promise<Reply<ContentDetail>>,
) {
  const load = useCached(
    `post ${informationNo}`,
    async (): Promise<Reply<ContentDetail | { gone: string }>> => {
      const reply = await ask()
      if (reply.code !== GONE) return reply
      return { ...reply, ok: true, data: { gone: reply.message || reply.msg || '该内容已删除' } }
    },
  )
  const item = computed(() => (load.data && 'informationNo' in load.data ? load.data : undefined))
  const gone = computed(() => (load.data && 'gone' in load.data ? load.data.gone : ''))

  followFeed(page, {
    get rows() {
      return item.value ? [item.value] : []
    },
  })

  async function join(ask: () => Promise<boolean>) {
    if (await ask()) await load.load()
  }
  let asked = false
  watchEffect(() => {
    const { readable = true, isCollect, acticleState } = item.value ?? {}
    // Only published posts can be shared, since others don't open by a link.
    page.setButton(0, { type: 'menu', hidden: !readable || acticleState !== POSTED.published })
    page.setButton(1, {
      glyph: 'U+E6DA',
      size: 18,
      hidden: !item.value || !readable,
      color: isCollect === '1' ? '#EF2B3A' : '#4e5969',
    })
    // While the newest data loads, the cached post may be from before the user joined.
    if (readable || asked || load.loading) return
    asked = true
    void join(() => abnormalSistuation(item.value!))
  })
  page.onButton((index) => {
    if (item.value) void (index ? turnFavourite(item.value) : shareContent(item.value))
  })

  const joinNow = () => join(() => joinCircle(item.value!.circleList[0]!))
  return reactive({ load, item, gone, joinNow })
}
