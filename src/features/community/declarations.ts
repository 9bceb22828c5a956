export {}

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/ecologicalCommunity/circleMain': { circleNo: string }
    'pages/page/ecologicalCommunity/personalHomepage': { id: string; userAccount: string; authorType: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** "XEagree": the community's terms were accepted on this phone. */
    XEprivacy: string
  }
}
