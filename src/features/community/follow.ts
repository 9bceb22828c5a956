import { cancelFollowEngineer, followEngineer } from '@/api/ecologicalCommunity'
import type { Author } from '@/api/records/content'
import { emit } from '@/platform/events'
import { earn } from './points'
import { mayBrowse } from './policy'

/** What endpoints call an author by: the maker's own people have a "-" before their id. */
export const engineerIdOf = ({ id, userType }: Pick<Author, 'id' | 'userType'>): string =>
  userType === '1' ? `-${id}` : id

/** Follows somebody or stops it: shown at once, and taken back if the server refuses. */
export async function setFollow(author: Author, follow: boolean): Promise<void> {
  if (!(await mayBrowse())) return
  const before = author.isFollow
  author.isFollow = follow ? '1' : '0'
  const call = follow ? followEngineer : cancelFollowEngineer
  const done = await call({ engineerId: engineerIdOf(author) }).then(
    ({ ok }) => ok,
    () => false,
  )
  if (!done) return void (author.isFollow = before)
  emit('authorFollowed', { id: author.id, isFollow: author.isFollow })
  void earn({ operateType: '21', isAdd: follow ? '1' : '0' })
}

/** What an open list shows of somebody who is followed now, wherever that was done. */
export function markFollowed(
  posts: { authorList: Author[] }[],
  { id, isFollow }: Pick<Author, 'id' | 'isFollow'>,
): void {
  for (const one of posts.flatMap(({ authorList }) => authorList)) if (one.id === id) one.isFollow = isFollow
}
