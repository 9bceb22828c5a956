import type { Deposit, GradePointsKind } from '@/api/records/money'

/** What the payment page of the deposit has to know; with vouchers, after a refusal. */
export type DepositDue = Pick<Deposit, 'amount' | 'payee' | 'bankName' | 'bankAccount' | 'payVoucherCode'>

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/personal/wallet/investDetail': { recordId: string }
    'pages/page/personal/deposit/pay': { data?: DepositDue }
    'pages/page/personal/integrate/integrate': { from?: string; startTime?: string; endTime?: string }
    /** Days, "2027/03/02". */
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
    /** Who lets the payroll partner know his name, card number and bank. */
    isShowDkPopE: string[]
    /** Who agreed to enter his bank and card number. */
    isShowSKPopE: string[]
  }
}
