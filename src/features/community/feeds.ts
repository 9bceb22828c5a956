import type { Author } from '@/api/records/content'
import type { Page } from '@/platform/pages'
import type { Pages } from '@/ui/pages'
import { markFollowed } from './follow'

/** A list of posts, in step with whom the user follows elsewhere. */
export function followFeed(
  page: Pick<Page, 'on'>,
  posts: Pick<Pages<{ authorList: Author[] }>, 'rows'>,
): void {
  page.on('authorFollowed', (author) => markFollowed(posts.rows, author))
}
