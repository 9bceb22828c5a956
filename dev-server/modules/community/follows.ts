/*
 * Records who follows whom, and builds the view of an author that readers get. Following,
 * cancelling and the mark in `asAuthor` use the same key, made of the reader's id and the
 * author's. The handlers first turn the given id into a user, so an unknown author is refused
 * before anything is stored or removed.
 */
import { cancelFollowEngineer, followEngineer, getMyKeepPage } from '../../../src/api/community'
import type { Author } from '../../../src/api/records/content'
import { now } from '../../clock'
import { on, page, refuse } from '../../on'
import { collection } from '../../store'
import { publicName, users, type User } from '../../who'
import { detailOf, pictureOf } from '../people'
import { activeDaysOf, pointsOf } from './points'

const follows = collection<{ id: string; userId: string; authorId: string; time: number }>('follows')
/**
 * The order matters: the reader comes first. Swapped, the key would mean that the author follows
 * the reader.
 */
const idOf = (userId: string, authorId: string) => `${userId} ${authorId}`

/** The maker's own people have no role in the app. */
const isStaff = ({ roleList }: User) => !roleList.length

/** An author, as the reader of his posts sees him. Visitors see no pictures of people. */
export const asAuthor = (author: User, reader?: User): Author => ({
  id: author.id,
  userAccount: reader?.id === author.id ? author.userAccount : publicName(author),
  name: detailOf(author.id).nickName || author.name,
  userType: isStaff(author) ? '1' : '0',
  avatar: reader ? pictureOf(author) : '',
  isFollow: reader && follows.get(idOf(reader.id, author.id)) ? '1' : '0',
})

export function follow(reader: User, author: User): void {
  if (reader.id === author.id) refuse('不能关注自己')
  const id = idOf(reader.id, author.id)
  // A repeated request keeps the first record and its time, so `fansOf` counts each follower once.
  if (!follows.get(id)) follows.add({ id, userId: reader.id, authorId: author.id, time: now() })
}

export const fansOf = (authorId: string): number => follows.filter((one) => one.authorId === authorId).length
/** The number of people whom the user follows. */
export const followedBy = (userId: string): number => follows.filter((one) => one.userId === userId).length

/** The ids of the maker's own people start with "-". */
const authorAt = (id: string) => users.get(id.replace(/^-/, '')) ?? refuse('用户不存在')

on(followEngineer, ({ data, user }) => follow(user, authorAt(data.engineerId)))
// Looks up the user here too: "-12" finds user "12", and the key must hold the id that `follow`
// stored.
on(cancelFollowEngineer, ({ data, user }) => follows.remove(idOf(user.id, authorAt(data.engineerId).id)))

on(getMyKeepPage, ({ data, user }) => {
  // The keyword is compared with the name that is shown, which may be a nickname, so the filter
  // follows `asAuthor`. Authors who are no longer among the users drop out.
  const found = follows
    .filter((one) => one.userId === user.id)
    .sort((a, b) => b.time - a.time)
    .flatMap(({ authorId }) => users.get(authorId) ?? [])
    .map((author) => asAuthor(author, user))
    .filter(({ name }) => name.includes(data.keyword ?? ''))
  const { list, total } = page(found, data)
  return {
    list: list.map((author) => ({
      ...author,
      activeDays: activeDaysOf(author.id),
      integral: pointsOf(author.id),
      personnelDescription: detailOf(author.id).personnelDescription ?? '',
    })),
    total,
  }
})
