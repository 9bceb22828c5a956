import type { ExitInspector, InsuredPerson, SignOut } from '@/api/records/attendance'
import type { GeoPoint } from '@/api/records/place'
import type { QueryOf } from '@/platform/pages'
import type { Insured } from './insured'

/** A place that the user picked on the map. */
export interface ChosenPlace extends GeoPoint {
  name: string
  address: string
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** The check before leaving, with what the opener was about to send. */
    'pages/page/suborder/list/exitQuality': {
      orderCode: string
      singoutDic: SignOut
      completDic: { workOrderCode: string; orderCode: string; fileIdList: string[]; updateFlag?: 1 }
      exitDic: ExitInspector
      id?: string
      businessCategoryCode?: string
    }
    'pages/page/suborder/list/exitVideo': {
      userId?: string
      userName?: string
      token?: string
      phone?: string
      orderCode: string
      projectNo?: string
    }
    /** Who was at an order's site, and when. */
    'pages/page/suborder/serviceManagement/signStatistics': { orderCode: string; workOrderCode?: string }
    /** The sign-in of a message; `hideResult` "true": it brings no result. */
    'pages/page/suborder/serviceManagement/signinfo': { id: string; hideResult?: string }
    'pages/page/suborder/list/qxMap': { latitude: string; longitude: string; address: string }
    /** Where to begin to look, and for what. */
    'pages/page/suborder/list/searchLocationWithMap': {
      latitude?: string
      longitude?: string
      address?: string
    }
    /** Signing in at a chain store: its number, and its task's. */
    'pages/page/suborder/projectManage/chooseInsurance': { networkNo: string; taskNo: string }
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
    'pages/page/suborder/list/searchLocationWithMap': ChosenPlace
    'pages/page/suborder/list/selectInsured': Insured
    'pages/page/suborder/projectManage/selectInsuredPerson': Insured
  }

  interface ChannelMessages {
    /** From the search for a place. */
    submitAddressSelect: ChosenPlace
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** "JTZIMGagree": the user lets a group photo be checked for helmets. */
    JTZIMGprivacy: string
    /** "1": the user has seen what stands on the list of a chain store's insured. */
    FPM_SIGNIN_INSURED: string
    /** The codes of policy documents that were saved on this phone. */
    downloadedPolicyCodes: string[]
    /** The check before leaving on whose page the engineer is. */
    exitCheck: { userId: string; query: QueryOf<'pages/page/suborder/list/exitQuality'> }
  }
}
