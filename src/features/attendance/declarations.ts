import type { GeoPoint } from '@/api/records/place'

/** A place that the user picked on the map. */
export interface ChosenPlace extends GeoPoint {
  name: string
  address: string
}

declare module '@/platform/pages' {
  interface PageQueries {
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
  }

  interface PageResults {
    'pages/page/suborder/list/searchLocationWithMap': ChosenPlace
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
  }
}
