import type { ContentItem } from '@/api/records/content'
import type { Page } from '@/platform/pages'
import type { Pages } from '@/ui/pages'
import { markFollowed } from './follow'

/** A list of posts, in step with what the user does to their authors and circles elsewhere. */
export function followFeed(page: Pick<Page, 'on'>, posts: Pages<ContentItem>): void {
  page.on('authorFollowed', (author) => markFollowed(posts.rows, author))
}
