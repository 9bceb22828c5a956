import type { Deposit, GradePointsKind } from '@/api/records/money'

/** What the payment page of the deposit needs; after a rejection, also the vouchers. */
export type DepositDue = Pick<Deposit, 'amount' | 'payee' | 'bankName' | 'bankAccount' | 'payVoucherCode'>

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/personal/wallet/investDetail': { recordId: string }
    'pages/page/personal/deposit/pay': { data?: DepositDue }
    'pages/page/personal/integrate/integrate': { from?: string; startTime?: string; endTime?: string }
    /** Days as "2027/03/02". */
    'pages/page/personal/integrate/integrateWeekDetail': { id?: string; startTime?: string; endTime?: string }
    'pages/page/personal/integrate/deductDetail': { id?: string }
    'pages/page/personal/gradeCenter/integralDetail': {
      type?: GradePointsKind
      integralTotal?: string
      integralUse?: string
    }
    'pages/page/personal/myFunctions/serviceQualityRating/index': { supplierId?: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The ids of the users who let the payroll partner have their name, card number and bank. */
    isShowDkPopE: string[]
    /** The ids of the users who have agreed to enter their bank and card number. */
    isShowSKPopE: string[]
  }
}
