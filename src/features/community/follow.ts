import { cancelFollowEngineer, followEngineer } from '@/api/ecologicalCommunity'
import type { Author } from '@/api/records/content'
import { earn } from './points'

/** What endpoints call an author by: the maker's own people have a "-" before their id. */
export const engineerIdOf = ({ id, userType }: Pick<Author, 'id' | 'userType'>): string =>
  userType === '1' ? `-${id}` : id

/** Follows somebody or stops it: shown at once, and taken back if the server refuses. */
export async function setFollow(author: Author, follow: boolean): Promise<void> {
  const before = author.isFollow
  author.isFollow = follow ? '1' : '0'
  const call = follow ? followEngineer : cancelFollowEngineer
  const done = await call({ engineerId: engineerIdOf(author) }).then(
    ({ ok }) => ok,
    () => false,
  )
  if (done) void earn({ operateType: '21', isAdd: follow ? '1' : '0' })
  else author.isFollow = before
}
