import { REVIEW } from '../../../src/api/records/member'
import { UserRole } from '../../../src/lib/roles'
import type { User } from '../../who'
import { ROLES } from '../accounts/roles'
import { whenClosed } from '../accounts/security'
import { tellOf } from '../notices/messages'
import { administratorsOf, detailOf } from './record'

interface Gone {
  person: User
  /** The provider for whom he worked. */
  supplierId: string
  /** Who takes over what needs somebody: who has dismissed him, else another administrator. */
  heir?: User
}

const followers: ((gone: Gone) => void)[] = []
/** What follows when somebody works for his provider no more, in the module that keeps something of his. */
export const whenGone = (follow: (gone: Gone) => void): void => void followers.push(follow)

/** Passes on what somebody leaves behind, whose account may go on or not. */
function handOn(person: User, by?: User): void {
  const { supplierId } = person
  const heir = by ?? administratorsOf(supplierId).find(({ id }) => id !== person.id)
  if (supplierId) for (const follow of followers) follow({ person, supplierId, heir })
}

whenClosed.push((user) => handOn(user))

/** Kinds of role with which somebody can finish what he is at. */
const GOES_ON: string[] = [UserRole.SERVICE_ENGINEER, UserRole.ONSITE_ENGINEER]

/**
 * He belongs to no provider any more, and acts for none. What he was sent to he can finish; he can apply anew, there or
 * elsewhere. `words`: what he reads of it.
 */
export function dismiss(person: User, by: User, words: string): void {
  handOn(person, by)
  // What he was approved as he is no more.
  const detail = detailOf(person.id)
  if (detail.auditingStatus === REVIEW.approved) detail.auditingStatus = REVIEW.void
  const roleList = person.roleList.filter(({ roleDistribute }) => GOES_ON.includes(roleDistribute))
  Object.assign(person, {
    left: person.supplierId,
    supplierId: '',
    supplierName: '',
    isTemporary: '0',
    ...(roleList.length ? { roleList } : { roleList: [ROLES.noOrders], isThird: '1' }),
  })
  tellOf(person.id, 'application', '', '您与服务商的合作已终止', words)
}
