/** What happens when somebody leaves his provider. */
import { REVIEW } from '../../../src/api/records/member'
import { UserRole } from '../../../src/lib/roles'
import type { User } from '../../who'
import { ROLES } from '../accounts/roles'
import { whenClosed } from '../accounts/security'
import { tellOf } from '../notices/messages'
import { administratorsOf, detailOf } from './record'

interface Gone {
  person: User
  /** The provider that he has left. */
  supplierId: string
  /** The person who takes over open tasks: whoever has dismissed him, or another administrator. */
  heir?: User
}

const followers: ((gone: Gone) => void)[] = []
/** Registers a function that runs after somebody has left his provider, in the module with records of his. */
export const whenGone = (follow: (gone: Gone) => void): void => void followers.push(follow)

/** Passes on the open tasks of somebody who leaves. His account may continue to exist. */
function handOn(person: User, by?: User): void {
  const { supplierId } = person
  const heir = by ?? administratorsOf(supplierId).find(({ id }) => id !== person.id)
  if (supplierId) for (const follow of followers) follow({ person, supplierId, heir })
}

whenClosed.push((user) => handOn(user))

/** The roles in which somebody can still finish his open work orders. */
const GOES_ON: string[] = [UserRole.SERVICE_ENGINEER, UserRole.ONSITE_ENGINEER]

/**
 * Removes a person from his provider. He can finish his open work orders, and apply again there or elsewhere. `words`
 * is the text of the message to him.
 */
export function dismiss(person: User, by: User, words: string): void {
  handOn(person, by)
  // The approval belonged to the old provider.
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
