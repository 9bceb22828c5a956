import type { BillSection } from '@/api/records/acceptance'

/** How the two signatures come onto a bill. */

/** What the pages of the bill hand to each other. */
export interface SignedBill {
  title: string
  orderCode: string
  /** Whom the customer's signature is asked of. */
  username: string
  phone: string
  itemList: BillSection[]
  /** As the server had them when the bill was drawn. */
  engineerSign: string
  userSign: string
}

/** Addresses of the signatures of this round; empty where one is missing. */
export interface Signing {
  engineer: string
  customer: string
  /** The engineer's signature of an earlier round. */
  stored: string
  /** "修改电子验收单" as long as the engineer may keep his earlier signature. */
  type: string
}

/** Who signed before the customer did needn't sign again. */
export const whole = (signing: Signing): Signing =>
  signing.customer && !signing.engineer ? { ...signing, engineer: signing.stored } : signing

export type SigningStep = 'engineer' | 'customer' | 'submit'
export const stepOf = ({ engineer, customer }: Pick<Signing, 'engineer' | 'customer'>): SigningStep =>
  !engineer ? 'engineer' : !customer ? 'customer' : 'submit'

export const wordsOf = (signing: Signing): string =>
  ({
    engineer: isChanged(signing) ? '工程师重新签名确认' : '工程师签名确认',
    customer: '用户签名确认',
    submit: '提交验收单',
  })[stepOf(signing)]

const isChanged = ({ type }: Signing) => type === '修改电子验收单'

/** "下一步": the engineer's earlier signature stays, and the customer comes next. */
export const mayGoOn = (signing: Signing): boolean =>
  isChanged(signing) && stepOf(signing) === 'engineer' && !!signing.stored
export const goOn = (signing: Signing): Signing => ({ ...signing, engineer: signing.stored, type: '' })
