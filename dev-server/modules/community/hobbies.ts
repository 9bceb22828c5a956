import { queryHobbies, updateHobbies } from '../../../src/api/community'
import { on } from '../../on'
import { collection } from '../../store'
import type { User } from '../../who'
import { CATEGORIES } from '../content/categories'

/** The categories in which a user is interested. The record's id is the user's. */
const hobbies = collection<{ id: string; categoryIds: string[] }>('hobbies')

/** Moves posts in the user's interests to the front; apart from that, the order stays the same. */
export function byHobbies<T extends { categoryId: string }>(user: User | undefined, found: T[]): T[] {
  const liked = hobbies.get(user?.id)?.categoryIds ?? []
  if (!liked.length) return found
  const isLiked = ({ categoryId }: T) => liked.includes(categoryId)
  return [...found.filter(isLiked), ...found.filter((one) => !isLiked(one))]
}

on(queryHobbies, ({ user }) => {
  const liked = hobbies.get(user.id)?.categoryIds ?? []
  return CATEGORIES.map((one) => ({ ...one, isChoose: liked.includes(one.categoryId) ? '1' : '0' }))
})

on(updateHobbies, ({ data, user }) => {
  const known = CATEGORIES.map(({ categoryId }) => categoryId)
  hobbies.add({ id: user.id, categoryIds: data.categoryIds.filter((id) => known.includes(id)) })
})
