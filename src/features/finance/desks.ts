import { NODE, type SettlementRow } from '@/api/records/finance'

type Desk = Pick<SettlementRow, 'flowNode' | 'flowNodeName'>

/** The name of the step that a settlement is in. One of them is called differently in the app than on the server. */
export const deskNameOf = ({ flowNode, flowNodeName }: Desk): string =>
  flowNode === NODE.invoiceAudits ? '发票审核' : flowNodeName
