import type { BillSection } from '@/api/records/acceptance'

/** The rules for the two signatures on an acceptance bill. */

/** The bill as its pages pass it on to each other. */
export interface SignedBill {
  title: string
  orderCode: string
  /** The customer who signs. */
  username: string
  phone: string
  itemList: BillSection[]
  /** The signatures that the server had when the document was created. */
  engineerSign: string
  userSign: string
}

/** The addresses of the signatures of this round; "" where one is missing. */
export interface Signing {
  engineer: string
  customer: string
  /** The engineer's signature of an earlier round. */
  stored: string
  /** "修改电子验收单" while the engineer may keep his earlier signature. */
  type: string
}

/** When only the customer has signed again, the engineer's earlier signature is used. */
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

/** Whether "下一步" is offered: the engineer keeps his earlier signature, and the customer is next. */
export const mayGoOn = (signing: Signing): boolean =>
  isChanged(signing) && stepOf(signing) === 'engineer' && !!signing.stored
export const goOn = (signing: Signing): Signing => ({ ...signing, engineer: signing.stored, type: '' })
