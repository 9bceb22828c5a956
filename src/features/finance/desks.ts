import { NODE, type SettlementRow } from '@/api/records/finance'

type Desk = Pick<SettlementRow, 'flowNode' | 'flowNodeName'>

/** What a settlement's desk is called here: the server has another name for one of them. */
export const deskNameOf = ({ flowNode, flowNodeName }: Desk): string =>
  flowNode === NODE.invoiceAudits ? '发票审核' : flowNodeName
