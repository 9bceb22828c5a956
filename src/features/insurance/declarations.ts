import type { InsuredPerson } from '@/api/records/attendance'
import type { Insured } from './insured'

declare module '@/platform/pages' {
  interface PageQueries {
    /** Chooses the people to insure at a chain store. `orderCode` is the number of the task. */
    'pages/page/suborder/projectManage/selectInsuredPerson': {
      orderCode: string
      networkNo: string
      selectArr?: InsuredPerson[]
    }
    'pages/page/suborder/list/selectInsured': {
      /** The code of the work order. */
      workOrder?: string
      /** The code of the service order. */
      orderCode?: string
      /** "1": work at height, for which at least two people must be insured. */
      ascentState?: string
      /** The kind of insurance that the order prescribes; if it is missing, the user chooses. */
      forcePolicyType?: string
      /** "payInsurance": insurance is bought without signing in to an order. */
      fromPage?: string
      /** The people who are already chosen. */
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
    /** The codes of the policy documents that are stored on this phone. */
    downloadedPolicyCodes: string[]
  }
}
