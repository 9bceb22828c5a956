import type { GeoPoint } from '@/api/records/place'

/** A place that the user has chosen on the map. */
export interface ChosenPlace extends GeoPoint {
  name: string
  address: string
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** Who was at the site of an order, and when. */
    'pages/page/suborder/serviceManagement/signStatistics': { orderCode: string; workOrderCode?: string }
    /** The sign-in that a notice is about. `hideResult` "true" hides the result of its safety check. */
    'pages/page/suborder/serviceManagement/signinfo': { id: string; hideResult?: string }
    'pages/page/suborder/list/qxMap': { latitude: string; longitude: string; address: string }
    /** The search for a place: where it begins, and its first keyword. */
    'pages/page/suborder/list/searchLocationWithMap': {
      latitude?: string
      longitude?: string
      address?: string
    }
    /** Signing in at a chain store, by the numbers of the store and of its task. */
    'pages/page/suborder/projectManage/chooseInsurance': { networkNo: string; taskNo: string }
  }

  interface PageResults {
    'pages/page/suborder/list/searchLocationWithMap': ChosenPlace
  }

  interface ChannelMessages {
    /** The place that the user has chosen in the search. */
    submitAddressSelect: ChosenPlace
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** "JTZIMGagree": the user allows the helmet check of group photos. */
    JTZIMGprivacy: string
    /** "1": the user has read the hint about the list of people insured for a chain store. */
    FPM_SIGNIN_INSURED: string
  }
}
