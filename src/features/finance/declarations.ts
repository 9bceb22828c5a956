import type { Deduction, SettledOrder } from '@/api/records/finance'
import type { Mode } from './modes'

declare module '@/platform/pages' {
  interface PageQueries {
    /** Opens the settlements of one business, with one of them selected. */
    'pages/page/bill/index': { type?: Mode; settlementNo?: string }
    'pages/page/bill/submitBill': { settlementNo: string }
    'pages/page/bill/prodAndSellSmBill': {
      checkListLen: string
      totalPrice: string
      checkCodeList: string[]
      paymentBody: string
    }
    'pages/page/bill/billInfo': { companyName: string }
    /** `rowType` "1": deductions instead of orders. */
    'pages/page/bill/servicelistDetail': { rowData?: SettledOrder[] | Deduction[]; rowType?: string }
    'pages/page/bill/settlementOrderDetail': { settlementNo: string; flowNode: string; flowNodeName: string }
  }
}
