import type { Author, ContentItem } from '@/api/records/content'
import type { Page } from '@/platform/pages'
import type { Pages } from '@/ui/pagedList'
import { markFollowed } from './follow'

/** Updates the posts of a list when the user follows an author, or likes, saves or comments on a post elsewhere. */
export function followFeed(
  page: Pick<Page, 'on'>,
  posts: Pick<Pages<{ authorList: Author[] } & Partial<ContentItem>>, 'rows'>,
): void {
  page.on('authorFollowed', (author) => markFollowed(posts.rows, author))
  page.on('postTouched', (post) => {
    for (const row of posts.rows) if (row.informationNo === post.informationNo) Object.assign(row, post)
  })
}
