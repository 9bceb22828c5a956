import { APPROVAL, type AmountChange, type ListedChange } from '@/api/records/change'
import { ACT_FOR_PROVIDER } from '@/lib/roles'
import { session } from '@/session'

/** Whether the user may send the provider's applications for another amount to the maker, or reject them. */
export const decidesOnChanges = (): boolean => ACT_FOR_PROVIDER.engineers.includes(session.roleKind)

/** Whether the provider has yet to decide on his engineer's application. */
export const isAsked = (change?: AmountChange): boolean => change?.changeStateName === '待审核'

const APPROVALS = {
  [APPROVAL.open]: '待确认',
  [APPROVAL.agreed]: '已确认',
  [APPROVAL.audited]: '审批中',
  [APPROVAL.toProve]: '待回传资料',
  [APPROVAL.proved]: '澜图审批中',
}

/** The state of a change that the maker has made; empty if he has withdrawn it. */
export const approvalOf = ({
  changeStage,
  supplierApproval,
}: Pick<ListedChange | AmountChange, 'changeStage' | 'supplierApproval'>): string =>
  changeStage === 'cancel' ? '' : APPROVALS[supplierApproval ?? APPROVAL.open]
