import type { InsuredPerson } from '@/api/records/attendance'
import type { Insured } from './insured'

declare module '@/platform/pages' {
  interface PageQueries {
    /** Who is insured there; `orderCode` is the task's number. */
    'pages/page/suborder/projectManage/selectInsuredPerson': {
      orderCode: string
      networkNo: string
      selectArr?: InsuredPerson[]
    }
    'pages/page/suborder/list/selectInsured': {
      /** The work order's code. */
      workOrder?: string
      /** The service order's. */
      orderCode?: string
      /** "1": work at height, for which at least two are insured. */
      ascentState?: string
      /** The insurance that the order asks for; without one, the user chooses. */
      forcePolicyType?: string
      /** "payInsurance": insurance is bought without an order. */
      fromPage?: string
      /** Who is chosen already. */
      selectArr?: InsuredPerson[]
    }
  }

  interface PageResults {
    'pages/page/suborder/list/selectInsured': Insured
    'pages/page/suborder/projectManage/selectInsuredPerson': Insured
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The codes of policy documents that were saved on this phone. */
    downloadedPolicyCodes: string[]
  }
}
