import { cancelFollowEngineer, followEngineer } from '@/api/community'
import type { Author } from '@/api/records/content'
import { emit } from '@/platform/events'
import { earn } from './points'
import { mayBrowse } from './policy'

/** The id of an author as the endpoints expect it: the maker's own people have a "-" before theirs. */
const engineerIdOf = ({ id, userType }: Pick<Author, 'id' | 'userType'>): string =>
  userType === '1' ? `-${id}` : id

const underWay = new Set<string>()

/**
 * Starts or stops following somebody. The change is shown at once and undone if the server refuses. Answers whether it
 * was done. A second tap meanwhile is ignored.
 */
export async function setFollow(author: Author, follow: boolean): Promise<boolean> {
  const { id } = author
  if (underWay.has(id) || (follow && !(await mayBrowse()))) return false
  underWay.add(id)
  const before = author.isFollow
  author.isFollow = follow ? '1' : '0'
  const call = follow ? followEngineer : cancelFollowEngineer
  const done = await call({ engineerId: engineerIdOf(author) }).then(
    ({ ok }) => ok,
    () => false,
  )
  underWay.delete(id)
  if (!done) author.isFollow = before
  else {
    emit('authorFollowed', { id, isFollow: author.isFollow })
    void earn({ operateType: '21', isAdd: follow ? '1' : '0' })
  }
  return done
}

/** Updates an author in an open list after the user has started or stopped following him. */
export function markFollowed(
  posts: { authorList: Author[] }[],
  { id, isFollow }: Pick<Author, 'id' | 'isFollow'>,
): void {
  for (const one of posts.flatMap(({ authorList }) => authorList)) if (one.id === id) one.isFollow = isFollow
}
