import type { User } from '../../who'
import { awardOnce } from '../community/points'
import { certificatesOf } from './certificates'
import { detailOf } from './record'

/** Points for a complete profile, each only once: for the personal data, and for the company or a certificate. */
export function pointsForProfile(user: User): number {
  const { avatar, nickName, sex, birthday, company } = detailOf(user.id)
  const isKnown = !!(avatar && nickName && user.name && sex && birthday)
  const hasMore = !!company || certificatesOf(user.id).length > 0
  return (
    (isKnown ? awardOnce(user.id, 'profile', 500) : 0) +
    (isKnown && hasMore ? awardOnce(user.id, 'profileMore', 300) : 0)
  )
}
