import { APPROVAL, type AmountChange, type ListedChange } from '@/api/records/change'

/** How changes of a project's price read. */

export const signed = (amount: number): string => `${amount > 0 ? '+' : ''}${amount}`

const APPROVALS = {
  [APPROVAL.open]: '待确认',
  [APPROVAL.agreed]: '已确认',
  [APPROVAL.audited]: '审批中',
  [APPROVAL.toProve]: '待回传资料',
  [APPROVAL.proved]: '澜图审批中',
}

/** How far a change of the maker's is; nothing once he has withdrawn it. */
export const approvalOf = ({
  changeStage,
  supplierApproval,
}: Pick<ListedChange | AmountChange, 'changeStage' | 'supplierApproval'>): string =>
  changeStage === 'cancel' ? '' : APPROVALS[supplierApproval ?? APPROVAL.open]
